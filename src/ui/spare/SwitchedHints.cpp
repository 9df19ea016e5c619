#include "SwitchedHints.h"

#include "ui/hints/HintsManager.h"

namespace ui {

REGISTER(AnimatorHintView)
REGISTER(SimpleOnOffHint)

void SwitchedHint::ToggleHint() {
  if (_opened)
    Stop();
  else
    ShowHint();
}

void SwitchedHint::ShowHint() {
  HintsManager::Current().ShowHint(this, engine::IfAlive(this, &SwitchedHint::Open));
}

void SwitchedHint::Open() {
  if (!CanShow()) return;
  _opened = true;
  Switch(true);
  if (Owner().IsActiveInHierarchy())
    Run(CloseLater());
  else
    Stop();  // what lies in a hidden object isn't seen
}

engine::Task<> SwitchedHint::CloseLater() {
  co_await engine::Seconds(timeToClose);
  Stop();
}

// Else the animator would close the hint when it is there again.
void AnimatorHintView::OnDisable() {
  SwitchedHint::OnDisable();
  hintAnimator->ResetTrigger(onTrigger);
  hintAnimator->ResetTrigger(offTrigger);
}

void SwitchedHint::Stop() {
  if (!std::exchange(_opened, false)) return;
  StopTasks();
  Switch(false);
}

}  // namespace ui
