/*
 * Asks for two windows in each Run and allows opening either before both requests or after them.
 * Allowing last makes both requests wait together, so that what opens first depends on their flags
 * and order, not on which came while the gate was open.
 */
#include "WindowPriorityTestScreen.h"

#include "MessageBox.h"
#include "WindowManager.h"
#include "WindowService.h"
#include "ui/dialogs/AdminBonusWindow.h"

namespace ui {

REGISTER(WindowPriorityTestScreen)

static const std::string source = "WindowPriorityTest";

static void Allow() { WindowManager::Current().AllowOpenWindows(true); }
static void ShowBank() { WindowService::ShowBank(source); }
static void ShowReset(const std::string& debugInfo) { WindowService::ShowResetWindow(source, debugInfo); }
static void ShowBonus() { AdminBonusWindow::Show({source, {{app::ResourceType::Coins, 10}}, nullptr}); }
static void ShowMessage(bool isUrgent) { MessageBox::Show({source, source, {"Ok"}, nullptr, isUrgent}); }

// Bank and reset are both urgent with priority 100 in FlagsOf, so these three differ only in
// order.
void WindowPriorityTestScreen::Run1() { Allow(), ShowBank(), ShowReset("1"); }
void WindowPriorityTestScreen::Run2() { Allow(), ShowReset("2"), ShowBank(); }
void WindowPriorityTestScreen::Run3() { ShowBank(), ShowReset("3"), Allow(); }
// FlagsOf gives the bonus 99 and the message 0, neither urgent; Run6 is Run4 with a message that
// asks to be urgent.
void WindowPriorityTestScreen::Run4() { ShowBonus(), ShowMessage(false), Allow(); }
void WindowPriorityTestScreen::Run5() { ShowMessage(false), ShowBonus(), Allow(); }
void WindowPriorityTestScreen::Run6() { ShowBonus(), ShowMessage(true), Allow(); }

}  // namespace ui
