/*
 * Shows the player's shots one by one. Prepare resets the bottles, the points and six bullets;
 * ShowStep then spends a bullet, lets the chosen bottle fall and, unless the step holds nothing,
 * sends its prize flying to the counters.
 */
#include "CowboyBonusGame.h"

#include "engine/motion/Tween.h"
#include "framework/values/EnumUtils.h"
#include "slot_machine/actions/SlotUtils.h"
#include "ui/sound/AudioPlayer.h"

namespace themes::cowboy {

REGISTER(CowboyBonusBottle)
REGISTER(CowboyBonusGame)

void CowboyBonusStep::OnRead(const framework::JsonObject& data) {
  // An unknown type counts as nothing. That is accepted only without a reward, since ShowStep adds
  // no points for such a step.
  type =
      framework::EnumUtils::GetValueByLowerCaseString(data.GetString("type"), CowboyBonusStepType::nothing);
  if (type == CowboyBonusStepType::nothing && reward > 0)
    throw framework::ArgumentError("Wrong bonus game data");
}

void CowboyBonusBottle::UpdateData(engine::Ref<slot_machine::IBonusGameShoot> game, int id) {
  BonusItemToShoot::UpdateData(std::move(game), id);
  // A bottle shot in an earlier game has faded to 0 and must be made visible again.
  picture->color.a = 1;
}

engine::Task<> CowboyBonusBottle::ProcessAnimation() {
  co_await engine::Tween::Fade(*picture, 0, shootDuration);
}

void CowboyBonusGame::Prepare(const Data& data) {
  constexpr int bulletsAtFirst = 6;
  bottleController->UpdateGame(this);
  pointsController->Setup(data.bet);
  bulletController->SetItemsCount(bulletsAtFirst);
  bulletPanelAnimator->SetTrigger("Reset");
}

engine::Task<> CowboyBonusGame::ShowStep(CowboyBonusStep step, int bottle) {
  const auto place = bottleController->GetPosition(bottle);
  ui::AudioPlayer::PlayOneShot(shootSound);
  bulletController->UseItem();
  bulletPanelAnimator->SetTrigger("Shot");
  // Started here but awaited only when the step holds nothing; otherwise the bottle falls while
  // the prize flies.
  const auto fall = bottleController->ShootBottle(bottle);
  if (step.type == CowboyBonusStepType::nothing) {
    co_await fall;
    co_return;
  }
  Run(slot_machine::SlotUtils::ShowEffect(bottleHit, &Owner(), place - engine::Vector3{0, 0, 0.2f},
                                          bottleHitDuration));
  const bool isBullet = step.type == CowboyBonusStepType::bullet;
  // This flight isn't awaited, so the counter may be gone when it ends, hence IfAlive. It gives
  // back the bullet spent above.
  if (isBullet)
    flyingFX->StartRewardAnimationFX(
        bullet, place, bulletController->GetItemsPos(),
        engine::IfAlive(bulletController.Get(), &slot_machine::BonusItemController::AddItem));
  co_await flyingFX->StartRewardAnimationFX(step.reward, place, pointsController->GetPointsPos(), nullptr,
                                            isBullet ? pointsPreFlyDuration : 0);
  pointsController->AddPoints(step.reward);
}

}  // namespace themes::cowboy
