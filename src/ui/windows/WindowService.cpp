/*
 * Opens windows by type and record alone, so that callers needn't know their classes.
 */
#include "WindowService.h"

#include "WindowOf.h"

namespace ui {

void WindowService::ShowBank(const std::string& source, std::function<void()> onClose) {
  WindowOf<WindowType::BankWindow, BankWindowInfo>::Show({source}, std::move(onClose));
}

// onReset travels in the record and isn't passed as onClose, so closing alone doesn't call it.
void WindowService::ShowResetWindow(const std::string& message, const std::string& debugInfo,
                                    std::function<void()> onReset) {
  WindowOf<WindowType::ResetGameWindow, ResetGameWindowInfo>::Show({message, debugInfo, std::move(onReset)});
}

}  // namespace ui
