/*
 * Passes a touch on to the game under the number given by UpdateData. The collider, if there is
 * one, is on only until the shot.
 */
#include "BonusItemToShoot.h"

#include "engine/touch/Collider.h"

namespace slot_machine {

static void SetTouchable(const engine::SceneObject& item, bool isTouchable) {
  if (const auto area = item.Get<engine::Collider>()) area->SetEnabled(isTouchable);
}

void BonusItemToShoot::UpdateData(engine::Ref<IBonusGameShoot> game, int id) {
  _game = std::move(game);
  _id = id;
  SetTouchable(Owner(), true);
}

void BonusItemToShoot::ShootItem() {
  // Switched off before the game hears of it, and on again only with UpdateData.
  SetTouchable(Owner(), false);
  _game->Shoot(_id);
}

}  // namespace slot_machine
