/*
 * Draws a plain quad when there are no holes, else a white texture whose alpha is lowered where
 * the holes are. Shade builds that texture anew only when holes or size differ from those it was
 * made for. The colour is applied while drawing, so it can change without new shading.
 */
#include "DarkCover.h"

#include <algorithm>
#include <cmath>

#include "Canvas.h"
#include "engine/World.h"

namespace engine {

REGISTER(DarkCover)

static constexpr float texelsPerUnit = 24;

void DarkCover::Draw(Canvas& canvas) {
  if (holes.empty()) return canvas.Add(nullptr, LocalBounds(), {}, color);
  if (!_shade || _shadedHoles != holes || _shadedSize != size) Shade();
  canvas.Add(_shade.get(), LocalBounds(), {{0, 0}, {1, 1}}, color);
}

void DarkCover::Shade() {
  const int width = std::max(1, int(size.x * texelsPerUnit)),
            height = std::max(1, int(size.y * texelsPerUnit));
  if (!_shade || _shade->Width() != width || _shade->Height() != height)
    _shade = std::make_shared<Texture>(width, height);
  _pixels.assign(size_t(width) * size_t(height), 0xFFFFFFFF);
  for (const Hole& hole : holes) Cut(hole, width, height);
  _shade->Put(0, 0, width, height, _pixels.data());
  _shadedHoles = holes;
  _shadedSize = size;
}

float DarkCover::Hole::DistanceFromBox(Vector2 point) const {
  const Vector2 way = point - center;
  const auto beyond = [](float away, float side) { return std::max(std::abs(away) - side / 2, 0.f); };
  return Vector2{beyond(way.x, box.x), beyond(way.y, box.y)}.Length();
}

// Where holes meet, each takes its part of what the others left.
void DarkCover::Cut(const Hole& hole, int width, int height) {
  // Rows of the texture run downwards, hence the negated y. With a size of 40 by 20, a hole at the
  // origin is centred on texel (480, 240).
  const Vector2 center = (Vector2{hole.center.x, -hole.center.y} + size / 2) * texelsPerUnit;
  // At least one texel wide, so that a soft edge of 0 doesn't divide by zero below.
  const float edge = std::max(hole.softEdge, 1 / texelsPerUnit);
  const Vector2 reach = (hole.box / 2 + Vector2{1, 1} * (hole.radius + edge)) * texelsPerUnit;
  const auto first = [](float texel) { return std::max(0, int(texel)); };
  const auto end = [](float texel, int limit) { return std::min(limit, int(texel) + 1); };
  for (int y = first(center.y - reach.y); y < end(center.y + reach.y, height); ++y)
    for (int x = first(center.x - reach.x); x < end(center.x + reach.x, width); ++x) {
      const Vector2 way = (Vector2{float(x) + 0.5f, float(y) + 0.5f} - center) / texelsPerUnit;
      const float away = hole.DistanceFromBox(hole.center + way) - hole.radius;
      // Halfway through the soft edge, part and dark are both 0.5, and an alpha of 255 becomes
      // 127. A second such hole there leaves 63.
      const float part = std::clamp(away / edge, 0.f, 1.f), dark = part * part * (3 - 2 * part);
      uint32_t& pixel = _pixels[size_t(y) * size_t(width) + size_t(x)];
      pixel = (pixel & 0xFFFFFF) | uint32_t(float(pixel >> 24) * dark) << 24;
    }
}

}  // namespace engine
