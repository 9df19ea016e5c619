/*
 * Fetches the news of the slots and shows them in a window, at most once until the game's
 * components are reset. It waits for the game interface and the user first, because both are asked
 * before the request goes out.
 */
#include "NewsWindowController.h"

#include "app/connection/NetworkProblemByResponse.h"
#include "app/player/User.h"
#include "app/services/GlobalComponents.h"
#include "app/services/ISlotGameInterface.h"
#include "app/services/SettingsPrefab.h"
#include "engine/Answer.h"
#include "engine/World.h"
#include "framework/device/Launchers.h"
#include "ui/dialogs/NewsWindow.h"

namespace lobby {

REGISTER(NewsWindowController)

namespace {

struct NewsOfRun {
  bool alreadyShowed = false;
  // A reset allows the news again. The connection captures this object's address, so the object
  // must stay where it is.
  engine::Connection reset = app::GlobalComponents::OnResetBegin().Connect([this] { alreadyShowed = false; });
};

}  // namespace

static const engine::PerWorld<NewsOfRun> newsOfRun;

void NewsWindowController::OnUpdateButtonPressed() {
  framework::URLUtil::OpenURL(app::ServiceProvider::settings->gameUrls->MarketUrl());
}

// Who has never played has the game itself to discover.
engine::Task<> NewsWindowController::GetNews() {
  co_await app::ServiceProvider::slotGameInterface.WaitForInitialization();
  co_await app::User::WaitForInitialization();
  // The order matters: a player without a spin doesn't use up the one showing. The mark is set
  // before the request, so a failed one isn't repeated either.
  if (app::User::HasSpun() && !std::exchange(newsOfRun->alreadyShowed, true)) {
    const engine::Answer<app::NewsInfo::Link> answer;
    app::ServiceProvider::slotGameInterface->Get<app::IGetSlotNews>().GetNews(answer.Success(),
                                                                              answer.Failure());
    const auto news = co_await answer;
    if (!news) app::NetworkProblemByResponse::LogError(answer.Error());
    // The outer check is for a failed request, the inner one for an answer without news.
    if (news && *news) OnNewsInfoReceived(**news);
  }
  _inProgress = false;
}

void NewsWindowController::OnNewsInfoReceived(const app::NewsInfo& news) {
  if (!news.canAutoShowWindow || news.items.empty()) return;
  _news = std::make_shared<ui::NewsWindowModel>(news);
  _update = _news->OnUpdateButtonPressed.Connect(OnUpdateButtonPressed);
  ui::NewsWindow::Show(_news->GetNewsWindowInfo());
}

}  // namespace lobby
