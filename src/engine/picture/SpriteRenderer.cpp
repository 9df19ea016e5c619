/*
 * Turns a sprite, or a plain rectangle, into quads on a canvas. The public Draw picks the textures
 * and paints, and the private one picks a way to draw by filling and mode. Plain, sliced and tiled
 * pictures all go through DrawPart, which flips each piece within Whole and cuts it to
 * LocalBounds; round fillings make their own triangles. Places count upwards but texels downwards,
 * so the two meet with y reversed.
 */
#include "SpriteRenderer.h"

#include <algorithm>
#include <array>
#include <cmath>
#include <numbers>
#include <tuple>
#include <utility>

#include "Canvas.h"
#include "engine/World.h"

namespace engine {

REGISTER(SpriteRenderer)

using Filling = SpriteRenderer::Filling;

static bool IsRound(Filling filling) {
  return filling == Filling::Clockwise || filling == Filling::CounterClockwise;
}

bool SpriteRenderer::ShowNamed(const std::string& name) {
  const auto found = GetWorld().assets.Find<Sprite>(name);
  if (found) sprite = found;
  return bool(found);
}

Rect SpriteRenderer::Whole() const {
  const Vector2 extent = size == Vector2() && sprite ? sprite->Size() : size;
  // The pivot is moved to 0, 0: a size of 2, 1 with a pivot of 0.5, 0 spans -1, 0 to 1, 1.
  const Vector2 lower = extent * pivot.value_or(sprite ? sprite->pivot : Vector2{0.5f, 0.5f}) * -1;
  return {lower, lower + extent};
}

Rect SpriteRenderer::LocalBounds() const {
  Rect filled = Whole();
  const Vector2 way = filled.Size() * std::clamp(fill, 0.f, 1.f);
  switch (filling) {
    case Filling::FromLeft:
      filled.max.x = filled.min.x + way.x;
      break;
    case Filling::FromRight:
      filled.min.x = filled.max.x - way.x;
      break;
    case Filling::FromBottom:
      filled.max.y = filled.min.y + way.y;
      break;
    case Filling::FromTop:
      filled.min.y = filled.max.y - way.y;
      break;
    // Round fillings keep the whole rectangle as their bounds, however little is filled.
    default:
      break;
  }
  return filled;
}

void SpriteRenderer::Draw(Canvas& canvas) {
  if (fill <= 0 || color.a <= 0) return;
  const Texture* const texture = sprite ? sprite->texture.get() : nullptr;
  // A grey of 0.3 draws the coloured picture and then its grey copy over it with 0.3 of the alpha;
  // from 1 on, only the grey copy is drawn.
  if (!texture || grey < 1) Draw(canvas, {texture, color});
  if (texture && grey > 0) Draw(canvas, {&texture->Grey(), color.WithAlpha(color.a * std::min(grey, 1.f))});
}

void SpriteRenderer::Draw(Canvas& canvas, const Look& look) const {
  // Comes before the modes, so a partly filled round picture is neither sliced nor tiled; once
  // full, it is drawn by its mode again.
  if (fill < 1 && IsRound(filling))
    DrawRound(canvas, look);
  else if (!sprite)
    canvas.Add(nullptr, LocalBounds(), {}, look.paint);
  else if (mode == Mode::Sliced)
    DrawSliced(canvas, look);
  else if (mode == Mode::Tiled)
    DrawTiled(canvas, look);
  else
    DrawPart(canvas, look, {{}, sprite->area.Size()}, Whole());
}

// The texels at two corners of what is seen of a place.
static Rect Cut(const Rect& texels, const Rect& place, const Rect& seen) {
  // Works for flipped texels too, as it only goes the same share of the way from min to max: seen
  // from the middle of a place, texels from 1 to 0 start at 0.5.
  const auto at = [&](float x, float y) {
    const Vector2 way = (Vector2{x, y} - Vector2{place.min.x, place.max.y}) * Vector2{1, -1};
    return texels.min + (texels.max - texels.min) * way / place.Size();
  };
  return {at(seen.min.x, seen.max.y), at(seen.max.x, seen.min.y)};
}

void SpriteRenderer::DrawPart(Canvas& canvas, const Look& look, const Rect& part, Rect place) const {
  const Vector2 texel = sprite->texture->TexelSize();
  Rect texels{(sprite->area.min + part.min) * texel, (sprite->area.min + part.max) * texel};
  if (flipX || flipY) {
    const Rect whole = Whole();
    // Mirrors a span about the middle of the whole: from -1 to 1 the sum is 0, so -1 to -0.5
    // becomes 0.5 to 1. Slices and tiles thus change sides, while the filling, cut afterwards,
    // keeps its direction.
    const auto flip = [](float& min, float& max, float sum) {
      std::tie(min, max) = std::pair(sum - max, sum - min);
    };
    if (flipX)
      flip(place.min.x, place.max.x, whole.min.x + whole.max.x), std::swap(texels.min.x, texels.max.x);
    if (flipY)
      flip(place.min.y, place.max.y, whole.min.y + whole.max.y), std::swap(texels.min.y, texels.max.y);
  }
  // Only a full plain picture can skip the cut; tiles may reach over the edge even when the fill
  // is 1.
  if (fill >= 1 && mode == Mode::Plain) return canvas.Add(look.texture, place, texels, look.paint);
  const Rect seen = place.Overlap(LocalBounds());
  if (seen.min.x >= seen.max.x || seen.min.y >= seen.max.y) return;
  canvas.Add(look.texture, seen, Cut(texels, place, seen), look.paint);
}

void SpriteRenderer::DrawSliced(Canvas& canvas, const Look& look) const {
  const Rect whole = Whole();
  const Vector2 pixels = sprite->area.Size();
  const auto& [left, bottom, right, top] = sprite->borders;
  // Borders that don't fit share what there is.
  const float across = std::min(1 / sprite->pixelsPerUnit, whole.Size().x / std::max(left + right, 1e-3f));
  const float up = std::min(1 / sprite->pixelsPerUnit, whole.Size().y / std::max(top + bottom, 1e-3f));
  const std::array columns{0.f, left, pixels.x - right, pixels.x},
      rows{0.f, top, pixels.y - bottom, pixels.y};
  const std::array x{whole.min.x, whole.min.x + left * across, whole.max.x - right * across, whole.max.x};
  const std::array y{whole.max.y, whole.max.y - top * up, whole.min.y + bottom * up, whole.min.y};
  for (size_t row = 0; row < 3; ++row)
    for (size_t column = 0; column < 3; ++column)
      if (x[column] < x[column + 1] && y[row] > y[row + 1])
        DrawPart(canvas, look, {{columns[column], rows[row]}, {columns[column + 1], rows[row + 1]}},
                 {{x[column], y[row + 1]}, {x[column + 1], y[row]}});
}

void SpriteRenderer::DrawTiled(Canvas& canvas, const Look& look) const {
  const Rect whole = Whole();
  const Vector2 tile = sprite->Size();
  // A tile without a size would never move the loops on.
  if (tile.x <= 0 || tile.y <= 0) return;
  for (float y = whole.max.y; y > whole.min.y; y -= tile.y)
    for (float x = whole.min.x; x < whole.max.x; x += tile.x)
      DrawPart(canvas, look, {{}, sprite->area.Size()}, {{x, y - tile.y}, {x + tile.x, y}});
}

// Triangles from the centre, one up to each corner that the hand has passed.
void SpriteRenderer::DrawRound(Canvas& canvas, const Look& look) const {
  const Rect whole = Whole();
  const Vector2 texel = sprite ? sprite->texture->TexelSize() : Vector2();
  const float side = filling == Filling::Clockwise ? 1 : -1;
  // Finds the point on the rectangle's edge after a part of a full turn from the top. Dividing by
  // the longer side of the way stretches the circle to a square: at 0.125 both sides become 0.5,
  // the upper right corner when clockwise. A reach of 0 gives the centre.
  const auto corner = [&](float turn, float reach) {
    const float angle = turn * 2 * std::numbers::pi_v<float>, x = std::sin(angle) * side, y = std::cos(angle);
    const Vector2 way = Vector2{x, y} * (reach / std::max(std::abs(x), std::abs(y)) / 2);
    const Vector2 part{flipX ? 0.5f - way.x : 0.5f + way.x, flipY ? 0.5f + way.y : 0.5f - way.y};
    return Canvas::Corner{whole.Center() + way * whole.Size(), look.paint,
                          sprite ? (sprite->area.min + sprite->area.Size() * part) * texel : Vector2()};
  };
  const Canvas::Corner center = corner(0, 0);
  float from = 0;
  // The corners lie at odd eighths of a turn, and a triangle must not cut across one. A fill of
  // 0.25 gives two triangles, 0 to 0.125 and 0.125 to 0.25; later stops add none.
  for (const float stop : {0.125f, 0.375f, 0.625f, 0.875f, 1.f}) {
    const float to = std::min(fill, stop);
    // The last corner is given twice to make a triangle out of four corners.
    if (from < to) canvas.Add(look.texture, {center, corner(from, 1), corner(to, 1), corner(to, 1)});
    from = to;
  }
}

}  // namespace engine
