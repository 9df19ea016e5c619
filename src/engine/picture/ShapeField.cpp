/*
 * Turns each form of shape into a function that tells how far a point is from its edge. Boxes,
 * ellipses and stars are computed from formulas, paths and plain letters from an outline, and
 * letters with colours of their own from a picture of them. Lettering comes first and yields
 * either an outline or that picture; the field's constructor then chooses the function. DistanceIn
 * hands it out, and for outlines it first builds a field for the area asked for.
 */
#include "ShapeField.h"

#include <algorithm>
#include <cmath>
#include <memory>
#include <numbers>

#include "Fonts.h"
#include "Paint.h"
#include "TextLayout.h"
#include "engine/World.h"

namespace engine {

namespace {

constexpr float pi = std::numbers::pi_v<float>;

float Dot(Vector2 a, Vector2 b) { return a.x * b.x + a.y * b.y; }

float DistanceFromBox(Vector2 point, Vector2 half, float corner) {
  // Measured from a box that is smaller by the corner's radius, which is subtracted again at the
  // end. For half sizes 1 and 0.5 and a corner of 0.1, the point (1.2, 0) is 0.3 from the smaller
  // box and so 0.2 from the real one.
  const Vector2 away{std::abs(point.x) - half.x + corner, std::abs(point.y) - half.y + corner};
  const Vector2 outside{std::max(away.x, 0.f), std::max(away.y, 0.f)};
  // The first term counts only outside the smaller box, the second only within it, where the
  // nearer side decides.
  return outside.Length() + std::min(std::max(away.x, away.y), 0.f) - corner;
}

// Exact on the edge and close to it.
float DistanceFromEllipse(Vector2 point, Vector2 half) {
  // Length is 1 on the edge, and dividing by the steepness turns the excess into a distance: for
  // half sizes 2 and 1, the point (3, 0) gives 1.5 * 0.5 / 0.75 = 1. In the centre both are 0, so
  // the shorter half stands in.
  const float length = (point / half).Length(), steepness = (point / (half * half)).Length();
  return steepness == 0 ? -std::min(half.x, half.y) : length * (length - 1) / steepness;
}

std::vector<Vector2> CornersOfStar(const Shape& shape) {
  const bool hasNotches = shape.depth > 0;
  const int count = shape.points * (hasNotches ? 2 : 1);
  // Leaves room for the corner's radius, by which the constructor's function widens the star
  // again.
  const Vector2 half = shape.size / 2 - Vector2{shape.corner, shape.corner};
  std::vector<Vector2> corners;
  for (int i = 0; i < count; ++i) {
    // Starts at the top and goes clockwise. Five points with a depth of 0.4 make ten corners, and
    // every second one reaches only 0.6 as far.
    const float turn = 2 * pi * float(i) / float(count), reach = hasNotches && i % 2 ? 1 - shape.depth : 1;
    corners.push_back(Vector2{std::sin(turn), std::cos(turn)} * half * reach);
  }
  return corners;
}

float DistanceFromPolygon(Vector2 point, const std::vector<Vector2>& corners) {
  float nearest = INFINITY;
  bool isInside = false;
  for (size_t i = 0; i < corners.size(); ++i) {
    const Vector2 from = corners[i], to = corners[(i + 1) % corners.size()], side = to - from,
                  away = point - from;
    const float along = std::clamp(Dot(away, side) / Dot(side, side), 0.f, 1.f);
    nearest = std::min(nearest, (away - side * along).Length());
    // Counts the sides to the right of the point; an odd number means inside. As one end must be
    // above the point and the other not, a shared corner counts once and side.y is never 0.
    if ((from.y > point.y) != (to.y > point.y))
      isInside ^= point.x < from.x + side.x * (point.y - from.y) / side.y;
  }
  return isInside ? -nearest : nearest;
}

// Turns each square of a distance along a line into the least one that its neighbours allow: the lower
// envelope of parabolas.
void SpreadSquares(float* line, int count, int step) {
  const auto length = size_t(count);
  // The heights are a copy, since the line is overwritten at the end. Parabola k is the lowest
  // from begins[k] to begins[k + 1].
  std::vector<float> heights(length), begins(length + 1);
  std::vector<int> centers(length);
  const auto at = [&](int i) { return heights[size_t(i)]; };
  for (int i = 0; i < count; ++i) heights[size_t(i)] = line[i * step];
  size_t last = 0;
  begins[0] = -INFINITY;
  begins[1] = INFINITY;
  for (int i = 1; i < count; ++i) {
    // Where the new parabola gets below the last one: two of height 0 at 0 and 4 meet at 2. If
    // that is before the last one begins, the last is nowhere lowest and is dropped.
    const auto crossing = [&] {
      const int center = centers[last];
      return (at(i) - at(center) + float(i * i - center * center)) / float(2 * (i - center));
    };
    while (last > 0 && crossing() <= begins[last]) --last;
    begins[last + 1] = crossing();
    centers[++last] = i;
    begins[last + 1] = INFINITY;
  }
  // Only moves forward with i, so the whole line takes time in proportion to its length.
  size_t current = 0;
  for (int i = 0; i < count; ++i) {
    while (begins[current + 1] < float(i)) ++current;
    const float away = float(i - centers[current]);
    line[i * step] = away * away + at(centers[current]);
  }
}

// The distances from the edge of something that was drawn, in a grid with a margin around it.
class DrawnField {
 public:
  DrawnField(const Texture& drawn, float margin, float pixelsPerUnit)
      : _pixelsPerUnit(pixelsPerUnit),
        _margin(int(margin * pixelsPerUnit) + 2),
        _width(drawn.Width() + 2 * _margin),
        _height(drawn.Height() + 2 * _margin) {
    // Finite, because the difference of two infinities in SpreadSquares would not be a number.
    constexpr float far = 1e10f;
    std::vector<float> outside(size_t(_width) * size_t(_height), far), inside(outside.size(), 0);
    for (int y = 0; y < drawn.Height(); ++y)
      for (int x = 0; x < drawn.Width(); ++x) {
        // A pixel's alpha tells how far its middle is from the edge: -0.5 if full, 0.5 if empty,
        // about 0.25 at an alpha of 64. Only the two extremes lack an edge of their own and have
        // to find one among their neighbours.
        const float gap = 0.5f - float(drawn.Pixel(x, y) >> 24) / 255;
        const size_t i = size_t(y + _margin) * size_t(_width) + size_t(x + _margin);
        outside[i] = gap == 0.5f ? far : gap > 0 ? gap * gap : 0;
        inside[i] = gap == -0.5f ? far : gap < 0 ? gap * gap : 0;
      }
    // Squares along the two directions add up, so columns and then rows give the straight
    // distance: 9 and 16 make 25, so 5 pixels.
    for (auto* squares : {&outside, &inside}) {
      for (int x = 0; x < _width; ++x) SpreadSquares(&(*squares)[size_t(x)], _height, _width);
      for (int y = 0; y < _height; ++y) SpreadSquares(&(*squares)[size_t(y) * size_t(_width)], _width, 1);
    }
    for (size_t i = 0; i < outside.size(); ++i)
      _distances.push_back((std::sqrt(outside[i]) - std::sqrt(inside[i])) / pixelsPerUnit);
    Smooth(1);
    Smooth(_width);
  }

