/*
 * Adds the animations of the barrels and the crocodile to the course of FindingGame, whose own
 * Prepare and ShowStep still run.
 */
#include "PeterPanBonusGame.h"

namespace themes::peterpan {

REGISTER(PeterPanBonusGame)

void PeterPanBonusGame::Prepare(const Data& data) {
  FindingGame::Prepare(data);
  for (const auto& barrel : things) barrel->Get<engine::Animator>()->Rebind();
  crocodile->SetTrigger("Reset");
}

engine::Task<> PeterPanBonusGame::ShowStep(int value, int barrel) {
  const auto animator = things[size_t(barrel)]->Get<engine::Animator>();
  // Zero and negative values both show an empty barrel. The flag is set before the trigger, so
  // that the animation started by it finds the right value.
  animator->SetBool("isEmpty", value < 1);
  animator->SetTrigger("Tap");
  co_await FindingGame::ShowStep(value, barrel);
}

engine::Task<> PeterPanBonusGame::ShowOther(engine::Ref<engine::SceneObject> barrel) {
  auto& place = crocodile->Owner().transform;
  auto there = place.WorldPosition();
  // Only x follows the barrel; the crocodile keeps its height and depth.
  there.x = barrel->transform.WorldPosition().x;
  place.SetWorldPosition(there);
  crocodile->SetTrigger("Come");
  co_await engine::Seconds(0.5);
}

void PeterPanBonusGame::OnLastStep() {
  const auto& steps = GetPlayed().steps;
  // Only an exact zero counts here: after a last step of -5 the crocodile gets no "Inner".
  if (!steps.empty() && steps.back() == 0) crocodile->SetTrigger("Inner");
}

}  // namespace themes::peterpan
