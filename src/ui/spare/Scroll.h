#pragma once

#include "engine/picture/Camera.h"
#include "engine/touch/TouchItem.h"

namespace ui {

// Pages side by side that the finger turns. They run on and stop anywhere between the first and the last one,
// or turn one by one.
class Scroll : public engine::Component {
 public:
  void Commit();  // after a change of what follows; it then shows the first page
  engine::Ref<engine::TouchItem> backgroundUIItem;  // takes the finger
  engine::Ref<engine::SceneObject> movedObject;     // the pages
  float pageSize = 1;
  int pagesCount = 1;
  float pageOffset = 0;  // from the first page's beginning to the origin of the pages
  bool vertical = false;
  bool dontAllowScrollMoreThanOnePage = false;
  engine::Vector2 center, size;  // of the window, in the space of this object
  bool useCameraBounds = false;  // the window is the whole screen
  float inertionMultiply = 10;   // how many frames, of 60 a second, the pages run on

  void ScrollToPage(int page);  // turns
  void SetToPage(float page);   // at once
  // As if a finger had turned them.
  void EmulateDragScroll(int targetPage);
  void EmulateDragScrollDelta(int deltaPage) { EmulateDragScroll(_currentPage + deltaPage); }
  void StopAllScrolling() { _state = State::Resting; }

  int GetCurrentPage() const;
  float CurrentPageF() const { return -GetPos() / pageSize; }
  float GetPosFromPage(int page) const;
  float PagesOnWindow() const { return _pagesOnWindow; }  // how many fit into it
  float GetPos() const;
  void SetPos(float pos);

  void StartTouch();
  void StopDrag();
  void SetSwipeLocked(bool locked);

  engine::Event<int> onScrollToPage;  // it was chosen or reached
  engine::Event<> onScrollFullStop;
  engine::Event<> onScrollTouch, onScrollUnTouch;

  void OnStart() override { Commit(); }
  void OnUpdate() override;
  DESCRIBE(Scroll, (Component), backgroundUIItem, movedObject, pageSize, pagesCount, pageOffset, vertical,
           dontAllowScrollMoreThanOnePage, center, size, useCameraBounds, inertionMultiply, ScrollToPage,
           EmulateDragScrollDelta)

 private:
  float Along(engine::Vector2 point) const { return vertical ? point.y : point.x; }
  float TouchPoint() const;
  float Limit(float pos) const;  // so that the window is full
  int LastPage() const;
  void UpdateSize();
  void Drag();
  void Glide();
  void Turn();
  void ChooseNeighbour();
  void Rest(int page);

  enum class State { Resting, Dragging, Gliding, Turning } _state = State::Resting;
  int _currentPage = 0;
  float _pagesOnWindow = 1, _minBorder = 0, _maxBorder = 0;
  float _wishedPos = 0;
  float _touch = 0;      // where the finger was in the last frame
  float _lastSpeed = 0;  // in a thirtieth of a second
  double _startDragTime = 0, _stopDragTime = 0;
  float _startDragPos = 0, _stopDragPos = 0;
  bool _swipeLocked = false;
  engine::Connections _connections;
};

}  // namespace ui
