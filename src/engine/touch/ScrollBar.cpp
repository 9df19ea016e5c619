/*
 * Keeps a thumb's place, a value and an optional ScrollArea in step. A dragged thumb, a step or
 * the area's Scrolled leads to SetValue, which moves the thumb and passes a changed value on. The
 * area then reports it back, and the unchanged value ends the round.
 */
#include "ScrollBar.h"

#include <algorithm>
#include <utility>

namespace engine {

REGISTER(ScrollBar)

void ScrollBar::OnCreate() {
  if (thumb) {
    // Keeps the thumb from jumping to the finger: gripped at 0.35 with the value 0.3, it stands at
    // 0.6 when the finger reaches 0.65.
    _connections += thumb->Pressed.Connect([this] { _grip = Finger() - _value; });
    _connections += thumb->Released.Connect([this] { ThumbReleased.Fire(); });
  }
  if (area) _connections += area->Scrolled.Connect([this](float value) { SetValue(value); });
  SetValue(area ? area->Value() : _value);
}

void ScrollBar::OnUpdate() {
  if (thumb && thumb->IsPressed()) SetValue(Finger() - _grip);
}

void ScrollBar::SetValue(float value) {
  const float before = std::exchange(_value, std::clamp(value, 0.f, 1.f));
  if (thumb) {
    auto& place = thumb->Owner().transform;
    const float way = _value * length;
    place.SetPosition(axis == ScrollArea::Axis::X ? Vector2{way, place.Position().y}
                                                  : Vector2{place.Position().x, -way});
  }
  if (_value == before) return;
  if (area) area->SetValue(_value);
  Moved.Fire(_value);
}

float ScrollBar::Finger() const {
  if (length == 0) return 0;
  const Vector2 point = thumb->PointIn(*thumb->Owner().Parent());
  return (axis == ScrollArea::Axis::X ? point.x : -point.y) / length;
}

}  // namespace engine
