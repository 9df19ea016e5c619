#pragma once

#include "LobbyItemsController.h"
#include "engine/motion/Tween.h"

namespace lobby {

// A place in the lobby where running events show their buttons. Several take turns: each slides in, stays for
// a while and slides out again.
class LobbyEventButtonsViewController : public engine::Component {
 public:
  engine::SceneObject& ShowEventBtn(const std::string& id, const engine::SceneObject& prefab);
  void AddBtn(const std::string& id, engine::SceneObject& instance);
  virtual void HideEventBtn(const std::string& id);
  // While something flies to a button, the button stays.
  void ShowBtnAndPause(const std::string& id);
  void Resume() { _inProgress = true; }
  bool HasBtns() const { return !_activeBtns.empty(); }

  engine::Ref<engine::SceneObject> btnsRoot;
  engine::Vector3 shownPosition, hidenPosition;  // of a button, in the root
  engine::Curve openCurve = engine::Curve::Linear(), closeCurve = engine::Curve::Linear();
  float showTime = 3, innerTime = 0.5f, outerTime = 0.5f;  // seconds: to stay, to come and to go
  void OnUpdate() override;
  DESCRIBE(LobbyEventButtonsViewController, (Component), btnsRoot, shownPosition, hidenPosition, openCurve,
           closeCurve, showTime, innerTime, outerTime)

 protected:
  engine::Ref<engine::SceneObject> FindBtn(const std::string& id) const;

 private:
  struct Btn {
    std::string id;
    engine::Ref<engine::SceneObject> object;
  };
  engine::Tween SlideIn(engine::SceneObject& btn) const;
  engine::Tween SlideOut(engine::SceneObject& btn) const;
  engine::Task<> TakeTurn(engine::Ref<engine::SceneObject> btn);
  engine::Task<> Leave(engine::Ref<engine::SceneObject> btn);
  void StopTurn();

  std::vector<Btn> _activeBtns;  // in the order of their turns
  bool _inProgress = true;
  engine::Ref<engine::SceneObject> _current;
  bool _isStaying = false;  // the current one, until there is another
  size_t _next = 0;
  engine::TaskHandle _turn;
};

// A banner that hides by itself tells so.
class ICanSetOnHide {
 public:
  virtual ~ICanSetOnHide() = default;
  virtual void SetOnHide(std::function<void()> onHide) = 0;
};

// The place before the first slot, where events hang their banners. The row of slots makes room for them.
class LobbyJourneyButtonsViewController : public LobbyEventButtonsViewController {
 public:
  // Of a template in a bundle, as in "giveaway:CoinGiveAwayBanner". A banner that hangs there already is
  // given.
  void ShowBanner(const std::string& id, const std::string& path,
                  std::function<void(engine::SceneObject&)> onInstantiate);
  void HideEventBtn(const std::string& id) override;

  engine::Ref<LobbyItemsController> lobbyItemsController;
  float width = 3.2f;  // of the room for the banners
  DESCRIBE(LobbyJourneyButtonsViewController, (LobbyEventButtonsViewController), lobbyItemsController, width)

 private:
  void UpdateScrollLimit() { lobbyItemsController->SetRoomBefore(HasBtns() ? width : 0); }

  std::map<std::string, engine::Ref<engine::SceneObject>> _holders;  // each keeps its bundle loaded
};

}  // namespace lobby
