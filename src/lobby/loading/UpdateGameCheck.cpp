#include "UpdateGameCheck.h"

#include "app/player/User.h"
#include "app/services/GameUpdateService.h"
#include "engine/World.h"
#include "ui/screen/ScreenLock.h"

namespace lobby {

REGISTER(UpdateGameCheck)

static const engine::PerWorld<UpdateGameCheck::Show> newsWindow;
UpdateGameCheck::Show& UpdateGameCheck::NewsWindow() { return *newsWindow; }

engine::Task<> UpdateGameCheck::Check() {
  co_await app::User::WaitForInitialization();
  co_await app::ServiceProvider::gameUpdate.WaitForInitialization();
  const auto& news = app::ServiceProvider::gameUpdate->peaceOfNews;
  _inProgress = news && NewsWindow();
  if (!_inProgress) co_return;
  NewsWindow()(news, news->type == app::NewsItemType::ForceUpdate,
               engine::IfAlive(this, [this] { OnUpdateCancel(); }));
  ui::ScreenLock::Unlock();
}

void UpdateGameCheck::OnUpdateCancel() {
  ui::ScreenLock::Lock();
  _inProgress = false;
}

}  // namespace lobby
