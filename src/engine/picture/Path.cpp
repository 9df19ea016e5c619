/*
 * Reads a path written in commands like those of SVG, finds its border and measures the distance
 * to it. Path::Reader turns curves into straight edges. For a filled path FindBorder keeps those
 * parts of edges that part inside from outside; a line keeps its edges as they are and has no
 * inside. PathField then samples distances on a grid of pixels, negative inside and no larger than
 * its reach, and interpolates between them.
 */
#include "Path.h"

#include <algorithm>
#include <cctype>
#include <charconv>
#include <cmath>
#include <cstdint>
#include <stdexcept>
#include <utility>

namespace engine {

static float Dot(Vector2 a, Vector2 b) { return a.x * b.x + a.y * b.y; }
static float Cross(Vector2 a, Vector2 b) { return a.x * b.y - a.y * b.x; }

class Path::Reader {
 public:
  // Keeps pointers into the text, which has to outlive the reader.
  Reader(const std::string& text, Vector2 size, float pixelsPerUnit)
      : _at(text.data()), _end(text.data() + text.size()), _size(size), _pixelsPerUnit(pixelsPerUnit) {}

  std::vector<Edge> Read() {
    char command = 0;
    // Where no letter stands the last command goes on: "M 0 0 10 0 10 10" is one M and two L.
    // While command is 0, a number makes Follow throw.
    while (HasMore()) {
      if (std::isalpha(static_cast<unsigned char>(*_at))) command = *_at++;
      _isRelative = std::islower(static_cast<unsigned char>(command));
      Follow(char(std::toupper(static_cast<unsigned char>(command))));
      // More points after the first one are joined by lines; after an end there can't be any.
      if (command == 'M') command = 'L';
      if (command == 'm') command = 'l';
      if (command == 'Z' || command == 'z') command = 0;
    }
    // The last part of a path may lack its Z as well, so Gaps is complete only after Read.
    Close();
    return std::move(_lines);
  }
  // From where a line ends to where it began.
  const std::vector<Edge>& Gaps() const { return _gaps; }

 private:
  void Follow(char command) {
    // S and T begin with the last bend mirrored at the pen: from pen (10, 0) and bend (8, 3) comes
    // (12, -3). Line sets both to the same point, so after a line the mirrored one is the pen
    // itself.
    const Vector2 pen = _pen, mirrored = _pen * 2 - _bend;
    switch (command) {
      case 'M':
        // Needs the old pen and beginning, so it comes before they are replaced.
        Close();
        _begin = _pen = _bend = Point();
        return;
      case 'L':
        return Line(Point());
      case 'H':
        return Line({Number() + (_isRelative ? pen.x : 0), pen.y});
      case 'V':
        return Line({pen.x, Number() + (_isRelative ? pen.y : 0)});
      case 'C': {
        // Read into variables one after the other, since C++ doesn't fix the order in which
        // arguments are evaluated.
        const Vector2 first = Point(), second = Point();
        return Curve(first, second, Point(), second);
      }
      case 'S': {
        const Vector2 second = Point();
        return Curve(mirrored, second, Point(), second);
      }
      case 'Q':
      case 'T': {
        const Vector2 bend = command == 'Q' ? Point() : mirrored, end = Point();
        // The same curve with two bends, each two thirds of the way to the single one: (0, 0),
        // (30, 30), (60, 0) gets (20, 20) and (40, 20). The single bend is passed on for a T that
        // follows.
        return Curve(Mix(pen, bend, 2.f / 3), Mix(end, bend, 2.f / 3), end, bend);
      }
      case 'Z':
        if (_pen != _begin) Line(_begin);
        return;
      default:
        throw std::invalid_argument("A path has M, L, H, V, C, S, Q, T and Z, not " + std::string(_at, _end));
    }
  }

  bool HasMore() {
    while (_at != _end && (*_at == ',' || std::isspace(static_cast<unsigned char>(*_at)))) ++_at;
    return _at != _end;
  }

  float Number() {
    // Stays NAN when from_chars finds no number, so one check covers that as well as a written
    // "inf" or "nan". Separators are optional: "10-5" gives 10 and then -5.
    float number = NAN;
    HasMore();
    const auto read = std::from_chars(_at, _end, number);
    if (!std::isfinite(number))
      throw std::invalid_argument("A path lacks a number before \"" + std::string(_at, _end) + '"');
    _at = read.ptr;
    return number;
  }

  Vector2 Point() {
    const float x = Number(), y = Number();
    return _isRelative ? _pen + Vector2{x, y} : Vector2{x, y};
  }

  // Paths run from 0 to 100 with y down, units around the middle with y up. With a size of (2, 2),
  // (0, 0) becomes (-1, 1).
  Vector2 Placed(Vector2 point) const { return Vector2{point.x / 100 - 0.5f, 0.5f - point.y / 100} * _size; }

