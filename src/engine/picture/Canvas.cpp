/*
 * Turns rectangles and quads from an object's space into pixels and stores them in drawing order.
 * Enter and Clip set the state that later calls to Add use, and Next sorts each quad into a batch.
 */
#include "Canvas.h"

namespace engine {

Rect Canvas::Space::Around(const Rect& area) const {
  return Matrix{Vector3(x), Vector3(y), {}, Vector3(origin)}.Around(area);
}

void Canvas::Add(const Texture* texture, const Quad& quad) {
  Quad& added = Next(texture) = quad;
  for (Corner& corner : added) corner.point = _space.Apply(corner.point);
}

// One corner and two edges are transformed, and the rest follows by addition. The edge down goes
// from max.y to min.y, while texels grow the other way.
void Canvas::Add(const Texture* texture, const Rect& place, const Rect& texels, Paint upper, Paint lower) {
  const Vector2 across = _space.x * (place.max.x - place.min.x),
                down = _space.y * (place.min.y - place.max.y);
  const Vector2 upperLeft = _space.Apply({place.min.x, place.max.y});
  Next(texture) = {{{upperLeft, upper, texels.min},
                    {upperLeft + across, upper, {texels.max.x, texels.min.y}},
                    {upperLeft + across + down, lower, texels.max},
                    {upperLeft + down, lower, {texels.min.x, texels.max.y}}}};
}

void Canvas::Clear() {
  _batches.clear();
  _quads.clear();
}

void Canvas::GoToWholePixels() {
  for (Quad& quad : _quads)
    for (Corner& corner : quad) corner.point = {std::round(corner.point.x), std::round(corner.point.y)};
}

Canvas::Quad& Canvas::Next(const Texture* texture) {
  // Only the last batch can grow, which keeps the order: textures A, B, A make three batches.
  if (_batches.empty() || _batches.back().texture != texture || _batches.back().clip != _clip)
    _batches.push_back({texture, _clip, _quads.size(), 0});
  ++_batches.back().count;
  return _quads.emplace_back();
}

}  // namespace engine
