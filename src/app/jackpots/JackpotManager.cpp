/*
 * Runs two loops: one asks the server for all jackpots and stores them by slot, the other raises
 * OnUpdate each second so that views read the grown amounts. Every answer also goes through a
 * check for wins of other players. New ones wait in a list, and OnJackpotWin is raised until
 * PopJackpotsToShow has taken them.
 */
#include "JackpotManager.h"

#include "app/connection/CommandReply.h"
#include "app/player/UserServices.h"
#include "app/services/Config.h"
#include "app/services/Projects.h"
#include "app/services/ServiceInitializer.h"
#include "app/services/SlotGlobalEvents.h"
#include "engine/Answer.h"
#include "engine/platform/Preferences.h"
#include "framework/log/Log.h"

namespace app {

using engine::Preferences;
using engine::Ref;
using framework::JsonObject;

// The start doesn't wait for the first jackpots.
static const ServiceInitializer jackpotManagerInitializer(
    ServiceProvider::jackpotManager,
    Needs(ServiceProvider::serverConnection, ServiceProvider::systemConfiguration,
          ServiceProvider::userServices, ServiceProvider::globalEvents),
    [](Ref<IServerConnection> connection, auto&&...) {
      const auto manager = std::make_shared<JackpotManager>(*connection);
      // In this project neither loop runs, but the manager is still there to be asked.
      if (CurrentProject() != ProjectType::DuskwaterSlots) manager->Initialize();
      return manager;
    });

void JackpotManager::Initialize() {
  _tasks.Run(UpdateJackpots());
  _tasks.Run(Tick());
}

engine::Task<> JackpotManager::UpdateJackpots() {
  constexpr int usualPause = 15;
  const int wanted = Config::Info().GetInt32("jackpot.updateFrequency", usualPause);
  // Zero or less would leave no pause between questions, so the usual one is taken instead.
  const int pause = wanted > 0 ? wanted : usualPause;
  // The pause is the loop's step, so the first question leaves at once, and a failure is followed
  // by the same pause as a success.
  for (;; co_await engine::RealSeconds(pause)) {
    const engine::Answer<JsonObject> answer;
    CommandReply::Ask(_connection, "jackpot.configuration", {}, std::identity(),
                      std::function<void(JsonObject)>(answer.Success()), answer.Failure());
    if (const auto reply = co_await answer)
      engine::World::Current().Guard([&] { OnGetConfig(*reply); });
    else if (!answer.Error().empty())  // else the player is asked to start anew
      framework::Log::Error(answer.Error());
  }
}

engine::Task<> JackpotManager::Tick() {
  for (;; co_await engine::Seconds(1))
    if (!_jackpots.empty()) engine::World::Current().Raise(OnUpdate);
}

std::shared_ptr<const IJackpotData> JackpotManager::GetInfo(const std::string& slotId) const {
  const auto found = _jackpots.find(slotId);
  return found == _jackpots.end() ? nullptr : found->second;
}

void JackpotManager::UpdateJackpotData(const JackpotData& newData) {
  const auto found = _jackpots.find(newData.slotId);
  // An unknown slot is passed over: new jackpots come in by OnGetConfig alone.
  if (found == _jackpots.end()) return;
  found->second->UpdateData(newData);
  engine::World::Current().Raise(OnUpdate);
}

void JackpotManager::OnGetConfig(const JsonObject& reply) {
  for (const JsonObject& each : reply.GetArray("configuration", {}).AsObjects()) {
    const auto received = each.ToObject<JackpotData>();
    // A new slot gets an empty pointer here, which is filled below. A known one keeps its object,
    // so that whoever holds it from GetInfo sees the new amount.
    auto& jackpot = _jackpots[received.slotId];
    if (jackpot)
      jackpot->UpdateData(received);
    else
      jackpot = std::make_shared<JackpotData>(received);
    CheckForJackpot(received);
  }
  engine::World::Current().Raise(OnUpdate);
  // Raised with each answer while wins wait, not just when one is new.
  if (!_jackpotsToShow.empty()) engine::World::Current().Raise(ServiceProvider::globalEvents->OnJackpotWin);
}

// The server goes on telling of the last winner, also after the next start. The player hears of it once.
void JackpotManager::CheckForJackpot(const JackpotData& received) {
  const auto& winner = received.winner;
  const auto& player = ServiceProvider::userServices->UserData();
  // While the player isn't known, every winner counts as somebody else.
  if (!winner || (player && winner->userId == player->id)) return;
  const std::string told = "jackpot.told." + received.slotId;
  // Winner 11 with 7 coins is kept as "11 7". The same player winning the same sum again there
  // looks like the old win.
  const std::string win = std::to_string(winner->userId) + " " + std::to_string(winner->reward);
  if (Preferences::GetText(told) == win) return;
  Preferences::SetText(told, win);
  // At most one win waits for each slot, and the latest takes the place of an earlier one.
  std::erase_if(_jackpotsToShow, [&](const auto& each) { return each->slotId == received.slotId; });
  // A copy of what was received, so later updates of the jackpot don't change the win to be shown.
  _jackpotsToShow.push_back(std::make_shared<JackpotData>(received));
}

std::vector<std::shared_ptr<const IJackpotData>> JackpotManager::PopJackpotsToShow() {
  // The list is emptied as it is read: a second call gives nothing until another win comes.
  const auto jackpots = std::exchange(_jackpotsToShow, {});
  return {jackpots.begin(), jackpots.end()};
}

}  // namespace app
