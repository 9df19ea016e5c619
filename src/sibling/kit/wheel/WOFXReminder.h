#pragma once

#include "WOFXPresenter.h"

// Calls players back to the next free turn, and to an upgrade that they have forgotten before it.
namespace sibling::WOFXReminder {

void Install(const WOFXConfig& wheel);  // with each new state
void Impress();  // the player has turned the wheel. Who never has hears nothing of a free turn

}  // namespace sibling::WOFXReminder
