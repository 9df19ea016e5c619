/*
 * Builds the meadow from copies of a tile model and keeps it in step with a level. Show() starts
 * afresh: it makes new tiles when the map's size has changed, drops the old figures and sets each
 * tile open or closed. Open() follows a step: it adds what was found and then lifts the turf above
 * it. Both place figures through ShowFound() and Put(), which keep one for each upper left cell.
 * Tiles and the map's size come from Show(), so it has to be called first.
 */
#include "TreasureHuntField.h"

#include <fmt/format.h>

#include "engine/World.h"
#include "engine/motion/Tween.h"
#include "ui/texts/Number.h"

namespace events::treasure_hunt {

using namespace engine;

REGISTER(TreasureHuntFigure)
REGISTER(TreasureHuntWindowItemsFactory)
REGISTER(TreasureHuntClosedTile)
REGISTER(TreasureHuntField)

Task<> TreasureHuntFigure::Blink() {
  Tween::KillAll(Owner());
  const Vector3 size = Owner().transform.Scale();
  // The sequence takes 2 + 1 + 1 + 1 + 1 steps, so sixths make it last blinkAnimationDuration: 0.1
  // s a step for 0.6 s. It swings about the angle the figure already has.
  const float angle = Owner().transform.Angle(), step = blinkAnimationDuration / 6;
  const auto end =
      Tween::Sequence({Tween::Scale(Owner(), size * 1.16f, step * 2).SetEase(Ease::OutBack),
                       Tween::Turn(Owner(), angle + 5, step), Tween::Turn(Owner(), angle - 5, step),
                       Tween::Turn(Owner(), angle, step), Tween::Scale(Owner(), size, step)});
  co_await end;
}

void TreasureHuntFigure::ShowPercent(double percent) {
  if (percentLabel) percentLabel->SetText("+" + ui::Decimal(percent) + "%");
}

Ref<TreasureHuntFigure> TreasureHuntWindowItemsFactory::Make(int id, SceneObject& place) const {
  const auto model = std::ranges::find(figures, id, [](const auto& figure) { return figure->itemId; });
  if (model == figures.end()) {
    framework::Log::Warning("Figure with id {0} is not found", id);
    return nullptr;
  }
  TreasureHuntFigure& figure = SceneObject::Clone(**model, place);
  figure.Owner().transform.SetPosition(Vector3());
  figure.Owner().SetActive(true);
  return &figure;
}

// --- Tiles

void TreasureHuntClosedTile::Show(bool isClosed) {
  // Puts back what Lift() and Grow() change, so that a tile can serve the next level. Tweens of
  // both the object and the renderer are stopped first, or they would go on changing what is reset
  // here.
  SceneObject& object = turf->Owner();
  Tween::KillAll(object);
  Tween::KillAll(*turf);
  object.transform.SetPosition(Vector2());
  object.transform.SetAngle(0);
  object.transform.SetScale(1);
  turf->color.a = 1;
  object.SetActive(isClosed);
  touch->SetEnabled(isClosed);
}

void TreasureHuntClosedTile::Grow(double delay) {
  turf->Owner().transform.SetScale(0);
  Tween::Scale(turf->Owner(), 1, 0.3).SetEase(Ease::OutBack).SetDelay(delay);
}

void TreasureHuntClosedTile::Lift(bool isFromChest) {
  SceneObject& object = turf->Owner();
  if (!object.IsActive()) return;
  // Touch goes off at once, not when the turf is gone: IsClosed() reads it, so Shows() already
  // agrees with a level where this cell is open.
  touch->SetEnabled(false);
  constexpr double duration = 0.42;
  const float way = isFromChest ? -1 : 1;
  Tween::Move(object, Vector2{0.5f * way, 0.9f}, duration).SetEase(Ease::OutQuad);
  Tween::Turn(object, -50 * way, duration);
  Tween::Scale(object, 0.75f, duration);
  Tween::Fade(*turf, 0, duration).SetEase(Ease::InQuad).OnEnd([object = Ref<SceneObject>(&object)] {
    if (object) object->SetActive(false);
  });
  if (earth) earth->Burst(7);
}

// --- The meadow

// Cells are counted from the upper left one, and the object stands in the middle of all.
Vector2 TreasureHuntField::Middle(Vector2 cell) const {
  // With 5 by 5 cells of 1.5, cell 0,0 lies at -3,3 and cell 4,4 at 3,-3. Fractions are allowed,
  // as the middle of a figure may fall between cells.
  return Vector2{cell.x - float(_columns - 1) / 2, float(_rows - 1) / 2 - cell.y} * cellSize;
}
TreasureHuntClosedTile& TreasureHuntField::TileAt(Cell cell) const {
  return *_tiles.at(size_t(cell.y * _columns + cell.x));
}
Vector3 TreasureHuntField::PlaceOf(Cell cell) const { return TileAt(cell).Owner().transform.WorldPosition(); }
Vector3 TreasureHuntField::MiddleOf(Cell place) const {
  const auto found = _figures.find({place.x, place.y});
  return found == _figures.end() ? PlaceOf(place) : found->second->Owner().transform.WorldPosition();
}

void TreasureHuntField::MakeTiles(const TreasureHuntEventLevel& level) {
  for (const auto& old : _tiles) old->Owner().Destroy();
  _tiles.clear();
  _rows = int(level.map.size());
  _columns = int(level.map[0].size());
  // The longer side fills the whole: 6 rows of 5 cells with the default sizes give 7.5 / 1.5 / 6,
  // a scale of about 0.83.
  Owner().transform.SetScale(side / cellSize / float(std::max(_rows, _columns)));
  for (int y = 0; y < _rows; ++y)
    for (int x = 0; x < _columns; ++x) {
      TreasureHuntClosedTile& one = SceneObject::Clone(*tile, Owner());
      one.Owner().name = fmt::format("{}{}", char('A' + x), y + 1);  // as on a chessboard
      one.Owner().transform.SetPosition(Middle({float(x), float(y)}));
      one.Owner().SetActive(true);
      // The look depends on the cell alone, so it stays the same whenever tiles are made again.
      // With 3 looks, cell 2,1 gives 37 % 11 = 4, then look 1.
      if (!one.looks.empty())
        one.turf->sprite = one.looks[size_t(x * 7 + y * 13 + x * y * 5) % 11 % one.looks.size()];
      _tiles.push_back(&one);
    }
}

void TreasureHuntField::Show(const TreasureHuntEventLevel& level, const std::function<void(Cell)>& onTap) {
  if (_rows != int(level.map.size()) || _columns != int(level.map[0].size())) MakeTiles(level);
  for (const auto& [place, figure] : _figures) figure->Owner().Destroy();
  _figures.clear();
  ShowFound(level);
  for (int y = 0; y < _rows; ++y)
    for (int x = 0; x < _columns; ++x) {
      TileAt({x, y}).Show(level.At({x, y}) == CLOSED_ID);
      TileAt({x, y}).onTap = [onTap, x, y] { onTap({x, y}); };
    }
}

bool TreasureHuntField::Shows(const TreasureHuntEventLevel& level) const {
  for (int y = 0; y < _rows; ++y)
    for (int x = 0; x < _columns; ++x)
      if (!level.Has({x, y}) || TileAt({x, y}).IsClosed() != (level.At({x, y}) == CLOSED_ID)) return false;
  return true;
}

void TreasureHuntField::Grow() {
  // The delay grows with column plus row, as a wave from the upper left corner: cell 2,1 waits
  // 0.09 s.
  for (int i = 0; i < int(_tiles.size()); ++i) _tiles[size_t(i)]->Grow(0.03 * (i % _columns + i / _columns));
}

void TreasureHuntField::Open(const TreasureHuntEventLevel& level, const std::vector<Cell>& cells,
                             bool isFromChest) {
  ShowFound(level);
  for (const Cell cell : cells) TileAt(cell).Lift(isFromChest);
}

// What turf still covers isn't seen, so a figure is whole from its first cell on.
void TreasureHuntField::ShowFound(const TreasureHuntEventLevel& level) {
  constexpr float angles[] = {0, -90, 180, 90};
  for (const TreasureHuntTaskProgress& task : level.tasks) {
    if (task.open.empty()) continue;
    const bool isUpright = task.rotation % 2 != 0;
    // An odd number of quarters swaps the sides. A figure of 3 columns and 2 rows, turned once at
    // start 1,1, covers 2 by 3 cells around the middle 1.5,2.
    const Vector2 size{float(isUpright ? task.rows : task.columns),
                       float(isUpright ? task.columns : task.rows)};
    const Vector2 middle = Vector2{float(task.start.x), float(task.start.y)} + (size - Vector2{1, 1}) / 2;
    Put(task.id, task.start, middle, angles[task.rotation], 0);
  }
  for (int y = 0; y < _rows; ++y)
    for (int x = 0; x < _columns; ++x)
      if (const int id = level.At({x, y}); id >= 100)
        Put(id, {x, y}, {float(x), float(y)}, 0, level.BonusAt({x, y}));
}

void TreasureHuntField::Put(int id, Cell place, Vector2 middle, float angle, double percent) {
  constexpr float aboveHoles = -0.2f;
  // The lookup adds an empty entry for a new place. When the factory has no such model it is
  // erased again, because Blink(), BlinkAll() and MiddleOf() use an entry without checking it.
  auto& figure = _figures[{place.x, place.y}];
  if (figure) return;
  figure = factory->Make(id, Owner());
  if (!figure) return void(_figures.erase({place.x, place.y}));
  const Vector2 at = Middle(middle);
  figure->Owner().transform.SetPosition({at.x, at.y, aboveHoles});
  figure->Owner().transform.SetAngle(angle);
  figure->ShowPercent(percent);
}

Task<> TreasureHuntField::Blink(Cell place) {
  const auto found = _figures.find({place.x, place.y});
  if (found != _figures.end()) co_await found->second->Blink();
}

Task<> TreasureHuntField::BlinkAll(int id) {
  // All begin together and only then are waited for, so this takes as long as the slowest figure,
  // not the sum.
  std::vector<TaskHandle> blinking;
  for (const auto& [place, figure] : _figures)
    if (figure->itemId == id) blinking.push_back(figure->Run(figure->Blink()));
  for (const TaskHandle& one : blinking) co_await one;
}

}  // namespace events::treasure_hunt
