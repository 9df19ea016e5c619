/*
 * Paints a list of shapes into the pixels of one picture, each shape over those before it. Texts
 * are drawn first, while the world is at hand; the returned function holds copies of what it needs
 * and does the rest. It makes a field of distances for each shape, then threads take strips of
 * rows and go through the shapes in order. At each pixel the distance to the edge decides on
 * shadow, outline and fill, and the cover that one shape leaves behind limits those that are
 * inside it.
 */
#include "Shape.h"

#include <algorithm>
#include <cmath>
#include <future>
#include <numbers>

#include "Paint.h"
#include "ShapeField.h"

namespace engine {

namespace {

// What covers a point more or less lies over what is there already.
void Cover(Color& under, const Color& over, float cover) {
  // The new colour's share of the mix is alpha / sum: 0.5 over 0.5 gives a sum of 0.75 and a share
  // of 2/3. Where both are transparent that would be 0 / 0, hence the return.
  const float alpha = over.a * cover, sum = alpha + under.a * (1 - alpha);
  if (alpha <= 0) return;
  const Color mixed = Mix(under, over, alpha / sum);
  under = mixed.WithAlpha(sum);
}

// From 1 inside to 0 outside, over the width of a pixel or of a soft edge.
float Within(float distance, float softness, float pixel) {
  // A hard edge is blurred evenly to both sides and is 0.5 at distance 0. A soft one is still 1
  // there and fades wholly outside, to 0.5 at half the softness.
  if (softness <= pixel) return std::clamp(0.5f - distance / pixel, 0.f, 1.f);
  const float part = std::clamp(1 - distance / softness, 0.f, 1.f);
  return part * part * (3 - 2 * part);
}

// From 0 to 1, the same for each whole place.
float RandomAt(int x, int y) {
  // Unsigned numbers wrap when they overflow, so negative places work like others.
  uint32_t value = uint32_t(x) * 374761393u + uint32_t(y) * 668265263u;
  value = (value ^ value >> 13) * 1274126177u;
  return float((value ^ value >> 16) & 0xFFFF) / 0xFFFF;
}

float SmoothNoise(Vector2 place) {
  const int x = int(std::floor(place.x)), y = int(std::floor(place.y));
  const auto ease = [](float part) { return part * part * (3 - 2 * part); };
  const float across = ease(place.x - float(x)), up = ease(place.y - float(y));
  return std::lerp(std::lerp(RandomAt(x, y), RandomAt(x + 1, y), across),
                   std::lerp(RandomAt(x, y + 1), RandomAt(x + 1, y + 1), across), up);
}

// Grains with finer ones between them.
float Noise(Vector2 place) { return SmoothNoise(place) * 0.65f + SmoothNoise(place * 2.1f) * 0.35f; }

class ShapePainter {
 public:
  // Sizes are rounded up, so 1.5 units at 33 pixels each become 50 pixels. The cover starts at 1,
  // so that a shape marked as inside is seen everywhere if no other came before it.
  ShapePainter(Vector2 size, float pixelsPerUnit)
      : _pixel(1 / pixelsPerUnit),
        _size(size),
        _width(int(std::ceil(size.x * pixelsPerUnit))),
        _height(int(std::ceil(size.y * pixelsPerUnit))),
        _colors(size_t(_width) * size_t(_height), Color{1, 1, 1, 0}),
        _cover(_colors.size(), 1) {}

  int Height() const { return _height; }

  // Writes only to the colours and covers of its own rows, so threads with different rows need no
  // lock.
  void DrawRows(int top, int bottom, const Shape& shape, const ShapeField& field) {
    const float angle = shape.angle * std::numbers::pi_v<float> / 180, sine = std::sin(angle),
                cosine = std::cos(angle);
    const float side = shape.flip && shape.form != Shape::Form::Text ? -1 : 1;
    // Turns the point instead of the shape: at an angle of 90 a point above the centre is looked
    // up on the shape's right, or on its left if it is flipped.
    const auto turnBack = [&](Vector2 way) {
      return Vector2{(way.x * cosine + way.y * sine) * side, way.y * cosine - way.x * sine};
    };
    const Vector2 shadow = turnBack(shape.shadow), light = turnBack({-0.3f, 0.95f});
    const float reach = ReachOf(shape);
    for (int y = top; y < bottom; ++y)
      for (int x = 0; x < _width; ++x) {
        const size_t i = size_t(y) * size_t(_width) + size_t(x);
        const Vector2 place{(float(x) + 0.5f) * _pixel - _size.x / 2,
                            _size.y / 2 - (float(y) + 0.5f) * _pixel},
            way = place - shape.center;
        // Beyond its reach a shape must still clear the cover, or later inside shapes would be
        // seen where an earlier shape was.
        if (std::max(std::abs(way.x), std::abs(way.y)) < reach)
          DrawPoint(shape, field, turnBack(way), shadow, light, i);
        else if (!shape.isInside)
          _cover[i] = 0;
      }
  }

  Texture::Pixels Finish() const {
    Texture::Pixels pixels;
    for (const Color& color : _colors) pixels.push_back(Paint(color).ToPixel());
    return pixels;
  }

