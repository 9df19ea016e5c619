#pragma once

#include <vector>

#include "engine/Event.h"
#include "engine/SceneObject.h"
#include "engine/motion/Tween.h"

namespace ui {

// A panel that slides open and closed when it is told to. A slide comes to its end first, and then turns to
// what is wanted by then.
class PopupAnimation : public engine::Component {
 public:
  void Open() { Want(true); }
  void Close() { Want(false); }
  bool DesiredStateOpen() const { return _isWanted; }
  bool InProgress() const { return _slide.IsPlaying(); }

  engine::Event<> OnHintOpened;
  engine::Event<> OnHintClosed;

  float openAnimationDuration = 1, closeAnimationDuration = 1;
  engine::Curve openCurve = engine::Curve::EaseInOut(), closeCurve = engine::Curve::EaseInOut();
  engine::Vector3 closedPosition, openedPosition;
  engine::Ref<engine::SceneObject> transformToAnimate;                    // is always shown
  std::vector<engine::Ref<engine::SceneObject>> additionalObjectsToShow;  // while it isn't closed
  DESCRIBE(PopupAnimation, (Component), openAnimationDuration, closeAnimationDuration, openCurve, closeCurve,
           closedPosition, openedPosition, transformToAnimate, additionalObjectsToShow, Open, Close)

 private:
  void Want(bool open);
  void Slide();
  void End(bool isOpen);
  void ShowAdditionalObjects(bool visible);

  bool _isWanted = false;  // open
  engine::Tween _slide;
};

}  // namespace ui
