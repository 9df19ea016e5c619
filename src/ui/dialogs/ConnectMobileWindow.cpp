/*
 * Registers the window with an opener that takes no arguments.
 */
#include "ConnectMobileWindow.h"

namespace ui {

REGISTER_WINDOW(ConnectMobileWindow, ConnectMobileWindow::Show())

}  // namespace ui
