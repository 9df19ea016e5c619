#pragma once

#include "app/features/ILobbyStartConrtoller.h"
#include "engine/Component.h"
#include "ui/dialogs/NewsWindowModel.h"

namespace lobby {

// Brings players who come back the game's news, once a run, as soon as they are in the lobby.
class NewsWindowController : public engine::Component, public app::ILobbyStartConrtoller {
 public:
  static void OnUpdateButtonPressed();  // opens the game's page in the store
  bool InProgress() const override { return _inProgress; }
  void OnStart() override { Run(GetNews()); }
  DESCRIBE(NewsWindowController, (Component))

 private:
  engine::Task<> GetNews();
  void OnNewsInfoReceived(const app::NewsInfo& news);

  bool _inProgress = true;
  std::shared_ptr<ui::NewsWindowModel> _news;
  engine::Connection _update;
};

}  // namespace lobby
