/*
 * Moves a list's content along one axis, with the finger at first and then by itself to a resting
 * place. A press leads to StartTouch and to Drag in each frame; the release leads to StopDrag,
 * which derives the wished position from the last speed and hands over to Glide. ScrollToPosition
 * joins at that same point. _isDragging and _isGliding choose what OnUpdate does, and _isScrolling
 * spans both. Init comes before any touch, since it makes the connections, and needs
 * backgroundUIItem and movedTransform to be set.
 */
#include "BaseScroll.h"

#include <cmath>

#include "engine/World.h"
#include "engine/touch/Touches.h"
#include "framework/values/Errors.h"

namespace ui {

REGISTER(BaseScroll)

using namespace engine;
using framework::InvalidOperationError;

static constexpr float swipeThreshold = 0.16f;  // a finger that stays within it taps
static constexpr float closeEnough = 0.001f;

void BaseScroll::Init() {
  if (!viewingCamera) {
    viewingCamera = Camera::Showing(GetWorld(), Owner().layer);
    if (!viewingCamera) throw InvalidOperationError("Unable to find UI camera!");
  }
  // Without this a second Init would have each press and release handled twice.
  _connections.Clear();
  _connections += backgroundUIItem->Pressed.Connect([this] { StartTouch(); });
  _connections += backgroundUIItem->Released.Connect([this] { StopDrag(); });
  SetWishedPos(GetPos());
}

// --- Position

float BaseScroll::GetPos() const { return Along(movedTransform->transform.Position()); }

void BaseScroll::SetPos(float pos) {
  _wishedPos = _realPos = pos;
  movedTransform->transform.SetPosition(CalculatePositionForValue(pos));
  OnSetPos();
}

Vector3 BaseScroll::CalculatePositionForValue(float value) const {
  Vector3 place = movedTransform->transform.Position();
  (vertical ? place.y : place.x) = value;
  return place;
}

void BaseScroll::TranslatePos(float delta) { MoveContent(vertical ? Vector2{0, delta} : Vector2{delta, 0}); }

void BaseScroll::MoveContent(Vector2 way) {
  const Matrix& list = Owner().transform.World();
  // The axes are brought to length 1, so the way counts in world units whatever the list's scale,
  // just as TouchPoint measures the finger.
  const Vector3 moved = list.x * (way.x / list.x.Length()) + list.y * (way.y / list.y.Length());
  auto& content = movedTransform->transform;
  content.SetWorldPosition(content.WorldPosition() + moved * (inverseScroll ? -1.f : 1.f));
}

float BaseScroll::RoundScrollValue(float value) const {
  // With tiles of 6, a position of 8 rests at 6 and one of 10 at 12. A snapSize of 0 lets the list
  // rest anywhere.
  return snapSize > 0 ? snapSize * std::nearbyint(value / snapSize) : value;
}

// --- Finger

// In the list's own space, for the content may be the camera, but in the size of the world.
float BaseScroll::TouchPoint() const {
  return Along(Vector3(backgroundUIItem->PointIn(Owner())) * Owner().transform.WorldScale());
}

void BaseScroll::StartTouch() {
  OnStartTouch();
  StartTouchInternal();
}

void BaseScroll::StartTouchInternal() {
  // This comes first, for it clears the flags set below; it also lets a finger catch a list that
  // is gliding.
  StopAllScrolling();
  _pressedAt = _touch = TouchPoint();
  _swipeCurrVelocity = 0;
  _isScrolling = _isDragging = true;
}

void BaseScroll::OnUpdate() {
  if (_isDragging)
    Drag();
  else if (_isGliding)
    Glide();
}

void BaseScroll::Drag() {
  const float touch = TouchPoint(), delta = touch - std::exchange(_touch, touch);
  const float frames = float(GetWorld().Now().delta) * 60;
  // A way of 0.2 in a thirtieth of a second is two such frames, so the speed is 0.1. A frame in
  // which no time passes gives 0 in place of a division by zero.
  _swipeCurrVelocity = frames > 0 ? delta / frames : 0;
  TranslatePos(delta);
  // Once a swipe, it stays one, even if the finger returns to where it came down.
  _isSwipe |= std::abs(touch - _pressedAt) > swipeThreshold;
  if (_isSwipe) Touches::CancelBelow(backgroundUIItem->Owner());
  Moved();
}

void BaseScroll::StopDrag() {
  _isSwipe = _isDragging = false;
  // After StopAllScrolling during a drag, the release must not set the list moving again.
  if (!_isScrolling) return;
  const float way = _swipeCurrVelocity * inertionMultiply;
  // A speed of 0.3 with inertionMultiply at 10 aims 3 further on, before SetWishedPos rounds that
  // to a tile.
  SetWishedPos(GetPos() + (inverseScroll ? -way : way));
  FinishMoving();
}

// --- Gliding

void BaseScroll::Moved() {
  OnMoveScroll();
  CallOnScroll();
}

void BaseScroll::ScrollToPosition(float position) {
  StopAllScrolling();
  SetWishedPos(position);
  FinishMoving();
}
void BaseScroll::ScrollPages(int pages) { ScrollToPosition(_wishedPos + snapSize * float(pages)); }

void BaseScroll::StopAllScrolling() {
  _isScrolling = _isDragging = _isGliding = false;
  OnScrollFullStop();
}

void BaseScroll::FinishMoving() {
  Touches::CancelBelow(backgroundUIItem->Owner());
  _isGliding = true;
  // With 0 here the first frame of a glide can't be taken for one that has passed its goal.
  _left = 0;
}

void BaseScroll::Glide() {
  _realPos = GetPos();
  const float left = _wishedPos - _realPos;
  // If 0.5 was left and now -0.1 is, the product is negative: the frame went too far, and the
  // glide ends there in place of swinging back.
  const bool isPast = std::exchange(_left, left) * left < 0;
  if (!isPast && std::abs(left) >= closeEnough) {
    // 35 percent of the way that is left in each thirtieth of a second.
    const float way = left * 0.35f * 30 * float(GetWorld().Now().delta);
    // At 60 frames a second this is 17.5 percent of what is left. MoveContent turns the sign for
    // inverseScroll, so it is turned here beforehand.
    TranslatePos(inverseScroll ? -way : way);
    return Moved();
  }
  // Cleared before the calls below, so that finding it set afterwards means a new glide.
  _isGliding = false;
  SetPos(_wishedPos);
  Moved();
  if (_isGliding) return;  // a subscriber has sent it on
  _isScrolling = _isSwipe = false;
  OnScrollFullStop();
  onScrollFullStop.Fire();
}

}  // namespace ui
