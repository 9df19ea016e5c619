/*
 * Flattens shapes that repeat, mirror or name parts into a list where no shape names a part. The
 * public SpreadOut starts the inner one at depth 0, which calls itself for a part and sets the
 * finished pieces under each copy that shows it. An unknown part or too deep a nesting throws
 * std::invalid_argument.
 */
#include "ShapeParts.h"

#include <cmath>
#include <numbers>
#include <stdexcept>

namespace engine {

static constexpr int deepest = 8;  // of parts in parts

static Vector2 Turned(Vector2 way, float degrees) {
  const float angle = degrees * std::numbers::pi_v<float> / 180, sine = std::sin(angle),
              cosine = std::cos(angle);
  return {way.x * cosine - way.y * sine, way.y * cosine + way.x * sine};
}

static Shape Mirrored(Shape shape) {
  shape.center.x = -shape.center.x;
  shape.angle = -shape.angle;
  shape.flip = !shape.flip;
  return shape;
}

// A shape of a part as large, turned and clear as the one that shows the part.
static Shape Placed(Shape piece, const Shape& place) {
  if (place.flip) piece = Mirrored(piece);
  // Mirrored and scaled first, then turned, then moved: a piece at 0.5, 0 on a place at 1, 0 with
  // scale 2 and angle 90 goes to 1, 0, then 0, 1, and ends at 1, 1.
  piece.center = place.center + Turned(piece.center * place.scale, place.angle);
  piece.angle += place.angle;
  piece.alpha *= place.alpha;
  for (Vector2* lengths : {&piece.size, &piece.shadow, &piece.grainSize}) *lengths = *lengths * place.scale;
  for (float* length : {&piece.corner, &piece.line, &piece.arch, &piece.softness, &piece.hollow,
                        &piece.relief, &piece.outline, &piece.shadowSoftness})
    *length *= place.scale;
  return piece;
}

static std::vector<Shape> SpreadOut(const std::vector<Shape>& shapes, const ShapeParts& parts, int depth) {
  std::vector<Shape> all;
  for (const Shape& shape : shapes) {
    std::vector<Shape> pieces;
    if (!shape.part.empty()) {
      const auto part = parts.find(shape.part);
      if (part == parts.end()) throw std::invalid_argument("There is no part " + shape.part);
      // A part that shows itself would never end; lists at depths 0 to 7 may show parts, one at 8
      // may not.
      if (depth == deepest) throw std::invalid_argument("The part " + shape.part + " contains itself");
      pieces = SpreadOut(part->second, parts, depth + 1);
    }
    const auto add = [&](const Shape& copy) {
      if (copy.part.empty()) all.push_back(copy);
      for (const Shape& piece : pieces) all.push_back(Placed(piece, copy));
    };
    for (int i = 0; i < shape.count; ++i) {
      Shape copy = shape;
      // The step is added before the turn about 0, 0, so a center of 0, 1.5 with a turn of -90
      // puts the second copy at 1.5, 0.
      copy.center = Turned(shape.center + shape.step * float(i), shape.turn * float(i));
      if (!shape.isUpright) copy.angle += shape.turn * float(i);
      add(copy);
      if (shape.isMirrored) add(Mirrored(copy));
    }
  }
  return all;
}

std::vector<Shape> SpreadOut(const std::vector<Shape>& shapes, const ShapeParts& parts) {
  return SpreadOut(shapes, parts, 0);
}

}  // namespace engine
