/*
 * Run puts the action on a new object in the active scene, which carries it out and goes when the
 * game is resumed.
 */
#include "RunActionOnUnpause.h"

#include "engine/World.h"

namespace ui {

REGISTER(RunActionOnUnpause)

void RunActionOnUnpause::Run(std::function<void()> onUnpause) {
  engine::SceneObject& object = engine::World::Current().scenes.Active().AddChild("RunActionOnUnpause");
  object.Add<RunActionOnUnpause>()._onUnpauseAction = std::move(onUnpause);
}

void RunActionOnUnpause::OnPause(bool paused) {
  if (paused) return;
  Owner().Destroy();
  // The member is emptied before the action runs, so a further call can't run the same action
  // again.
  engine::Fire(std::exchange(_onUnpauseAction, nullptr));
}

}  // namespace ui
