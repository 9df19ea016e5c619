/*
 * Passes the questions of a slot on to the global objects of the game and keeps no state of its
 * own. Quests, the last slot and the tutorial event are reached directly, so an exception there
 * goes on to the caller. Jackpots, events and duels are asked under the Guard of the world, which
 * takes the error, and the slot gets an empty answer.
 */
#include "SlotGameContext.h"

#include "IDuels.h"
#include "app/jackpots/JackpotManager.h"
#include "app/player/User.h"
#include "app/services/Game.h"
#include "app/services/SlotGlobalEvents.h"
#include "engine/World.h"

namespace slot_machine {

std::shared_ptr<app::ISlotXQuest> SlotGameContext::CurrentQuest() const { return app::Game::CurrentQuest(); }

void SlotGameContext::SetupQuest(std::shared_ptr<app::ISlotXQuest> quest) {
  app::Game::SetupQuest(std::move(quest));
}

void SlotGameContext::OnceQuestIsChosen(std::function<void()> goOn) {
  app::Game::EnsureAllQuestsStuffArePreparedAndReady(std::move(goOn));
}

std::optional<std::string> SlotGameContext::LastPlayedSlot() const {
  // The last slot is part of the user data, so it isn't asked for before there is any.
  if (!app::User::UserData()) return {};
  return app::User::GetLastSlot();
}

void SlotGameContext::FireFirstTutorialCompleteEvent() {
  engine::World::Current().Raise(app::ServiceProvider::globalEvents->OnFirstTutorialComplete);
}

// --- Features that may fail

template <class Ask>
static auto AnswerOf(const Ask& ask) {
  // Given its empty value first: if ask throws, the assignment doesn't happen and the caller gets
  // null, an empty list or empty bets.
  decltype(ask()) answer{};
  engine::World::Current().Guard([&] { answer = ask(); });
  return answer;
}

void SlotGameContext::UpdateJackpotData(const framework::JsonObject& jackpot) {
  // The conversion is inside the guard too, so data that can't be converted doesn't fail the
  // caller.
  engine::World::Current().Guard(
      [&] { app::ServiceProvider::jackpotManager->UpdateJackpotData(jackpot.ToObject<app::JackpotData>()); });
}
std::shared_ptr<const app::IJackpotData> SlotGameContext::GetJackpot(const std::string& slot) const {
  return AnswerOf([&] { return app::ServiceProvider::jackpotManager->GetInfo(slot); });
}
IJackpotEvent::Bets SlotGameContext::GetEventBets() const {
  return AnswerOf([] { return IJackpotEvent::Current().GetBets(); });
}
std::vector<std::shared_ptr<const app::IJackpotData>> SlotGameContext::GetEventJackpots(
    const std::string& slot) const {
  return AnswerOf([&] { return IJackpotEvent::Current().JackpotsOf(slot); });
}
std::vector<int> SlotGameContext::GetDuelBets(const std::string& slot) const {
  return AnswerOf([&] { return IDuels::Current().BetsOf(slot); });
}

}  // namespace slot_machine