  float operator()(Vector2 point) const {
    const float x = point.x * _pixelsPerUnit + float(_width - 1) / 2;
    const float y = float(_height - 1) / 2 - point.y * _pixelsPerUnit;
    // Stays a little below the last column and row, since the next ones are read as well.
    const float column = std::clamp(x, 0.f, float(_width) - 1.01f),
                row = std::clamp(y, 0.f, float(_height) - 1.01f);
    const auto at = [&](float i, float j) { return _distances[size_t(j) * size_t(_width) + size_t(i)]; };
    const float part = column - std::floor(column), lower = row - std::floor(row);
    // A point beyond the grid takes the value at its border and adds the way to there.
    return std::lerp(std::lerp(at(column, row), at(column + 1, row), part),
                     std::lerp(at(column, row + 1), at(column + 1, row + 1), part), lower) +
           Vector2{x - column, y - row}.Length() / _pixelsPerUnit;
  }

 private:
  // Distances between whole pixels give an uneven slope; the mean with the neighbours evens it out.
  void Smooth(int step) {
    // The means need the old values, not those already replaced. An even slope stays as it is: 1,
    // 2 and 3 give 2.
    const auto before = _distances;
    for (size_t i = size_t(step); i + size_t(step) < before.size(); ++i)
      _distances[i] = (before[i - size_t(step)] + 2 * before[i] + before[i + size_t(step)]) / 4;
  }

