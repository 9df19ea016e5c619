/*
 * Ties the finding game to the row of bullets: preparing dims the row, and each key flies to the
 * next bullet and lights it.
 */
#include "SherlockBonusGame.h"

namespace themes::sherlock {

REGISTER(SherlockBonusGame)

void SherlockBonusGame::Prepare(const Data& data) {
  darkAnimator->SetTrigger("Reset");
  bulletsController->Reset();
  FindingGame::Prepare(data);
}

engine::Task<> SherlockBonusGame::ShowOther(engine::Ref<engine::SceneObject> thing) {
  // The goal must be read before the bullet is lit, as lighting moves it on.
  co_await flyingFX->StartRewardAnimationFX(keysItemInstance, thing->transform.WorldPosition(),
                                            bulletsController->GetNextBulletPos());
  bulletsController->ActivateNextBullet();
}

}  // namespace themes::sherlock
