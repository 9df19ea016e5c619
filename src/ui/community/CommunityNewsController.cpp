/*
 * Keeps the latest news of the community page and shows them in the news window. GetSocialNews
 * replaces them and raises OnUpdate. A click in the window is first reported to the server; once
 * that has succeeded, the page opens and the news are asked for anew. A failed command is just
 * logged.
 */
#include "CommunityNewsController.h"

#include "app/accounts/ISocialNetworkManager.h"
#include "app/connection/NetworkProblemByResponse.h"
#include "app/player/User.h"
#include "engine/World.h"
#include "framework/device/Launchers.h"
#include "framework/log/Log.h"
#include "ui/dialogs/NewsWindow.h"

namespace ui {

using app::NetworkProblemByResponse::LogError;
using engine::IfAlive;

// In a build without networks the server chooses.
static std::string Network() {
  const auto* networks = app::ServiceProvider::socialNetworkManager.Find();
  return networks ? networks->DefaultNetworkStringName() : "";
}

bool CommunityNewsController::HasNews() const {
  const auto* player = app::User::UserData();
  // The level itself is enough: with news for level 10, a player of level 9 has none and one of
  // level 10 has them.
  return player && _socialNews && _socialNews->news && player->level >= _socialNews->level;
}

void CommunityNewsController::GetSocialNews() {
  const auto update = [this](std::shared_ptr<const SocialNews> news) {
    // A reply without an item replaces the old news, too, and so ends HasNews().
    _socialNews = std::move(news);
    engine::World::Current().Raise(OnUpdate);
  };
  _commands.GetNews(Network(), IfAlive(this, update), LogError);
}

void CommunityNewsController::ShowCommunityNews() {
  if (!_socialNews || !_socialNews->news) return framework::Log::Error("Social news is not NewsItem");
  const auto news = _socialNews->news;
  // The shared item is const, so the window's flag is set on a copy. The copy is a plain NewsItem
  // without the link, which is why the click holds the original.
  const auto page = std::make_shared<app::NewsItem>(*news);
  page->closeWindowOnButton = true;
  NewsWindow::Show({.items = {{page, IfAlive(this, [this, news] { OnSocNewsClick(*news); })}},
                    .showSocialItem = news->pictureURL.empty()});
}

void CommunityNewsController::OnSocNewsClick(const SocialNewsItem& news) {
  // The address is copied, since the item may be gone when the server answers.
  const auto open = [this, address = news.gotoURL] {
    framework::URLUtil::OpenURL(address);
    GetSocialNews();
  };
  _commands.TrackNews(Network(), IfAlive(this, open), LogError);
}

}  // namespace ui
