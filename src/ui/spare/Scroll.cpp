/*
 * Scrolls an object page by page, by finger or by call, along one axis. Commit has to come first,
 * as it measures the window and the borders that the limits rest on. A touch leads to Dragging,
 * and its end to Turning, a timed move to a page, or to Gliding, which slows down toward a wished
 * position. OnUpdate moves the object according to the state, and Rest ends the movement and tells
 * the subscribers. Higher pages lie at lower positions.
 */
#include "Scroll.h"

#include <algorithm>
#include <cmath>
#include <utility>

#include "engine/World.h"
#include "engine/motion/Ease.h"

namespace ui {

using namespace engine;

REGISTER(Scroll)

static constexpr double stopTime = 0.5;  // in which a page turns

void Scroll::Commit() {
  UpdateSize();
  // Divided by the world scale, because pages and borders are measured in the object's own units.
  // A length of 6 with pages of 2 holds 3 pages.
  const float length = Along(size) / Along(Owner().transform.WorldScale().Flat());
  _pagesOnWindow = length / pageSize;
  _minBorder = Along(center) - length / 2;
  _maxBorder = _minBorder + length;
  SetSwipeLocked(_swipeLocked);
  SetToPage(0);
}

void Scroll::UpdateSize() {
  const auto camera = useCameraBounds ? Camera::Showing(GetWorld(), Owner().layer) : nullptr;
  // The center and size that were set before then stay in use.
  if (!camera) return;
  const Rect view = camera->View();
  center = Owner().transform.ToLocal(Vector3(view.Center())).Flat();
  size = view.Size();
}

void Scroll::SetSwipeLocked(bool locked) {
  _swipeLocked = locked;
  // Cleared first, so that a repeated call doesn't handle each touch twice.
  _connections.Clear();
  if (locked || !backgroundUIItem) return;
  _connections += backgroundUIItem->Pressed.Connect([this] { StartTouch(); });
  _connections += backgroundUIItem->Released.Connect([this] { StopDrag(); });
}

// --- Pages

int Scroll::LastPage() const { return std::max(0, pagesCount - int(_pagesOnWindow)); }

int Scroll::GetCurrentPage() const {
  // All pages fit in the window, so there is nothing to turn.
  if (_pagesOnWindow >= float(pagesCount)) return 0;
  return std::clamp(int(std::nearbyint(CurrentPageF())), 0, pagesCount - 1);
}

float Scroll::Limit(float pos) const {
  // With borders at -3 and 3, an offset of 3 and five pages of 2, positions go from 3 + 3 - 10 =
  // -4 up to 0. If the pages don't fill the window, the first bound is the higher one and wins.
  return std::max(_maxBorder + pageOffset - pageSize * float(pagesCount),
                  std::min(pos, _minBorder + pageOffset));
}
float Scroll::GetPosFromPage(int page) const { return Limit(float(-page) * pageSize); }

float Scroll::GetPos() const { return Along(movedObject->transform.Position().Flat()); }
void Scroll::SetPos(float pos) {
  Vector3 place = movedObject->transform.Position();
  (vertical ? place.y : place.x) = pos;
  movedObject->transform.SetPosition(place);
}

void Scroll::SetToPage(float page) {
  StopAllScrolling();
  // With pages of 2, page 2 stands at -4.
  SetPos(-std::clamp(page, 0.f, float(LastPage())) * pageSize);
  _currentPage = GetCurrentPage();
}

void Scroll::ScrollToPage(int page) {
  _currentPage = page;
  _stopDragTime = GetWorld().Now().game;
  _stopDragPos = GetPos();
  _state = State::Turning;
}

void Scroll::EmulateDragScroll(int targetPage) {
  targetPage = std::clamp(targetPage, 0, LastPage());
  // A turn under way just gets a new target. From any other state a touch is begun first, so
  // subscribers hear of it as with a finger.
  if (_state != State::Turning) {
    _currentPage = GetCurrentPage();
    if (targetPage == _currentPage) return;
    StartTouch();
  }
  ScrollToPage(targetPage);
}

// --- Finger

float Scroll::TouchPoint() const { return Along(backgroundUIItem->PointIn(*movedObject->Parent())); }

void Scroll::StartTouch() {
  _startDragPos = GetPos();
  _startDragTime = GetWorld().Now().game;
  _currentPage = GetCurrentPage();
  _touch = TouchPoint();
  _lastSpeed = 0;
  _state = State::Dragging;
  onScrollTouch.Fire();
}

void Scroll::Drag() {
  // The point is taken in the parent of the moved object, so moving the object doesn't change it.
  const float touch = TouchPoint(), way = touch - std::exchange(_touch, touch);
  SetPos(GetPos() + way);
  // Speed is the way in a thirtieth of a second, averaged with the last value: from rest, 0.1 in a
  // sixtieth gives 0.2, halved to 0.1. A frame without time would divide by zero.
  if (const double seconds = GetWorld().Now().delta; seconds > 0)
    _lastSpeed = std::lerp(_lastSpeed, way / float(seconds * 30), 0.5f);
}

void Scroll::StopDrag() {
  if (_state != State::Dragging) return;
  // Set before the events, so that a change of state by a subscriber can be noticed below.
  _state = State::Resting;
  onScrollUnTouch.Fire();
  _stopDragTime = GetWorld().Now().game;
  _stopDragPos = GetPos();
  if (dontAllowScrollMoreThanOnePage) ChooseNeighbour();
  // At a speed of -0.4 and a factor of 5 it glides on by -1, unless a limit comes first.
  _wishedPos = Limit(_stopDragPos + _lastSpeed / 2 * inertionMultiply);
  onScrollToPage.Fire(_currentPage);
  if (_state != State::Resting) return;  // a subscriber has sent it elsewhere
  _state = dontAllowScrollMoreThanOnePage ? State::Turning : State::Gliding;
}

void Scroll::ChooseNeighbour() {
  constexpr float restingSpeed = 0.02f;
  const float way = _stopDragPos - _startDragPos;
  const bool isFlick = std::abs(_lastSpeed) > restingSpeed;
  // Moves by one page at most, counted from where the drag began. In a flick the last speed
  // decides the direction, even against the way gone. A way of 0.05 or less on the same page stays
  // there.
  if (GetCurrentPage() != _currentPage || std::abs(way) > 0.05f)
    _currentPage = std::clamp(_currentPage + ((isFlick ? _lastSpeed : way) < 0 ? 1 : -1), 0, LastPage());
  // Dating a quick flick back by 0.25 seconds leaves only half of the time for its turn.
  if (isFlick && _stopDragTime - _startDragTime < stopTime) _stopDragTime -= stopTime / 2;
}

// --- Coming to rest

void Scroll::OnUpdate() {
  // The state is tested anew each time, so a turn that a subscriber begins at the end of a glide
  // already moves in this frame.
  if (_state == State::Dragging) Drag();
  if (_state == State::Gliding) Glide();
  if (_state == State::Turning) Turn();
}

void Scroll::Glide() {
  const float left = _wishedPos - GetPos();
  if (std::abs(left) < 0.001f) {
    SetPos(_wishedPos);
    return Rest(GetCurrentPage());
  }
  // Covers 35% of what is left in a thirtieth of a second. The upper bound of 1 keeps a long frame
  // from overshooting: 0.2 seconds would give 2.1.
  SetPos(GetPos() + left * std::min(1.f, 0.35f * 30 * float(GetWorld().Now().delta)));
}

void Scroll::Turn() {
  const double part = (GetWorld().Now().game - _stopDragTime) / stopTime;
  // Computed from the time since the start and not step by step, so the frame rate doesn't change
  // how long a turn takes.
  SetPos(std::lerp(_stopDragPos, GetPosFromPage(_currentPage), Apply(Ease::OutSine, float(part))));
  if (part >= 1) Rest(_currentPage);
}

void Scroll::Rest(int page) {
  // Comes before the events, or it would end a movement that a subscriber has just begun.
  StopAllScrolling();
  onScrollToPage.Fire(page);
  onScrollFullStop.Fire();
}

}  // namespace ui