  float _pixelsPerUnit;
  int _margin, _width, _height;
  std::vector<float> _distances;
};

Color ColorAt(const Texture& picture, Vector2 point, float pixelsPerUnit) {
  // Points beyond the picture take the colour of its nearest border pixel.
  const int x = int(point.x * pixelsPerUnit + float(picture.Width()) / 2);
  const int y = int(float(picture.Height()) / 2 - point.y * pixelsPerUnit);
  return Paint::FromPixel(
             picture.Pixel(std::clamp(x, 0, picture.Width() - 1), std::clamp(y, 0, picture.Height() - 1)))
      .ToColor();
}

}  // namespace

// One picture that ends where the letters do.
static std::shared_ptr<Texture> DrawLetters(const std::vector<TextLayout::Letter>& text, float size) {
  struct Drawn {
    Typeface::Image image;
    Vector2 upperLeft;
  };
  std::vector<Drawn> letters;
  Rect bounds;
  for (const auto& letter : text) {
    Drawn drawn{letter.form->typeface->Render(letter.form->glyph, size, 0), {}};
    // Rounded to whole pixels, as the letters' images are copied without being resampled. Heights
    // count upwards here and are turned around only in Put.
    drawn.upperLeft = {std::round((letter.place.x + letter.form->indent) * size) + float(drawn.image.left),
                       std::round(letter.place.y * size) + float(drawn.image.top)};
    bounds.Add(drawn.upperLeft);
    bounds.Add(drawn.upperLeft + Vector2{float(drawn.image.width), -float(drawn.image.height)});
    letters.push_back(std::move(drawn));
  }
  auto picture = std::make_shared<Texture>(int(bounds.Size().x) + 2, int(bounds.Size().y) + 2);
  for (const auto& [image, upperLeft] : letters)
    picture->Put(int(upperLeft.x - bounds.min.x), int(bounds.max.y - upperLeft.y), image.width, image.height,
                 image.pixels.data());
  return picture;
}

Lettering::Lettering(World& world, const Shape& shape, float pixelsPerUnit) {
  TextLayout layout;
  layout.Set(world, shape.text, {&Fonts::Of(world).Find(shape.font), 0, 1, {0.5f, 0.5f}});
  auto letters = layout.Letters();
  // The steps below all read the form.
  std::erase_if(letters, [](const auto& letter) { return !letter.form; });
  const auto middleOf = [](const auto& letter) { return letter.place.x + letter.form->width / 2; };
  // Above 0 from the start, so that a single letter right in the middle doesn't divide by 0.
  float farthest = 1e-3f;  // from the text's middle
  for (const auto& letter : letters) farthest = std::max(farthest, std::abs(middleOf(letter)));
  for (auto& letter : letters) {
    const float out = middleOf(letter) / farthest;
    // Places are in units of the text's height, so arch is divided by it: for a height of 2 and an
    // arch of 0.5 the middle rises by 0.25, the farthest letter not at all.
    letter.place.y += (1 - out * out) * shape.arch / shape.size.y;
  }
  // One coloured letter is enough to draw the whole text as a picture. Without letters this is
  // false and the path stays empty.
  if (std::ranges::any_of(letters, [](const auto& letter) { return letter.form->isColored; }))
    picture = DrawLetters(letters, shape.size.y * pixelsPerUnit);
  else
    for (const auto& letter : letters)
      path +=
          letter.form->typeface->Outline(letter.form->glyph, letter.place + Vector2{letter.form->indent, 0});
}

ShapeField::ShapeField(const Shape& shape, const std::optional<Lettering>& letters, float pixelsPerUnit)
    : _radius(shape.size.Length() / 2), _pixelsPerUnit(pixelsPerUnit) {
  const Vector2 half = shape.size / 2;
  const float margin = shape.outline + shape.softness + (shape.shadowColor.a > 0 ? shape.shadowSoftness : 0);
  switch (shape.form) {
    case Shape::Form::Box:
      // A radius larger than half a side would turn the smaller box inside out.
      _distance = [=, corner = std::min({shape.corner, half.x, half.y})](Vector2 point) {
        return DistanceFromBox(point, half, corner);
      };
      return;
    case Shape::Form::Ellipse:
      _distance = [=](Vector2 point) { return DistanceFromEllipse(point, half); };
      return;
    case Shape::Form::Star:
      _distance = [corners = CornersOfStar(shape), corner = shape.corner](Vector2 point) {
        return DistanceFromPolygon(point, corners) - corner;
      };
      return;
    case Shape::Form::Path:
      _path = std::make_shared<Path>(shape.path, shape.line > 0, shape.size, pixelsPerUnit);
      _line = shape.line / 2;
      break;
    case Shape::Form::Text:
      if (const auto picture = letters->picture) {
        // Shared, so that copies of the function don't copy the whole grid.
        _distance = [field = std::make_shared<DrawnField>(*picture, margin, pixelsPerUnit)](Vector2 point) {
          return (*field)(point);
        };
        // The picture's real extent replaces the one from the shape's size, since a text may be
        // much wider.
        _radius = Vector2{float(picture->Width()), float(picture->Height())}.Length() / 2 / pixelsPerUnit;
        paint = [=](Vector2 point) { return ColorAt(*picture, point, pixelsPerUnit); };
        return;
      }
      const auto path =
          std::make_shared<Path>(letters->path, false, Vector2{shape.size.y, shape.size.y}, pixelsPerUnit);
      // Has to happen before _path takes it, which only allows reading.
      path->MoveToMiddle();
      _path = path;
  }
  // Adds up whatever looks at distances away from the outline, with four pixels to spare.
  _reach = margin + shape.relief + shape.hollow + _line + 4 / pixelsPerUnit;
  _radius = 0;
  // Measured on the outline itself, as it may leave the shape's size. Half the line's width is
  // added because the line extends to both sides of it.
  for (const auto& edge : _path->Border())
    _radius = std::max({_radius, edge.from.Length() + _line, edge.to.Length() + _line});
}

ShapeField::Distance ShapeField::DistanceIn(const Rect& area) const {
  // The formulas and the drawn grid hold for any point, so the area matters only for outlines.
  if (!_path) return _distance;
  // Subtracting half the line's width moves the edge outwards: with a line of 0.2, a point 0.3
  // away is 0.2 from the edge.
  return [field = std::make_shared<PathField>(*_path, area, _reach, _pixelsPerUnit),
          line = _line](Vector2 point) { return (*field)(point)-line; };
}

}  // namespace engine
