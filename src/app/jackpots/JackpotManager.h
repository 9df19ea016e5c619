#pragma once

#include <map>
#include <memory>
#include <vector>

#include "JackpotData.h"
#include "app/services/ServiceProvider.h"
#include "engine/Event.h"

namespace app {

// Knows the jackpots of the slots, and asks for them again and again. Who shows them hears each second how
// they have grown. What others have won waits here until a slot tells the player of it.
class JackpotManager : public engine::Object {
 public:
  explicit JackpotManager(IServerConnection& connection) : _connection(connection) {}
  void Initialize();

  std::shared_ptr<const IJackpotData> GetInfo(
      const std::string& slotId) const;  // none for a slot without one
  void UpdateJackpotData(const JackpotData& newData);
  void OnGetConfig(const framework::JsonObject& reply);
  std::vector<std::shared_ptr<const IJackpotData>> PopJackpotsToShow();

  engine::Event<> OnUpdate;

 private:
  engine::Task<> UpdateJackpots();
  engine::Task<> Tick();
  void CheckForJackpot(const JackpotData& received);

  IServerConnection& _connection;
  std::map<std::string, std::shared_ptr<JackpotData>> _jackpots;  // by slot
  std::vector<std::shared_ptr<JackpotData>> _jackpotsToShow;
  engine::Tasks _tasks;
};

namespace ServiceProvider {
inline constexpr Service<JackpotManager> jackpotManager{"jackpotManager"};
}

}  // namespace app
