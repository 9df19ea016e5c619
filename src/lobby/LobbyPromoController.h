#pragma once

#include "app/rewards/AdminBonusController.h"
#include "engine/Component.h"
#include "tutorial/TutorialElement.h"

namespace lobby {

// What comes first when the lobby has opened: tutorials, or else offers to players who have just started the
// game; then the gift of the link that opened it. Offers and gift come once a run.
class LobbyPromoController : public engine::Component, public app::ILobbyPromoController {
 public:
  virtual void ProcessLobbyLoad();
  virtual bool IsShowingFirst() const { return false; }  // what no event's window may cover
  static void ShowLoginPromo();
  static void ProcessDeepLinkOnce();
  bool IsTutorialComplete() const override;
  DESCRIBE(LobbyPromoController, (Component))

 private:
  engine::Ref<TutorialElement> Tutorial() const;  // there may be none
  engine::Task<> HoldSlots();
  engine::Task<> MakeOffers(bool withPromo);
};

// Stands in a slot and offers the player something on the way to the lobby.
class LobbyLoadSceneListener : public engine::Component {
 public:
  void OnEnable() override;
  void OnDisable() override { _sceneLoadBegin.Drop(); }
  DESCRIBE(LobbyLoadSceneListener, (Component))

 private:
  void OnSceneLoad(const std::string& sceneName);

  engine::Connection _sceneLoadBegin;
};

}  // namespace lobby
