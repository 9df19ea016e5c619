/*
 * Draws shapes over each other into a picture that is divided into square parts. The constructor
 * takes the letters from the world's fonts, Prepare turns each shape into a field of distances,
 * and only then can DrawPart be called. Each call has a Part of its own with colours and covers,
 * lays the shapes over it in order and writes the result to its place in the whole picture. Within
 * a part, a shape's distances are asked for just the pixels that it may change.
 */
#include "ShapeDrawing.h"

#include <algorithm>
#include <cmath>
#include <numbers>

#include "Paint.h"

namespace engine {

namespace {

// As quick as millions of points need it, so without the exact ends of std::lerp.
float Blend(float from, float to, float part) { return from + (to - from) * part; }

Color Blend(const Color& from, const Color& to, float part) {
  return {Blend(from.r, to.r, part), Blend(from.g, to.g, part), Blend(from.b, to.b, part),
          Blend(from.a, to.a, part)};
}

// What covers a point more or less lies over what is there already.
void Cover(Color& under, const Color& over, float cover) {
  const float alpha = over.a * cover, sum = alpha + under.a * (1 - alpha);
  // Past this test sum is above 0 too, so the division holds even over a fully transparent point.
  if (alpha > 0) under = Blend(under, over, alpha / sum).WithAlpha(sum);
}

// From 1 inside to 0 outside, over the width of a pixel or of a soft edge.
float Within(float distance, float softness, float pixel) {
  if (softness <= pixel) return std::clamp(0.5f - distance / pixel, 0.f, 1.f);
  const float part = std::clamp(1 - distance / softness, 0.f, 1.f);
  return part * part * (3 - 2 * part);
}

// From 0 to 1, the same for each whole place.
float RandomAt(int x, int y) {
  uint32_t value = uint32_t(x) * 374761393u + uint32_t(y) * 668265263u;
  value = (value ^ value >> 13) * 1274126177u;
  return float((value ^ value >> 16) & 0xFFFF) / 0xFFFF;
}

float SmoothNoise(Vector2 place) {
  // Rounding down instead of towards 0 keeps the squares equal on both sides of 0: -0.3 lies in
  // square -1, at 0.7 of its width.
  const int x = int(std::floor(place.x)), y = int(std::floor(place.y));
  // Flat at both ends, so that no creases show where two squares meet.
  const auto ease = [](float part) { return part * part * (3 - 2 * part); };
  const float across = ease(place.x - float(x)), up = ease(place.y - float(y));
  return Blend(Blend(RandomAt(x, y), RandomAt(x + 1, y), across),
               Blend(RandomAt(x, y + 1), RandomAt(x + 1, y + 1), across), up);
}

// Grains with finer ones between them.
float Noise(Vector2 place) { return SmoothNoise(place) * 0.65f + SmoothNoise(place * 2.1f) * 0.35f; }

// A small part of a picture while shapes are laid over each other.
class Part {
 public:
  Part(int left, int top, int width, int height, Vector2 pictureSize, float pixelsPerUnit)
      : _pixelsPerUnit(pixelsPerUnit),
        _pixel(1 / pixelsPerUnit),
        _width(width),
        _height(height),
        _first{(float(left) + 0.5f) * _pixel - pictureSize.x / 2,
               pictureSize.y / 2 - (float(top) + 0.5f) * _pixel},
        _colors(size_t(width) * size_t(height), Color{1, 1, 1, 0}),
        _cover(_colors.size(), 1) {}

