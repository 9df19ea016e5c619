/*
 * Carries the half named in a spin's data over to the state controller, and switches the free-spin
 * animation of the current half on and off. ApplyState acts at once; the two free-spin events
 * queue their work.
 */
#include "FireAndIceSlotStateSpinParser.h"

#include "app/slot/ExtraSpinActionsContextExtension.h"

namespace themes::fireandice {

REGISTER(FireAndIceSlotStateSpinParser)

using app::ExtraSpinActionsContextExtension::AppendAction;
using engine::IfAlive;

static FireAndIceSlotState ReadState(const app::SpinInfo& info) {
  const bool hasExtra = info.spin && info.spin->extra;
  // Without extra data the empty text gives Middle.
  return ToClientSlotState(hasExtra ? info.spin->extra.GetString("direct") : "");
}

void FireAndIceSlotStateSpinParser::ApplyState(const app::SpinInfo& info) {
  slotStateController->SetState(ReadState(info));
}

// Which half it is may change until the action's turn comes.
engine::Animator& FireAndIceSlotStateSpinParser::ChooseAnimator() const {
  // Middle shares the animator of fire.
  return slotStateController->GetState() == FireAndIceSlotState::Ice ? *iceAnimation : *fireAnimation;
}

bool FireAndIceSlotStateSpinParser::OnFreeSpinsStart(const app::SpinInfo&,
                                                     app::IExtraSpinActionsContext& context) {
  AppendAction(context, IfAlive(this, [this] { ChooseAnimator().SetTrigger("On"); }));
  return true;
}

bool FireAndIceSlotStateSpinParser::OnFreeSpinsEnd(const app::SpinInfo& info,
                                                   app::IExtraSpinActionsContext& context) {
  // The new state is read now and kept in the action, while the animator is chosen when the action
  // runs.
  AppendAction(context, IfAlive(this, [this, state = ReadState(info)] {
                 // Has to precede SetState, or the animator of the new half would be switched off
                 // instead.
                 ChooseAnimator().SetTrigger("Off");
                 slotStateController->SetState(state);
               }));
  return true;
}

}  // namespace themes::fireandice
