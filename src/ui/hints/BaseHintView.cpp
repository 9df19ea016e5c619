/*
 * Queues the hint with HintsManager and passes ShowHint as the action to run when its turn comes.
 */
#include "BaseHintView.h"

#include "HintsManager.h"
#include "framework/values/Errors.h"

namespace ui {

void BaseHintView::Show() {
  HintsManager::Current().ShowHint(this, engine::IfAlive(this, &BaseHintView::ShowHint));
}

void BaseHintView::ShowNext() {
  HintsManager::Current().ShowNext(this, engine::IfAlive(this, &BaseHintView::ShowHint));
}

// A call through a BasePopup reference still ends here; PlayHint names BasePopup::Play outright
// and so gets past this override.
void BaseHintView::Play() {
  throw framework::InvalidOperationError("This method shouldn't be called in hints. Call PlayHint() instead");
}

}  // namespace ui