  // An inside shape has nothing to show if the shape it belongs to missed this part. For others
  // the cover is cleared first, since DrawPoint writes only the pixels within their reach, but
  // just when something may be left in it.
  void Draw(const Shape& shape, const ShapeField& field) {
    if (shape.isInside && !_isCovered) return;
    if (!shape.isInside && std::exchange(_isCovered, false)) std::ranges::fill(_cover, 0.f);
    const float reach = ReachOf(shape, field);
    const Vector2 away = (shape.center - _first) * _pixelsPerUnit;  // in pixels, upwards
    // Limited before the conversion, because a float too large for an int has no defined result.
    const auto within = [](float place, int size) { return int(std::clamp(place, 0.f, float(size))); };
    // The right end is not drawn itself: with the centre at 40 and a reach of 10.5, pixels 29 to
    // 50 are.
    const int left = within(away.x - reach, _width), right = within(away.x + reach + 1, _width);
    // Rows count downwards and away points upwards, hence the changed sign.
    const int top = within(-away.y - reach, _height), bottom = within(-away.y + reach + 1, _height);
    if (left >= right || top >= bottom) return;
    // Set only now, so a shape that misses this part leaves it uncovered and the inside shapes
    // after it are skipped.
    _isCovered = true;

    const float angle = shape.angle * std::numbers::pi_v<float> / 180, sine = std::sin(angle),
                cosine = std::cos(angle);
    const float side = shape.flip && shape.form != Shape::Form::Text ? -1 : 1;
    // Undoes the shape's turn and then its flip, so that fields needn't know of either. Shadow and
    // light go through it as well and so keep their direction in the picture.
    const auto turnBack = [&](Vector2 way) {
      return Vector2{(way.x * cosine + way.y * sine) * side, way.y * cosine - way.x * sine};
    };
    const auto pointAt = [&](int x, int y) {
      return turnBack(_first + Vector2{float(x), -float(y)} * _pixel - shape.center);
    };
    // Slopes and shadows ask for distances beside their points.
    const int margin =
        2 + (shape.shadowColor.a > 0 ? int(std::ceil(shape.shadow.Length() * _pixelsPerUnit)) : 0);
    // A turned rectangle goes farthest at its corners, so these four points are enough to bound
    // it.
    Rect area;
    for (const int x : {left - margin, right + margin})
      for (const int y : {top - margin, bottom + margin}) area.Add(pointAt(x, y));
    // The distance is made once for all pixels of the area, not again for each.
    const Seen seen{shape, field, field.DistanceIn(area), turnBack(shape.shadow), turnBack({-0.3f, 0.95f})};
    for (int y = top; y < bottom; ++y)
      for (int x = left; x < right; ++x) DrawPoint(seen, pointAt(x, y), size_t(y * _width + x));
  }

  // Expects the address of this part's first pixel within the whole picture, and leaves the rest
  // of each row alone, where other threads may be writing.
  void Finish(uint32_t* pixels, int rowLength) const {
    for (int y = 0; y < _height; ++y)
      std::transform(&_colors[size_t(y * _width)], &_colors[size_t(y * _width)] + _width,
                     pixels + y * rowLength, [](const Color& color) { return Paint(color).ToPixel(); });
  }

 private:
  // Lives only as long as one call of Draw, so it can refer to the shape and its field.
  struct Seen {
    const Shape& shape;
    const ShapeField& field;
    ShapeField::Distance distance;
    Vector2 shadow, light;  // their ways beside the shape before it is turned
  };

  // In pixels. Farther from its centre a shape changes nothing.
  float ReachOf(const Shape& shape, const ShapeField& field) const {
    const float edges =
        shape.shadow.Length() + shape.shadowSoftness + shape.softness + shape.outline + _pixel;
    // Beside the ends of a long ellipse its field knows only a part of the distance.
    const auto [shorter, longer] = std::minmax(shape.size.x, shape.size.y);
    // For an ellipse of 4 by 1, edges count four times.
    const float stretch = shape.form == Shape::Form::Ellipse ? longer / shorter : 1;
    return (field.Radius() + edges * stretch) * _pixelsPerUnit;
  }

  void DrawPoint(const Seen& seen, Vector2 point, size_t i) {
    const Shape& shape = seen.shape;
    Color& color = _colors[i];
    const float mask = (shape.isInside ? _cover[i] : 1) * shape.alpha;
    // Saves the distances where an inside shape can't be seen. Other shapes go on even with an
    // alpha of 0, as they still have to leave their cover.
    if (mask <= 0 && shape.isInside) return;
    if (shape.shadowColor.a > 0)
      Cover(color, shape.shadowColor,
            mask * Within(seen.distance(point - seen.shadow), shape.shadowSoftness, _pixel));
    float distance = seen.distance(point);
    if (shape.hollow > 0) distance = std::abs(distance + shape.hollow / 2) - shape.hollow / 2;
    // Drawn as a larger shape beneath, so the fill below hides all of it but the band outside.
    if (shape.outline > 0)
      Cover(color, shape.outlineColor, mask * Within(distance - shape.outline, 0, _pixel));
    const float inside = Within(distance, shape.softness, _pixel);
    if (!shape.isInside) _cover[i] = inside;
    if (inside <= 0) return;
    Color own = seen.field.paint ? seen.field.paint(point) : ColorAt(shape, point);
    // Noise less 0.5 lies between -0.5 and 0.5, so the full grain of 1 goes at most halfway to
    // black or white.
    if (shape.grain > 0) own = Shade(own, (Noise(point / shape.grainSize) - 0.5f) * shape.grain);
    if (shape.relief > 0 && distance > -shape.relief)
      own = Light(own, seen, point, 1 + distance / shape.relief);
    Cover(color, own, mask * inside);
  }

