/*
 * Registers the window with an opener that passes no callback.
 */
#include "SupportPageWindow.h"

namespace ui {

REGISTER_WINDOW(SupportPageWindow, SupportPageWindow::Show())

}  // namespace ui
