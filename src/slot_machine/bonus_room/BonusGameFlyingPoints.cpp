/*
 * Fills a flying view with either a number or a copy of a picture, and clears away the other kind,
 * since one view can be used for several flights.
 */
#include "BonusGameFlyingPoints.h"

namespace slot_machine {

REGISTER(BonusGameFlyingPoints)

void BonusGameFlyingPoints::SetData(int64_t reward) {
  if (_picture) _picture->SetActive(false);
  ShowNumber(std::to_string(reward));
}

void BonusGameFlyingPoints::SetData(const engine::SceneObject& picture) {
  ShowNumber("");
  if (_picture) _picture->Destroy();
  // Without a parent of its own the copy hangs on this object; the reset then puts it right at
  // that parent.
  _picture = &picture.Clone(pictureTransformParent ? *pictureTransformParent : Owner());
  _picture->transform.Reset();
  _picture->SetActive(true);
}

void BonusGameFlyingPoints::ShowNumber(const std::string& text) {
  if (!label) label = engine::ITextView::On(Owner());
  if (label) label->SetText(text);
}

}  // namespace slot_machine
