/*
 * Finds a point on a curve through all points by picking the section between two of them and
 * blending these with their outer neighbours.
 */
#include "Path.h"

namespace engine {

template <class Point>
static Point Find(std::span<const Point> points, float part) {
  if (points.size() < 2) return points.empty() ? Point() : points.front();
  const size_t last = points.size() - 1;
  const float place = part * float(last);
  // With 4 points a part of 0.5 is place 1.5: section 1, t 0.5. A part of 1.2 stays in the last
  // section with t 1.6, which carries the curve on.
  const auto section = size_t(std::clamp(place, 0.f, float(last - 1)));
  const float t = place - float(section);
  if (t == 1) return points[section + 1];

  // First and last are the same point here, so the neighbours beyond them are the second last and
  // the second. An open end gets a mirrored neighbour, which makes a way of two points straight.
  const bool isRound = (points.front() - points.back()).Length() < 1e-5f;
  const Point b = points[section], c = points[section + 1];
  const Point a = section > 0 ? points[section - 1] : isRound ? points[last - 1] : b * 2 - c;
  const Point d = section + 2 <= last ? points[section + 2] : isRound ? points[1] : c * 2 - b;
  return (b * 2 + (c - a) * t + (a * 2 - b * 5 + c * 4 - d) * (t * t) +
          (b * 3 - a - c * 3 + d) * (t * t * t)) *
         0.5f;
}

Vector2 PointOnPath(std::span<const Vector2> points, float part) { return Find(points, part); }
Vector3 PointOnPath(std::span<const Vector3> points, float part) { return Find(points, part); }

}  // namespace engine