  void Line(Vector2 to) {
    _lines.push_back({Placed(_pen), Placed(to)});
    _pen = _bend = to;
  }

  // So many pieces that none shows its corners.
  void Curve(Vector2 first, Vector2 second, Vector2 end, Vector2 bend) {
    const Vector2 begin = _pen;
    const float length = (Placed(first) - Placed(begin)).Length() +
                         (Placed(second) - Placed(first)).Length() + (Placed(end) - Placed(second)).Length();
    // The way over the bends is never shorter than the curve. A piece gets about 4 pixels of it:
    // 1.5 units at 100 pixels each make 37 pieces.
    const int pieces = int(std::clamp(length * _pixelsPerUnit / 4, 3.f, 40.f));
    for (int i = 1; i <= pieces; ++i) {
      const float part = float(i) / float(pieces), rest = 1 - part;
      Line(begin * (rest * rest * rest) + first * (3 * rest * rest * part) +
           second * (3 * rest * part * part) + end * (part * part * part));
    }
    // Each Line above has set _bend to its own end, so the real one is stored last.
    _bend = bend;
  }

  void Close() {
    if (_pen != _begin) _gaps.push_back({Placed(_pen), Placed(_begin)});
  }

  std::vector<Edge> _lines, _gaps;
  const char *_at, *_end;
  Vector2 _size;
  float _pixelsPerUnit;
  bool _isRelative = false;
  Vector2 _pen, _begin, _bend;  // the last point that bent a curve
};

Path::Path(const std::string& text, bool isLine, Vector2 size, float pixelsPerUnit) {
  Reader reader(text, size, pixelsPerUnit);
  auto lines = reader.Read();
  if (isLine) {
    _border = std::move(lines);
    return;
  }
  _rounds = std::move(lines);
  // Filling needs closed rounds, so the gaps count as edges here.
  _rounds.insert(_rounds.end(), reader.Gaps().begin(), reader.Gaps().end());
  FindBorder(1 / pixelsPerUnit);
}

void Path::MoveToMiddle() {
  Rect bounds;
  for (const Edge& edge : _border) bounds.Add(edge.from);
  if (bounds.IsEmpty()) return;
  for (auto* edges : {&_border, &_rounds})
    for (Edge& edge : *edges) edge = {edge.from - bounds.Center(), edge.to - bounds.Center()};
}

// Whether edges go around a point.
static bool IsInside(const std::vector<Path::Edge>& edges, Vector2 point) {
  // Looks at edges to the right of the point, and those up and down cancel out. Only one end of an
  // edge counts as level with the point, so a shared corner isn't counted twice, and level edges
  // drop out before the division.
  int rounds = 0;
  for (const auto& [from, to] : edges)
    if ((from.y <= point.y) != (to.y <= point.y) &&
        from.x + (to.x - from.x) * (point.y - from.y) / (to.y - from.y) > point.x)
      rounds += from.y <= point.y ? 1 : -1;
  return rounds != 0;
}

// Where others cross an edge, as parts of its length.
static std::vector<float> Crossings(const Path::Edge& edge, const std::vector<Path::Edge>& edges) {
  // With both ends in the list, an edge that nobody crosses is one whole piece.
  std::vector<float> parts{0, 1};
  const Vector2 way = edge.to - edge.from;
  for (const Path::Edge& other : edges) {
    const Vector2 across = other.to - other.from, between = other.from - edge.from;
    // For (0, 0) to (10, 0), crossed by (4, -5) to (4, 5), these are 100, 40 and 50, so the
    // crossing lies at 0.4. Parallel edges, and the edge itself, have a turn of 0 and fail both
    // conditions, so nothing is divided by it.
    const float turn = Cross(way, across), part = Cross(between, across), otherPart = Cross(between, way);
    if (turn > 0 ? part > 0 && part < turn && otherPart >= 0 && otherPart <= turn
                 : part < 0 && part > turn && otherPart <= 0 && otherPart >= turn)
      parts.push_back(part / turn);
  }
  std::ranges::sort(parts);
  return parts;
}

// Where areas overlap, edges have the inside on both sides and nobody may see them.
void Path::FindBorder(float pixel) {
  for (const Edge& edge : _rounds) {
    const Vector2 way = edge.to - edge.from;
    const float length = way.Length();
    if (length == 0) continue;
    const Vector2 aside = Vector2{-way.y, way.x} * (pixel / 50 / length);
    const auto parts = Crossings(edge, _rounds);
    for (size_t i = 1; i < parts.size(); ++i) {
      // No edge crosses within a piece, so its middle speaks for all of it. It is probed a
      // fiftieth of a pixel to either side.
      const Vector2 middle = Mix(edge.from, edge.to, (parts[i - 1] + parts[i]) / 2);
      if (IsInside(_rounds, middle + aside) != IsInside(_rounds, middle - aside))
        _border.push_back({Mix(edge.from, edge.to, parts[i - 1]), Mix(edge.from, edge.to, parts[i])});
    }
  }
}

// All lengths in here are pixels, and rows go down.
PathField::PathField(const Path& path, const Rect& area, float reach, float pixelsPerUnit)
    : _pixelsPerUnit(pixelsPerUnit),
      _corner{area.min.x, area.max.y},
      _width(int(std::ceil(area.Size().x * pixelsPerUnit)) + 2),
      _height(int(std::ceil(area.Size().y * pixelsPerUnit)) + 2),
      _distances(size_t(_width) * size_t(_height), reach * reach * pixelsPerUnit * pixelsPerUnit) {
  for (const auto& [from, to] : path.Border()) Measure({ToPixels(from), ToPixels(to)}, reach * pixelsPerUnit);
  // Measure compares squares, which saves a root for each pixel and edge. FindInside has to come
  // after the roots, for it makes distances negative.
  for (float& distance : _distances) distance = std::sqrt(distance) / pixelsPerUnit;
  FindInside(path);
}

static int Within(float place, int size) { return int(std::clamp(place, 0.f, float(size))); }

// Lowers the squares of the distances around an edge.
void PathField::Measure(const Path::Edge& edge, float reach) {
  const Vector2 way = edge.to - edge.from;
  // The lower limit keeps an edge without length from dividing by zero; it is then measured as a
  // point.
  const float perLength = 1 / std::max(Dot(way, way), 1e-6f);
  const auto [left, right] = std::minmax(edge.from.x, edge.to.x);
  const auto [top, bottom] = std::minmax(edge.from.y, edge.to.y);
  const int firstX = Within(left - reach, _width), lastX = Within(right + reach + 1, _width);
  const int firstY = Within(top - reach, _height), lastY = Within(bottom + reach + 1, _height);
  for (int y = firstY; y < lastY; ++y) {
    float* const row = &_distances[size_t(y) * size_t(_width)];
    const float down = float(y) - edge.from.y;
    for (int x = firstX; x < lastX; ++x) {
      const float across = float(x) - edge.from.x;
      // The nearest place on the edge, as a part of its length; beyond the ends it is the end
      // itself.
      const float part = std::clamp((across * way.x + down * way.y) * perLength, 0.f, 1.f);
      const float awayX = across - part * way.x, awayY = down - part * way.y;
      row[x] = std::min(row[x], awayX * awayX + awayY * awayY);
    }
  }
}

// From left to right each row counts how often edges go around its points.
void PathField::FindInside(const Path& path) {
  // Each edge leaves its direction at the first pixel on or right of it, and the sum along the row
  // then tells how often edges go around.
  std::vector<int16_t> turns(_distances.size());
  for (const auto& edge : path.Rounds()) {
    const Vector2 from = ToPixels(edge.from), to = ToPixels(edge.to);
    const auto [upper, lower] = std::minmax(from.y, to.y);
    // An edge from 2 to 5 takes rows 2, 3 and 4, and the next one starts with 5, so no row counts
    // a corner twice. Level edges get no row.
    const int first = Within(std::ceil(upper), _height), last = Within(std::ceil(lower), _height);
    for (int y = first; y < last; ++y) {
      const float x = std::ceil(from.x + (to.x - from.x) * (float(y) - from.y) / (to.y - from.y));
      // Edges left of the grid count from its first column, for they go around the whole row.
      // Those beyond its right side matter to no pixel.
      if (x < float(_width)) turns[size_t(y * _width + Within(x, _width))] += from.y < to.y ? 1 : -1;
    }
  }
  for (int y = 0; y < _height; ++y) {
    int rounds = 0;
    for (size_t i = size_t(y) * size_t(_width), end = i + size_t(_width); i < end; ++i)
      if (rounds += turns[i]) _distances[i] = -_distances[i];
  }
}

float PathField::operator()(Vector2 point) const {
  const Vector2 place = ToPixels(point);
  // Points outside take the value at the rim. In a grid 50 wide x ends at 48.99, so column 48
  // still has its right neighbour 49.
  const float x = std::clamp(place.x, 0.f, float(_width) - 1.01f),
              y = std::clamp(place.y, 0.f, float(_height) - 1.01f);
  const int column = int(x), row = int(y);
  const float across = x - float(column), down = y - float(row);
  const float* const upper = &_distances[size_t(row * _width + column)];
  const float* const lower = upper + _width;
  const float left = upper[0] + (lower[0] - upper[0]) * down, right = upper[1] + (lower[1] - upper[1]) * down;
  return left + (right - left) * across;
}

}  // namespace engine
