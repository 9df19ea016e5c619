/*
 * Cuts an area by straight lines until each region holds one rectangle, and that region becomes
 * its cell. Split first checks and joins the caller's list, then makes a piece for each rectangle
 * left; SplitRegion asks FindGap for a line and calls itself for both sides. The regions carry
 * pointers to the pieces, so the borders land directly in the result.
 */
#include "AreaSplit.h"

#include <fmt/format.h>

#include <algorithm>
#include <limits>
#include <optional>
#include <string>

#include "RectHelper.h"
#include "framework/log/DebugUtils.h"

namespace framework {

using engine::Rect;
using engine::Vector2;
using Pieces = std::vector<AreaSplit::AreaPiece*>;

static std::string ToText(const Rect& rect) {
  const Vector2 size = rect.max - rect.min;
  return fmt::format("(x:{:.2f}, y:{:.2f}, width:{:.2f}, height:{:.2f})", rect.min.x, rect.min.y, size.x,
                     size.y);
}

static void CheckAndJoin(const Rect& area, std::vector<Rect>& rectangles, bool joinIntersections) {
  for (size_t i = 0; i < rectangles.size(); ++i) {
    DebugUtils::Assert(RectHelper::Contains(area, rectangles[i]),
                       "[AreaSplit] area doesn't contain the rect: " + ToText(rectangles[i]));
    // After a join the next rectangle has moved to j, so j goes on only when nothing was erased.
    for (size_t j = i + 1; j < rectangles.size();) {
      if (!RectHelper::Intersect(rectangles[i], rectangles[j])) {
        ++j;
        continue;
      }
      DebugUtils::Assert(joinIntersections,
                         fmt::format("[AreaSplit] rectagles must not intersect each other: {}, {}", i, j));
      rectangles[i].Add(rectangles[j]);
      rectangles.erase(rectangles.begin() + ptrdiff_t(j));
    }
  }
}

// Where a line along one axis passes between the pieces: halfway through the first gap.
static std::optional<float> FindGap(Pieces pieces, float Vector2::*axis) {
  const auto begin = [&](const auto* piece) { return piece->includedRect.min.*axis; };
  std::ranges::sort(pieces, {}, begin);
  float end = -std::numeric_limits<float>::infinity();
  for (const auto* piece : pieces) {
    // The first piece has nothing before it, and end is still infinite there. Pieces at x 1 to 3
    // and 6 to 8 give (6 + 3) / 2 = 4.5; edges that merely meet are no gap.
    if (piece != pieces.front() && begin(piece) > end) return (begin(piece) + end) / 2;
    // A long piece may reach beyond those that begin after it, so the furthest end counts.
    end = std::max(end, piece->includedRect.max.*axis);
  }
  return {};
}

static void SplitRegion(const Rect& area, const Pieces& pieces) {
  if (pieces.size() == 1) {
    pieces.front()->borders = area;
    return;
  }
  float Vector2::*axis = &Vector2::x;
  auto line = FindGap(pieces, axis);
  // The axis changes in the same call, because the cut below must use the axis on which the line
  // was found.
  if (!line) line = FindGap(pieces, axis = &Vector2::y);
  DebugUtils::Assert(line.has_value(), "[AreaSplit.Region] Overlapped rects. Can't handle this now");
  Rect lower = area, upper = area;
  lower.max.*axis = upper.min.*axis = *line;
  Pieces below, above;
  // The line runs through a gap, so no piece lies across it and both sides get at least one, which
  // lets the recursion end.
  for (auto* piece : pieces) (piece->includedRect.max.*axis < *line ? below : above).push_back(piece);
  SplitRegion(lower, below);
  SplitRegion(upper, above);
}

std::vector<AreaSplit::AreaPiece> AreaSplit::Split(const Rect& area, std::vector<Rect>& rectangles,
                                                   bool joinIntersections) {
  CheckAndJoin(area, rectangles, joinIntersections);
  std::vector<AreaPiece> split;
  for (const Rect& rectangle : rectangles) split.push_back({rectangle, rectangle});
  Pieces pieces;
  // These pointers hold only while split doesn't grow, so they are taken after its last push_back.
  for (AreaPiece& piece : split) pieces.push_back(&piece);
  if (!pieces.empty()) SplitRegion(area, pieces);
  return split;
}

}  // namespace framework
