/*
 * Sets a trigger only when the time crosses the limit, not in each frame.
 */
#include "HurryingTimer.h"

#include <utility>

namespace ui {

REGISTER(HurryingTimer)

void HurryingTimer::OnLabelUpdate() {
  // With 300, the clock hurries from 299 whole seconds down.
  const bool hurries = GetTime() < lastSeconds;
  if (std::exchange(_hurries, hurries) != hurries) animator->SetTrigger(hurries ? "expires" : "regular");
}

}  // namespace ui
