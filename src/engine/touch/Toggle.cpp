/*
 * Holds an on/off state and switches two optional objects to match. A click turns it over, or only
 * on with staysOn; Changed fires after the objects have switched, and not for an equal state.
 */
#include "Toggle.h"

#include <utility>

#include "TouchItem.h"

namespace engine {

REGISTER(Toggle)

void Toggle::OnCreate() {
  Show();
  if (const auto item = Owner().Get<TouchItem>())
    _click = item->Clicked.Connect([this] { SetOn(staysOn || !_isOn); });
}

void Toggle::SetOn(bool on) {
  if (std::exchange(_isOn, on) == on) return;
  Show();
  Changed.Fire(on);
}

void Toggle::Show() {
  if (shownWhenOn) shownWhenOn->SetActive(_isOn);
  if (shownWhenOff) shownWhenOff->SetActive(!_isOn);
}

}  // namespace engine
