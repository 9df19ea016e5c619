#pragma once

#include "engine/picture/Camera.h"
#include "engine/touch/TouchItem.h"

namespace ui {

// A list that the finger drags along one axis. It runs on a little when the finger lets go, and comes to rest
// where a tile begins. A list derives from it to fill and reuse its tiles while they pass; one that only
// moves is an engine::ScrollArea.
//
// A position is the content's own, along the axis.
class BaseScroll : public engine::Component {
 public:
  // The owner calls it once, when the list stands in its scene.
  void Init();

  virtual float Value() const { return _realPos; }
  virtual void SetValue(float value) { ScrollToPosition(value); }
  void ScrollToPosition(float position);  // glides there
  void ScrollPages(int pages);            // by so many tiles
  void FinishMoving();                    // glides to where it wishes to be
  void StopAllScrolling();

  float GetPos() const;
  virtual void SetPos(float pos);                                        // at once
  virtual engine::Vector3 CalculatePositionForValue(float value) const;  // of the content
  virtual void TranslatePos(float delta);
  float WishedPos() const { return _wishedPos; }
  void SetWishedPos(float pos) { _wishedPos = RoundScrollValue(pos); }
  virtual float RoundScrollValue(float value) const;  // where the list may rest
  bool IsScrolling() const { return _isScrolling; }   // under a finger or by itself

  // What the finger does. A list that was placed by SetPos settles by StartTouchInternal and StopDrag.
  void StartTouch();
  void StartTouchInternal();
  virtual void StopDrag();

  void CallOnScroll() { OnScroll.Fire(); }
  engine::Event<> OnScroll;
  engine::Event<> onScrollFullStop;

  engine::Ref<engine::TouchItem> backgroundUIItem;  // takes the finger
  engine::Ref<engine::SceneObject> movedTransform;  // the content
  engine::Ref<engine::Camera> viewingCamera;        // the one that shows the list, unless another is set
  float inertionMultiply = 10;                      // how many frames, of 60 a second, it runs on
  float snapSize = 6;                               // from one tile to the next
  bool inverseScroll = false, vertical = false;

  void OnUpdate() override;
  DESCRIBE(BaseScroll, (Component), backgroundUIItem, movedTransform, viewingCamera, inertionMultiply,
           snapSize, inverseScroll, vertical, ScrollPages)

 protected:
  virtual void OnMoveScroll() {}
  virtual void OnScrollFullStop() {}
  virtual void OnStartTouch() {}
  virtual void OnSetPos() {}

  bool IsSwipeScrollingInProgress() const { return _isSwipe; }
  float Along(const engine::Vector3& point) const { return vertical ? point.y : point.x; }
  void MoveContent(engine::Vector2 way);  // along the list's own axes

 private:
  float TouchPoint() const;
  void Drag();
  void Glide();
  void Moved();

  float _wishedPos = 0, _realPos = 0;
  float _left = 0;  // of the way to there, in the last frame of a glide
  bool _isScrolling = false, _isDragging = false, _isGliding = false;
  bool _isSwipe = false;             // the finger has moved too far for a tap
  float _pressedAt = 0, _touch = 0;  // where the finger came down, and where it was in the last frame
  float _swipeCurrVelocity = 0;      // a sixtieth of a second
  engine::Connections _connections;
};

}  // namespace ui
