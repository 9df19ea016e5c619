#include "WindowPriorityTestScreen.h"

#include "MessageBox.h"
#include "WindowManager.h"
#include "WindowService.h"

namespace ui {

REGISTER(WindowPriorityTestScreen)

// What the window will be opened with, once the event that brings it is there.
struct AdminBonusWindowInfo {
  int64_t coins = 0;
  std::string message;
};

static const std::string source = "WindowPriorityTest";

static void Allow() { WindowManager::Current().AllowOpenWindows(true); }
static void ShowBank() { WindowService::ShowBank(source); }
static void ShowReset(const std::string& debugInfo) { WindowService::ShowResetWindow(source, debugInfo); }
static void ShowBonus() { WindowOf<WindowType::AdminBonusWindow, AdminBonusWindowInfo>::Show({10, source}); }
static void ShowMessage(bool isUrgent) { MessageBox::Show({source, source, {"Ok"}, nullptr, isUrgent}); }

void WindowPriorityTestScreen::Run1() { Allow(), ShowBank(), ShowReset("1"); }
void WindowPriorityTestScreen::Run2() { Allow(), ShowReset("2"), ShowBank(); }
void WindowPriorityTestScreen::Run3() { ShowBank(), ShowReset("3"), Allow(); }
void WindowPriorityTestScreen::Run4() { ShowBonus(), ShowMessage(false), Allow(); }
void WindowPriorityTestScreen::Run5() { ShowMessage(false), ShowBonus(), Allow(); }
void WindowPriorityTestScreen::Run6() { ShowBonus(), ShowMessage(true), Allow(); }

}  // namespace ui
