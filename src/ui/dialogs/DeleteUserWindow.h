#pragma once

#include "ui/windows/WindowOf.h"

namespace ui {

// Asks once more before the player's account is deleted. Opened with what deletes it.
class DeleteUserWindow : public WindowOf<WindowType::DeleteUserWindow, std::function<void()>> {
 public:
  void DeleteUser();
  DESCRIBE(DeleteUserWindow, (WindowOf), DeleteUser)
};

}  // namespace ui
