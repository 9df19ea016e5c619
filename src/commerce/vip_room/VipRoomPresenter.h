#pragma once

#include "app/connection/ConstantCommandReccurring.h"
#include "app/features/EventPresenter.h"
#include "app/slot/NotificationsActionsAbstractParser.h"
#include "lobby/vip/IVipRoom.h"

namespace commerce {

struct VipRoomAvailability {
  int64_t jackpot = 0;
  bool available = false;     // to the player
  int64_t moneyToUnlock = 0;  // the coins that it takes
  bool showWindow = false;
  void OnRead(const framework::JsonObject& config);
  DESCRIBE(VipRoomAvailability, (), (available, activeRoom), (moneyToUnlock, moneyActive), showWindow)
};
using IVipRoomAvailability = const VipRoomAvailability;

// Knows whether the player may enter the room of the VIP slots, which opens for good to those who have enough
// coins, and on the islands to VIPs for as long as they are. Whoever gives the player coins asks it to look
// again.
class VipRoomPresenter : public app::EventPresenter<VipRoomAvailability>, public lobby::IVipRoom {
 public:
  static constexpr auto SLOT_ID = "RuzuDerUda";

  explicit VipRoomPresenter(app::IServerConnection& connection);
  static VipRoomPresenter& Current();

  using EventPresenter::RequestConfig;
  void RequestConfig() override;
  bool IsAvailable() const override;
  bool IsOld() const override { return !IsOpenForGood() && EventPresenter::IsOld(); }
  int64_t MoneyToUnlock() const override { return GetState() ? GetState()->moneyToUnlock : 0; }
  // The room has opened with a spin.
  void Open(const VipRoomAvailability& config);

 protected:
  void GetConfigApi(OnConfig onSuccess, OnFailure onError) override;
  void OnStateReceived(const State& state) override;

 private:
  bool IsOpenForGood() const { return GetState() && GetState()->available; }

  app::IServerConnection& _connection;
  bool _isKnown = false;      // whether the room was open when the game started
  bool _isAnnounced = false;  // nobody hears twice that it has opened
  engine::Connections _userChange;
};

// What a spin has to say about the room: that it opens, that somebody is too poor for its jackpot, or how
// large that is by now.
class VipRoomNotificationParser : public app::NotificationsActionsAbstractParser {
 public:
  std::shared_ptr<app::IAction> TryParse(const app::INotificationsContainer& notifications,
                                         engine::Ref<app::ISlotMachine> slotMachine) override;
  void OnStart() override;
  DESCRIBE(VipRoomNotificationParser, (NotificationsActionsAbstractParser))
};

}  // namespace commerce