  static Color ColorAt(const Shape& shape, Vector2 point) {
    const Vector2 part = point / shape.size;
    const float way = shape.fading == Shape::Fading::Down     ? 0.5f - part.y
                      : shape.fading == Shape::Fading::Across ? 0.5f + part.x
                                                              : part.Length() * 2;
    // Without this, size() - 1 would wrap to a huge number.
    if (shape.colors.empty()) return {};
    // With three colours and a way of 0.75, step is 1.5: halfway between the second and the third.
    // At the very end both indices are the last one.
    const float step = std::clamp(way, 0.f, 1.f) * float(shape.colors.size() - 1);
    const size_t from = size_t(step), to = std::min(from + 1, shape.colors.size() - 1);
    return Blend(shape.colors[from], shape.colors[to], step - float(from));
  }

  // The slope is brighter where it faces the light.
  Color Light(const Color& color, const Seen& seen, Vector2 point, float steepness) const {
    // Looks one pixel to each side, which the margin in Draw leaves room for.
    const auto rise = [&](Vector2 step) { return seen.distance(point + step) - seen.distance(point - step); };
    const float bright = (rise({_pixel, 0}) * seen.light.x + rise({0, _pixel}) * seen.light.y) / (2 * _pixel);
    return Shade(color, bright * std::clamp(steepness, 0.f, 1.f) * 0.6f);
  }

  static Color Shade(const Color& color, float brighter) {
    return Blend(color, (brighter > 0 ? Color{1, 1, 1} : Color{0, 0, 0}).WithAlpha(color.a),
                 std::min(std::abs(brighter), 1.f));
  }

  float _pixelsPerUnit, _pixel;
  int _width, _height;
  Vector2 _first;  // the upper left pixel's middle
  std::vector<Color> _colors;
  std::vector<float> _cover;  // by the last shape that isn't inside another one
  // Whether _cover may hold anything but 0.
  bool _isCovered = true;
};

}  // namespace

// Only text fills its entry in _letters; the others stay empty but keep the indices equal to those
// of the shapes.
ShapeDrawing::ShapeDrawing(World& world, std::vector<Shape> shapes, Vector2 size, float pixelsPerUnit)
    : _shapes(std::move(shapes)), _size(size), _pixelsPerUnit(pixelsPerUnit) {
  _letters.resize(_shapes.size());
  for (size_t i = 0; i < _shapes.size(); ++i)
    if (_shapes[i].form == Shape::Form::Text) _letters[i].emplace(world, _shapes[i], pixelsPerUnit);
}

// Adds to _fields, and DrawPart expects field i to belong to shape i, so a repeated call needs
// Forget before it.
void ShapeDrawing::Prepare() {
  for (size_t i = 0; i < _shapes.size(); ++i) _fields.emplace_back(_shapes[i], _letters[i], _pixelsPerUnit);
}

void ShapeDrawing::DrawPart(int left, int top, uint32_t* pixels, int rowLength) const {
  // Parts at the right and lower ends are smaller: in a width of 300 the third one starts at 256
  // and is 44 wide.
  Part part(left, top, std::min(partSize, Width() - left), std::min(partSize, Height() - top), _size,
            _pixelsPerUnit);
  for (size_t i = 0; i < _shapes.size(); ++i) part.Draw(_shapes[i], _fields[i]);
  part.Finish(pixels + top * rowLength + left, rowLength);
}

}  // namespace engine
