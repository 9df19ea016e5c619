/*
 * Plays a shooting game in which each hit opens a target and sends its points or multiplier flying
 * to the matching display. Prepare closes and numbers the targets, SetData marks one as open, and
 * ShowOthers relies on that mark to reveal only the rest.
 */
#include "RobinBonusGame.h"

#include "ui/sound/AudioPlayer.h"

namespace themes::robin {

REGISTER(RobinBonusGameTarget)
REGISTER(RobinBonusGame)

void RobinBonusGameTarget::UpdateData(engine::Ref<slot_machine::IBonusGameShoot> game, int id) {
  BonusItemToShoot::UpdateData(std::move(game), id);
  _isOpen = false;
  animator->Rebind();
}

void RobinBonusGameTarget::SetData(const RobinBonusStep& step) {
  _isOpen = true;
  label->SetText((step.isPoints ? "" : "x") + std::to_string(step.value));
}

engine::Task<> RobinBonusGameTarget::ProcessAnimation() {
  animator->SetTrigger("Hit");
  co_await engine::Seconds(shootDuration);
}

void RobinBonusGame::Prepare(const Data& data) {
  pointsController->Setup(data.bet);
  for (size_t i = 0; i < targets.size(); ++i) targets[i]->UpdateData(this, int(i));
}

engine::Task<> RobinBonusGame::ShowStep(RobinBonusStep step, int index) {
  const auto target = targets.at(size_t(index));
  ui::AudioPlayer::PlayOneShot(shootSound);
  target->SetData(step);
  co_await target->ProcessAnimation();
  const auto place = step.isPoints ? pointsController->GetPointsPos() : pointsController->GetMultiplayerPos();
  // Awaited before the total changes, so the number moves when the effect is over.
  co_await flyingFX->StartRewardAnimationFX(step.value, target->Owner().transform.WorldPosition(), place);
  if (step.isPoints)
    pointsController->AddPoints(step.value);
  else
    pointsController->SetMultipliyer(step.value);
}

engine::Task<> RobinBonusGame::ShowOthers() {
  // A copy, since values are taken off its front. With 3 and 4 left and three closed targets, the
  // first two show them and the last stays closed.
  auto others = GetPlayed().couldBe;
  for (const auto& target : targets) {
    if (target->IsOpen() || others.empty()) continue;
    co_await engine::Seconds(0.5);
    target->SetData(others.front());
    target->PlayWinAnimation();
    others.erase(others.begin());
  }
}

}  // namespace themes::robin
