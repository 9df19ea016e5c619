#include "SlotGameContext.h"

#include "app/player/User.h"
#include "app/services/Game.h"
#include "app/services/SlotGlobalEvents.h"
#include "engine/World.h"

namespace slot_machine {

std::shared_ptr<app::ISlotXQuest> SlotGameContext::CurrentQuest() const { return app::Game::CurrentQuest(); }

void SlotGameContext::SetupQuest(std::shared_ptr<app::ISlotXQuest> quest) {
  app::Game::SetupQuest(std::move(quest));
}

std::optional<std::string> SlotGameContext::LastPlayedSlot() const {
  if (!app::User::UserData()) return {};
  return app::User::GetLastSlot();
}

void SlotGameContext::FireFirstTutorialCompleteEvent() {
  engine::World::Current().Raise(app::ServiceProvider::globalEvents->OnFirstTutorialComplete);
}

}  // namespace slot_machine
