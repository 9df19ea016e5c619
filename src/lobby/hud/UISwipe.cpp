/*
 * Turns a press and release into a named call on a target object. The press stores the start
 * point; the release checks time and length, picks the direction and calls its selector.
 * UISwipeSpin offers such an operation, which starts a single spin on the display above it.
 */
#include "UISwipe.h"

#include <cmath>

#include "engine/World.h"
#include "engine/picture/Camera.h"
#include "engine/touch/Collider.h"
#include "slot_machine/display/SlotMachineUIAggregator.h"

namespace lobby {

REGISTER(UISwipe)
REGISTER(UISwipeSpin)

using engine::Vector2;

void UISwipe::OnStart() {
  if (!swipeTarget) swipeTarget = &Owner();
  _touch = Owner().Get<engine::TouchItem>();
  _connections += _touch->Pressed.Connect([this] { _start = _touch->ScreenPosition(); });
  _connections += _touch->Released.Connect([this] { OnRelease(); });
}

Vector2 UISwipe::FullSize() const {
  const auto area = Owner().Get<engine::Collider>();
  const auto camera = engine::Camera::Showing(GetWorld(), Owner().layer);
  // Without a collider or a camera the screen's size serves instead.
  if (!normalizeByColliderSize || !area || !camera) return GetWorld().screen;
  const engine::Rect bounds = area->Bounds();
  return camera->ToScreen(engine::Vector3(bounds.max)) - camera->ToScreen(engine::Vector3(bounds.min));
}

void UISwipe::OnRelease() const {
  if (!swipeTarget || GetWorld().Now().real - _touch->PressTime() >= maxTimeForSwipe) return;
  // At 0.2 and a full size of 1000 by 2000, a swipe needs more than 200 pixels across or 400
  // upright.
  const Vector2 way = _touch->ScreenPosition() - _start, least = FullSize() * minSwipeLengthNormilized;
  // Only the longer axis counts, and a tie is taken as sideways: (250, 100) is a swipe to the
  // right.
  const bool isUpright = std::abs(way.y) > std::abs(way.x);
  if (isUpright ? std::abs(way.y) <= least.y : std::abs(way.x) <= least.x) return;
  const std::string& selector = isUpright ? (way.y > 0 ? swipeUpSelector : swipeDownSelector)
                                          : (way.x > 0 ? swipeRightSelector : swipeLeftSelector);
  // An empty selector switches its direction off, while a name the target doesn't know throws.
  if (!selector.empty() && !swipeTarget->Call(selector))
    throw std::invalid_argument(swipeTarget->name + " has no operation " + selector);
}

void UISwipeSpin::OnSwipeSpin() {
  if (const auto display = Owner().FindAbove<slot_machine::SlotMachineUIAggregator>())
    display->TryStartSpin(false);
}

}  // namespace lobby
