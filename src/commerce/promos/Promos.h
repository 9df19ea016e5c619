#pragma once

#include "PromoData.h"
#include "app/connection/IServerConnection.h"
#include "app/player/User.h"

namespace commerce {

// The offers that the server has for the player at this moment.
struct Promos {
  bool showWindow = true;  // they may open by themselves
  std::vector<PromoData> promos;
  void OnRead(const framework::JsonObject& reply);
  DESCRIBE(Promos, (), showWindow)

  // An error when the server doesn't tell.
  static engine::Task<Promos> Ask(engine::Ref<app::IServerConnection> connection, std::string command,
                                  std::string eventId);
};

// Asks the server for offers whenever something has happened after which players like to hear of them, and
// shows the first one.
class SlotGamePromosInterface : public engine::Object, public app::IOffersToUser {
 public:
  explicit SlotGamePromosInterface(engine::Ref<app::IServerConnection> connection)
      : _connection(std::move(connection)) {}

  bool IsInited() const override { return app::IPurchases::Current().IsInitialized(); }
  // Both callbacks always come: games may wait for them.
  void GetPromos(const std::string& eventId, const std::string& extraData,
                 std::function<void(bool windowWasQueued)> onFinish,
                 std::function<void(bool wasBought)> promoResult) override;

 private:
  engine::Task<> ShowPromo(std::string eventId, std::string extraData, std::function<void(bool)> onFinish,
                           std::function<void(bool)> promoResult);
  engine::Task<std::optional<Promos>> FindPromos(std::string eventId);

  engine::Ref<app::IServerConnection> _connection;
  engine::Tasks _tasks;
};

}  // namespace commerce
