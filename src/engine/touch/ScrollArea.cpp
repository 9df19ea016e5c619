/*
 * Keeps the scroll position as a fraction and moves the content to match. Finger, wheel, ScrollTo
 * and changed lengths all end in SetValue, which alone places the content and fires Scrolled.
 * OnUpdate drives a press from Pressed through Dragging, and then Coasting, while a glide runs as
 * its own task; BeginDrag and ScrollTo stop both first. A distance is _value times _range, the
 * range of the last placing, not the current one.
 */
#include "ScrollArea.h"

#include <algorithm>
#include <cmath>

#include "Touches.h"
#include "engine/FrameRate.h"
#include "engine/World.h"

namespace engine {

REGISTER(ScrollArea)

static constexpr float swipeThreshold = 0.16f;  // a finger that stays within it taps
static constexpr float wheelWay = 1;            // a notch
static constexpr float friction = 4;            // a second; coasting ends when it is this slow:
static constexpr float restingSpeed = 0.05f;

void ScrollArea::OnCreate() {
  SetValue(_value);
  const auto item = Owner().Get<TouchItem>();
  if (!item) return;
  _connections += item->Pressed.Connect([this] { BeginDrag(); });
  _connections += item->Released.Connect([this] { EndDrag(); });
  _connections += item->PointerIn.Connect([this] { _isPointerOver = true; });
  _connections += item->PointerOut.Connect([this] { _isPointerOver = false; });
  _connections += Touches::Wheeled().Connect([this](float notches) {
    if (_isPointerOver && IsActiveAndEnabled()) Move(-notches * wheelWay);
  });
}

void ScrollArea::OnUpdate() {
  if (_state == State::Pressed || _state == State::Dragging)
    Drag();
  else if (_state == State::Coasting)
    Coast();
}

// Rows that come or go leave the others where they are. Who turns the screen goes on looking at the same ones.
void ScrollArea::OnLateUpdate() {
  if (Range() == _range) return;
  // A new visible length keeps the fraction, a new content length the distance: Move(0) turns 0.5
  // of 10 into 0.25 of 20, still 5 from the start.
  if (visibleLength != _shownLength || Range() == 0)
    SetValue(_value);
  else
    Move(0);
}

void ScrollArea::SetValue(float value) {
  const float before = std::exchange(_value, std::clamp(value, 0.f, 1.f));
  _range = Range();
  _shownLength = visibleLength;
  if (content) {
    Vector3 place = content->transform.Position();
    const float offset = _value * _range;
    (axis == Axis::X ? place.x : place.y) = axis == Axis::X ? -offset : offset;
    content->transform.SetPosition(place);
  }
  // The content is placed before this, as a new range moves it even at the same value. The return
  // also ends the round when a ScrollBar hands the value back.
  if (_value == before) return;
  FrameRate::KeepFull();
  Scrolled.Fire(_value);
}

void ScrollArea::ScrollTo(float value, double seconds) {
  Stop();
  if (seconds > 0 && IsActiveAndEnabled())
    _glide = Run(Glide(std::clamp(value, 0.f, 1.f), seconds));
  else
    SetValue(value);
}

void ScrollArea::ScrollTo(const SceneObject& target, double seconds) {
  if (!content || Range() == 0) return;
  const Vector3 place = content->transform.ToLocal(target.transform.WorldPosition());
  ScrollTo((axis == Axis::X ? place.x : -place.y) / Range(), seconds);
}

Task<> ScrollArea::Glide(float to, double seconds) {
  const float from = _value * _range, end = to * Range();
  for (double time = 0; time < seconds;) {
    co_await NextFrame();
    time += GetWorld().Now().delta;
    const float part = float(std::min(time / seconds, 1.0));
    // Starts and ends gently: a quarter of the time covers about 0.16 of the way, half of it 0.5.
    const float place = std::lerp(from, end, part * part * (3 - 2 * part));
    SetValue(Range() > 0 ? place / Range() : to);
  }
}

void ScrollArea::BeginDrag() {
  Stop();
  _state = State::Pressed;
  _finger = Finger();
}

void ScrollArea::Drag() {
  const float finger = Finger(), way = finger - _finger;
  if (_state == State::Pressed) {
    // _finger stays as it was, so that slow steps add up until they pass the threshold.
    if (std::abs(way) <= swipeThreshold) return;
    _state = State::Dragging;
    // What was pressed in the content must not click when the drag ends.
    Touches::CancelBelow(Owner());
  }
  _finger = finger;
  // Half old speed, half new: a finger that rests before it lifts lowers the speed frame by frame,
  // so the content hardly runs on.
  if (const double seconds = GetWorld().Now().delta; seconds > 0)
    _speed = std::lerp(_speed, -way / float(seconds), 0.5f);
  Move(-way);
}

void ScrollArea::EndDrag() {
  _state = _state == State::Dragging ? State::Coasting : State::Resting;
  Released.Fire();
}

void ScrollArea::Coast() {
  const float seconds = float(GetWorld().Now().delta);
  Move(_speed * seconds);
  // The exponential slows two short frames as much as one long one, whatever the frame rate.
  _speed *= std::exp(-friction * seconds);
  if (std::abs(_speed) < restingSpeed) _state = State::Resting;
}

void ScrollArea::Stop() {
  _glide.Stop();
  _state = State::Resting;
  _speed = 0;
}

void ScrollArea::Move(float way) {
  if (Range() > 0) SetValue(_value * (_range / Range()) + way / Range());
}

float ScrollArea::Range() const { return std::max(0.f, contentLength - visibleLength); }

float ScrollArea::Finger() const {
  const auto item = Owner().Get<TouchItem>();
  if (!item || !content) return 0;
  // Measured in the parent, which stays still: within the content the finger's place would shift
  // with every scroll.
  const Vector2 point = item->PointIn(*content->Parent());
  return axis == Axis::X ? point.x : -point.y;
}

}  // namespace engine
