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

// Where holes meet, each takes its part of what the others left.
void DarkCover::Cut(const Hole& hole, int width, int height) {
  const Vector2 center = (Vector2{hole.center.x, -hole.center.y} + size / 2) * texelsPerUnit;
  const float radius = hole.radius * texelsPerUnit, edge = std::max(hole.softEdge * texelsPerUnit, 1.f);
  const float reach = radius + edge;
  const auto first = [&](float middle) { return std::max(0, int(middle - reach)); };
  const auto end = [&](float middle, int limit) { return std::min(limit, int(middle + reach) + 1); };
  for (int y = first(center.y); y < end(center.y, height); ++y)
    for (int x = first(center.x); x < end(center.x, width); ++x) {
      const float away = (Vector2{float(x) + 0.5f, float(y) + 0.5f} - center).Length();
      const float part = std::clamp((away - radius) / edge, 0.f, 1.f), dark = part * part * (3 - 2 * part);
      uint32_t& pixel = _pixels[size_t(y) * size_t(width) + size_t(x)];
      pixel = (pixel & 0xFFFFFF) | uint32_t(float(pixel >> 24) * dark) << 24;
    }
}

}  // namespace engine
