/*
 * Waits for the user and the update service, shows the news if there is any, and only then reports
 * through InProgress that the check is over.
 */
#include "UpdateGameCheck.h"

#include "app/player/User.h"
#include "app/services/GameUpdateService.h"
#include "lobby/windows/NewsWindowController.h"
#include "ui/dialogs/NewsWindow.h"
#include "ui/screen/ScreenLock.h"

namespace lobby {

REGISTER(UpdateGameCheck)

engine::Task<> UpdateGameCheck::Check() {
  co_await app::User::WaitForInitialization();
  co_await app::ServiceProvider::gameUpdate.WaitForInitialization();
  if (const auto& news = app::ServiceProvider::gameUpdate->peaceOfNews) {
    co_await engine::NextFrame();  // the loader beside it begins, which ends all requests for windows
    ui::ScreenLock::Unlock();
    const bool hasToUpdate = news->type == app::NewsItemType::ForceUpdate;
    // A forced update opens its window again whenever it ends, so the check stays in progress for
    // good. Other news is shown once.
    do
      co_await ui::NewsWindow::ShowAsync({.items = {{news, NewsWindowController::OnUpdateButtonPressed}},
                                          .isClosingProhibited = hasToUpdate});
    while (hasToUpdate);
    ui::ScreenLock::Lock();
  }
  _inProgress = false;
}

}  // namespace lobby
