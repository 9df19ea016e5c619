#pragma once

#include <functional>
#include <string>

#include "WindowManager.h"

namespace ui {

struct BankWindowInfo {
  std::string source;  // what led the player there, for the statistics
};
struct ResetGameWindowInfo {
  std::string messageKey;  // of a text
  std::string debugInfo;   // shown to testers instead
  std::function<void()> onReset;
};

// The way to the window manager, and to those windows that every feature may need.
namespace WindowService {

WindowManager& Manager();
void ShowBank(const std::string& source, std::function<void()> onClose = nullptr);
// The player can only begin anew.
void ShowResetWindow(const std::string& message, const std::string& debugInfo,
                     std::function<void()> onReset = nullptr);

}  // namespace WindowService

}  // namespace ui
