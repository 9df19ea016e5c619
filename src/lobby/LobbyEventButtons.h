#pragma once

#include "engine/SceneObject.h"
#include "engine/motion/Tween.h"

namespace lobby {

// A place in the lobby where running events show their buttons. Several take turns in the order of their
// coming: each slides in, stays for a while and slides out again. Under a finger it stands still, so that no
// tap is lost.
class LobbyEventButtonsViewController : public engine::Component {
 public:
  engine::SceneObject& ShowEventBtn(const std::string& id, const engine::SceneObject& prefab);
  void AddBtn(const std::string& id, engine::SceneObject& instance);
  void HideEventBtn(const std::string& id);
  // What is here for a short time only doesn't wait for the others' turns.
  void ShowNext(const std::string& id);
  // While something flies to a button, the button stays.
  void ShowBtnAndPause(const std::string& id);
  void Resume() { _inProgress = true; }
  bool HasBtns() const { return !_activeBtns.empty(); }

  engine::Ref<engine::SceneObject> btnsRoot;
  engine::Vector3 shownPosition, hidenPosition;  // of a button, in the root
  float beyondEdge = 0;  // hides them so far beyond the screen's right edge instead, however wide it is
  engine::Curve openCurve = engine::Curve::Linear(), closeCurve = engine::Curve::Linear();
  float showTime = 3, innerTime = 0.5f, outerTime = 0.5f;  // seconds: to stay, to come and to go
  void OnUpdate() override;
  DESCRIBE(LobbyEventButtonsViewController, (Component), btnsRoot, shownPosition, hidenPosition, beyondEdge,
           openCurve, closeCurve, showTime, innerTime, outerTime)

 private:
  struct Btn {
    std::string id;
    engine::Ref<engine::SceneObject> object;
  };
  Btn* FindBtn(const std::string& id);  // or none
  engine::Tween SlideIn(engine::SceneObject& btn) const;
  engine::Tween SlideOut(engine::SceneObject& btn) const;
  void StandStillUnderFinger();
  engine::Task<> Slide(engine::Ref<engine::SceneObject> btn, bool isComing);
  engine::Task<> TakeTurn();
  engine::Task<> Leave(engine::Ref<engine::SceneObject> btn);
  void StopTurn();
  void HideBeyondEdge();
  void MoveHidden();

  std::vector<Btn> _activeBtns;  // in the order of their turns
  engine::Vector3 _hiddenAt;
  bool _inProgress = true;
  engine::Ref<engine::SceneObject> _current;  // the one that is seen, until it leaves
  bool _isStaying = false;                    // the current one, until there is another
  size_t _next = 0;
  engine::Tween _slide;
  bool _isHeld = false;  // a finger has stopped the slide
  engine::TaskHandle _turn;
};

}  // namespace lobby
