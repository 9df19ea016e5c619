/*
 * Queues the showing or hiding of the mark, with its own copy of the reference to it.
 */
#include "HeldReel.h"

#include "app/slot/Actions.h"

namespace themes::starter {

REGISTER(HeldReel)

bool HeldReel::ShowMark(bool show, app::IExtraSpinActionsContext& context) const {
  context.AppendAction(
      std::make_shared<app::AnonymousAction>([mark = mark, show] { mark->SetActive(show); }));
  return true;
}

}  // namespace themes::starter
