#pragma once

#include <optional>

#include "events/kit/TimedEvent.h"

namespace events::cashback {

// A card for stamps: each pack of the bank gives one, and puts some of its coins aside. The player has them
// when the card is full or its time is over.
struct CashbackConfig : EventState {
  int64_t estimatedReward = 0;  // what has been put aside
  int stampsCount = 0;
  bool canCollect = false;
  bool showTutor = false;  // the player hasn't been told yet how it works
  bool HasTimeLeft() const { return endIn.Seconds() < always && endIn.Left() > 0; }
  void OnRead(const framework::JsonObject&);
  DESCRIBE(CashbackConfig, (EventState), (estimatedReward, money), (stampsCount, stamps), canCollect,
           showTutor)
};

// Celebrates each new stamp, and hands over the coins as soon as they can be had.
class CashbackPresenter : public EventOf<CashbackConfig> {
 public:
  explicit CashbackPresenter(EventNames names);

  // From now on the window from which the player takes the coins opens as soon as there are some, but not
  // over reels that turn. After a claim that has failed only a new lobby begins that again.
  void OfferReward();
  engine::Task<> Claim(engine::Ref<engine::SceneObject> button);
  void FinishTutor() { Send("cashBack.tutor", {}); }
  void Debug(int seconds);  // ends the card so soon
  void OnPlayerChanged() override;

 protected:
  void OnStateReceived(const State& state) override;

 private:
  void Send(const std::string& command, const framework::JsonObject& arguments);
  engine::Task<> OpenRewardWindow();

  std::optional<int> _stampsBefore;
  bool _wasClaimed = false;  // what can be had now
  engine::Connection _loggedIn, _offer;
  engine::TaskHandle _opening;
  engine::Tasks _tasks;
};

inline CashbackPresenter& TheEvent() { return app::PresenterOf<CashbackPresenter>(); }

}  // namespace events::cashback
