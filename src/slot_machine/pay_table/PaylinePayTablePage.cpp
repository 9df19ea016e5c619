/*
 * Draws the slot's distinct pay lines as small diagrams in a grid. UpdateData clears the old ones,
 * picks the number of columns that allows the largest scale, and clones a PayTableLine into each
 * cell; Show then sizes its reels and puts a mark on one row of each reel.
 */
#include "PaylinePayTablePage.h"

#include <algorithm>

#include "slot_machine/reels/PayLine.h"

namespace slot_machine {

REGISTER(PayTableLine)
REGISTER(PaylinePayTablePage)

using namespace engine;

void PayTableLine::Show(int lineNumber, const std::vector<int>& rowsByReel, int rows, Color color) {
  number->SetText(std::to_string(lineNumber));
  const Vector2 cell = reels->sprite->Size();
  const float last = float(rowsByReel.size()) - 1;
  reels->size = {cell.x * (last + 1), cell.y * float(rows)};
  for (size_t reel = 0; reel < rowsByReel.size(); ++reel) {
    SpriteRenderer& copy = SceneObject::Clone(*mark, reels->Owner());
    copy.color = color;
    // Positions count from the middle of the reels, with row 0 on top. For five reels and three
    // rows, x runs from -2 to 2 cell widths, and rows 0, 1 and 2 lie at 1, 0 and -1 cell heights.
    // The small negative z puts the marks in front.
    copy.Owner().transform.SetPosition({(float(reel) - last / 2) * cell.x,
                                        (float(rows - 1) / 2 - float(rowsByReel[reel])) * cell.y, -0.01f});
    copy.Owner().SetActive(true);
  }
}

void PaylinePayTablePage::UpdateData(const app::SlotConfiguration& configuration) {
  for (SceneObject* line : linesRoot->Children()) line->Destroy();
  app::SlotPayLines lines;  // one that counts from both sides comes twice
  for (const auto& line : configuration.payLines)
    if (!std::ranges::count(lines, line)) lines.push_back(line);
  // Without lines there would be zero rows in the grid, and cellFor would divide by zero.
  if (lines.empty()) return;

  // Rows count from 0, so the highest one in use plus one gives the height that all diagrams
  // share.
  int rows = 1;
  for (const auto& line : lines) rows = std::max(rows, 1 + *std::ranges::max_element(line));
  const auto drawn = Owner().Scene()->FindAll<PayLine>(SceneObject::Among::All);
  const auto colorOf = [&](int id) {
    const auto found = std::ranges::find(drawn, id, [](const Ref<PayLine>& line) { return line->lineId; });
    return found == drawn.end() ? Color() : (*found)->color;
  };

  const int count = int(lines.size());
  const auto cellFor = [&](int columns) {
    return Vector2{room.x / float(columns), room.y / float((count + columns - 1) / columns)};
  };
  const auto scaleFor = [&](int columns) {
    const Vector2 cell = cellFor(columns);
    return std::min(cell.x / lineSize.x, cell.y / lineSize.y);
  };
  // Ten lines in a room of 8 by 5, at 4 by 1.25 each, fit at scale 0.4 in one column, 0.8 in two
  // and about 0.67 in three, so two are taken. On a tie the fewer columns stay.
  int columns = 1;
  for (int more = 2; more <= count; ++more)
    if (scaleFor(more) > scaleFor(columns)) columns = more;
  const Vector2 cell = cellFor(columns);

  for (int id = 0; id < count; ++id) {
    PayTableLine& line = SceneObject::Clone(*linePrefab, *linesRoot);
    // Few lines are not blown up beyond the size of the prefab.
    line.Owner().transform.SetScale(std::min(scaleFor(columns), 1.f));
    line.Owner().transform.SetPosition(Vector2{(float(id % columns) + 0.5f) * cell.x - room.x / 2,
                                               room.y / 2 - (float(id / columns) + 0.5f) * cell.y});
    line.Show(id + 1, lines[size_t(id)], rows, colorOf(id));
  }
}

}  // namespace slot_machine