 private:
  // Farther from its centre a shape changes nothing.
  float ReachOf(const Shape& shape) const {
    if (shape.form == Shape::Form::Text) return INFINITY;  // as wide as its letters
    const float edges =
        shape.shadow.Length() + shape.shadowSoftness + shape.softness + shape.outline + _pixel;
    // Beside the ends of a long ellipse its field knows only a part of the distance.
    const auto [shorter, longer] = std::minmax(shape.size.x, shape.size.y);
    const float stretch = shape.form == Shape::Form::Ellipse ? longer / shorter : 1;
    return shape.size.Length() / 2 + edges * stretch;
  }

  void DrawPoint(const Shape& shape, const ShapeField& field, Vector2 point, Vector2 shadow, Vector2 light,
                 size_t i) {
    Color& color = _colors[i];
    const float mask = (shape.isInside ? _cover[i] : 1) * shape.alpha;
    if (shape.shadowColor.a > 0)
      Cover(color, shape.shadowColor,
            mask * Within(field.distance(point - shadow), shape.shadowSoftness, _pixel));
    float distance = field.distance(point);
    // Moves the edge to both sides of a rim. With 0.2 hollow, -0.1 is the rim's middle and stays
    // -0.1, while -0.5 becomes 0.3, so outside. The shadow was cast before this, as if by the full
    // shape.
    if (shape.hollow > 0) distance = std::abs(distance + shape.hollow / 2) - shape.hollow / 2;
    if (shape.outline > 0)
      Cover(color, shape.outlineColor, mask * Within(distance - shape.outline, 0, _pixel));
    const float inside = Within(distance, shape.softness, _pixel);
    // Kept without alpha, so even an invisible shape can limit those inside it. It has to be
    // written before the return below.
    if (!shape.isInside) _cover[i] = inside;
    if (inside <= 0) return;
    Color own = field.paint ? field.paint(point) : ColorAt(shape, point);
    if (shape.grain > 0) own = Shade(own, (Noise(point / shape.grainSize) - 0.5f) * shape.grain);
    // The slope is steepest at the edge and ends where relief does: with 0.2 relief, a distance of
    // -0.05 gives 0.75.
    if (shape.relief > 0 && distance > -shape.relief)
      own = Light(own, field, point, light, 1 + distance / shape.relief);
    Cover(color, own, mask * inside);
  }

  static Color ColorAt(const Shape& shape, Vector2 point) {
    const Vector2 part = point / shape.size;
    const float way = shape.fading == Shape::Fading::Down     ? 0.5f - part.y
                      : shape.fading == Shape::Fading::Across ? 0.5f + part.x
                                                              : part.Length() * 2;
    if (shape.colors.empty()) return {};
    const float step = std::clamp(way, 0.f, 1.f) * float(shape.colors.size() - 1);
    const size_t from = size_t(step), to = std::min(from + 1, shape.colors.size() - 1);
    return Mix(shape.colors[from], shape.colors[to], step - float(from));
  }

  // The slope is brighter where it faces the light. A step over several pixels sees no unevenness of the
  // edge.
  Color Light(const Color& color, const ShapeField& field, Vector2 point, Vector2 light,
              float steepness) const {
    const float step = 3 * _pixel;
    // Distances grow outwards, so these differences point away from the shape. At a level upper
    // edge they come to 0.95 after the light's share, and 0.6 of that brightens by 0.57.
    const float across = field.distance(point + Vector2{step, 0}) - field.distance(point - Vector2{step, 0});
    const float up = field.distance(point + Vector2{0, step}) - field.distance(point - Vector2{0, step});
    return Shade(color,
                 (across * light.x + up * light.y) / (2 * step) * std::clamp(steepness, 0.f, 1.f) * 0.6f);
  }

  static Color Shade(const Color& color, float brighter) {
    return Mix(color, (brighter > 0 ? Color{1, 1, 1} : Color{0, 0, 0}).WithAlpha(color.a),
               std::min(std::abs(brighter), 1.f));
  }

  float _pixel;
  Vector2 _size;
  int _width, _height;
  std::vector<Color> _colors;
  std::vector<float> _cover;  // by the last shape that isn't inside another one
};

}  // namespace

std::function<Texture::Pixels()> DrawShapes(World& world, const std::vector<Shape>& shapes, Vector2 size,
                                            float pixelsPerUnit) {
  // One entry for each shape, empty for those without text, so that both lists share their
  // indices.
  std::vector<std::shared_ptr<const Texture>> texts;
  for (const Shape& shape : shapes)
    texts.push_back(shape.form == Shape::Form::Text ? DrawText(world, shape, pixelsPerUnit) : nullptr);
  return [shapes, texts = std::move(texts), size, pixelsPerUnit] {
    std::vector<ShapeField> fields;
    for (size_t i = 0; i < shapes.size(); ++i) fields.emplace_back(shapes[i], texts[i], pixelsPerUnit);
    ShapePainter painter(size, pixelsPerUnit);
    const auto drawRows = [&](int top, int bottom) {
      for (size_t i = 0; i < shapes.size(); ++i) painter.DrawRows(top, bottom, shapes[i], fields[i]);
    };
    // Players wait for a large picture, so many threads share it.
    constexpr int rows = 100;
    // Declared after the painter and the fields that the threads refer to. Futures of std::async
    // wait when destroyed, so even after an exception the threads end first.
    std::vector<std::future<void>> parts;
    for (int top = 0; top < painter.Height(); top += rows)
      parts.push_back(std::async(std::launch::async, drawRows, top, std::min(top + rows, painter.Height())));
    for (auto& part : parts) part.get();
    return painter.Finish();
  };
}

}  // namespace engine
