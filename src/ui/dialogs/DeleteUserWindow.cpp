/*
 * Runs the deletion it was opened with, then closes itself.
 */
#include "DeleteUserWindow.h"

namespace ui {

REGISTER_WINDOW(DeleteUserWindow, DeleteUserWindow::Show())

void DeleteUserWindow::DeleteUser() {
  engine::Fire(Opened());
  Close();
}

}  // namespace ui
