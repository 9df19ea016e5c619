/*
 * Waits until the tutorial system exists, then has it mark all tutorials as completed.
 */
#include "Taught.h"

#include "lobby/tutorial/TutorialSystem.h"

namespace game {

engine::Task<> LeaveOutTutorials(engine::PlayScript::Arguments) {
  co_await engine::Until([] { return app::ServiceProvider::tutorialSystem.Find(); });
  app::ServiceProvider::tutorialSystem->MarkAllAsCompleted();
}

}  // namespace game
