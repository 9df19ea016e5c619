/*
 * Runs a board with two faces, cards of the wanted figures and rows of game icons. Show() fills
 * both and Arrange() lays them out; after that, finds are played by tasks that first turn the
 * board to the face they need. Each turn goes through TurnTo(), and _isTurning keeps turns, taps
 * and flying icons from getting in each other's way. The wait held in _return leads back to the
 * figures.
 */
#include "TreasureHuntItemsPanel.h"

#include "engine/During.h"
#include "engine/World.h"
#include "engine/motion/Tween.h"
#include "ui/widgets/Rows.h"

namespace events::treasure_hunt {

using namespace engine;

REGISTER(TreasureHuntTask)
REGISTER(TreasureHuntBonus)
REGISTER(TreasureHuntItemsPanel)

static void Empty(SceneObject& place) {
  for (SceneObject* child : place.Children()) child->Destroy();
}

// Is seen best where it just changed.
static void Hop(SceneObject& object) {
  // A hop may start while another runs, so the size is reset first, or quick finds would begin
  // from a swollen one.
  Tween::KillAll(object);
  object.transform.SetScale(1);
  Tween::Sequence({Tween::Scale(object, 1.25f, 0.12), Tween::Scale(object, 1, 0.18)});
}

// --- Figures

void TreasureHuntTask::Show(const TreasureHuntTaskProgress& task,
                            const TreasureHuntWindowItemsFactory& factory) {
  _task = task;
  Empty(*picture);
  factory.Make(task.id, *picture);
  // Covers are children of the picture, so Empty() has already destroyed the old ones. The new
  // ones are added in the order of task.cells, and Light() relies on that: cover i belongs to cell
  // i.
  _covers.clear();
  for (const Cell cell : task.cells) {
    SceneObject& cover = greyCell->Clone(*picture);
    const Vector2 middle{float(cell.x) - float(task.columns - 1) / 2,
                         float(task.rows - 1) / 2 - float(cell.y)};
    cover.transform.SetPosition(middle * cellSize);
    cover.SetActive(!task.IsOpen(cell));
    _covers.push_back(&cover);
  }
  completeView->SetActive(task.finished);
}

void TreasureHuntTask::Light(const std::vector<Cell>& cells) {
  for (size_t i = 0; i < _covers.size(); ++i)
    if (std::ranges::count(cells, _task.cells[i]) > 0) _covers[i]->SetActive(false);
  Hop(*picture);
}

Task<> TreasureHuntTask::Complete() {
  completeView->SetActive(true);
  Hop(*completeView);
  // As long as the hop takes, 0.12 + 0.18 s.
  co_await Seconds(0.3);
}

// --- Games

void TreasureHuntBonus::Show(const TreasureHuntMinigamesProgress& game,
                             const TreasureHuntWindowItemsFactory& factory) {
  // Icons are made anew only for another game or another target; otherwise just their light
  // changes.
  if (_game != game.id || int(_icons.size()) != game.target) {
    for (const auto& icon : _icons) icon->Destroy();
    _icons.clear();
    for (int i = 0; i < game.target; ++i) {
      SceneObject& place = iconPlace->Clone(Owner());
      place.transform.SetPosition(Vector2{(float(i) - float(game.target - 1) / 2) * width, 0});
      place.SetActive(true);
      factory.Make(game.id, place);
      _icons.push_back(&place);
    }
  }
  _game = game.id;
  // The inner max keeps the upper bound from falling below 0, which std::clamp doesn't allow.
  _count = size_t(std::clamp(game.count, 0, std::max(game.target, 0)));
  for (size_t i = 0; i < _icons.size(); ++i) Light(i, i < _count);
}

void TreasureHuntBonus::Light(size_t index, bool isLit) {
  for (const auto& picture : _icons[index]->FindAll<SpriteRenderer>(SceneObject::Among::All)) {
    picture->grey = isLit ? 0 : 1;
    picture->color.a = isLit ? 1 : 0.35f;
  }
}

void TreasureHuntBonus::LightNext() {
  if (_count == _icons.size()) return;
  Light(_count, true);
  Hop(*_icons[_count]);
  ++_count;
}

Vector3 TreasureHuntBonus::NextPlace() const {
  if (_icons.empty()) return Owner().transform.WorldPosition();
  // A full row gives its last icon: with 5 of 5 found, index 4. The empty row is dealt with above,
  // as size() - 1 would wrap around there.
  return _icons[std::min(_count, _icons.size() - 1)]->transform.WorldPosition();
}

// --- The panel

void TreasureHuntItemsPanel::Show(const TreasureHuntEventConfig& now) {
  const auto showTask = [this](TreasureHuntTask& card, const auto& each) { card.Show(each, *factory); };
  const auto showBonus = [this](TreasureHuntBonus& row, const auto& each) { row.Show(each, *factory); };
  _cards = ui::ShowRows(*tasks, *task, now.level->tasks, showTask);
  _rows = ui::ShowRows(*bonuses, *bonus, now.minigames, showBonus);
  Arrange();
}

void TreasureHuntItemsPanel::OnUpdate() {
  if (_arrangedColumns != columns) Arrange();
}

// Cards stand side by side as long as there is room, and then below each other.
void TreasureHuntItemsPanel::Arrange() {
  _arrangedColumns = columns;
  struct Line {
    int width = 0, height = 0;  // in cells
    std::vector<Ref<TreasureHuntTask>> cards;
  };
  std::vector<Line> lines;
  for (const auto& card : _cards) {
    const TreasureHuntTaskProgress& figure = card->Progress();
    // A figure wider than the panel still gets a line, alone. With 4 columns, widths 2, 2 and 3
    // make two lines: 2 + 2 fits exactly, and 3 goes below.
    if (lines.empty() || lines.back().width + figure.columns > columns) lines.emplace_back();
    Line& line = lines.back();
    line.width += figure.columns;
    line.height = std::max(line.height, figure.rows);
    line.cards.push_back(card);
  }
  constexpr float gap = 0.15f;
  // Ends up at half the height of all lines with the gaps between them. Heights 2 and 3 give
  // -0.075 + 1.075 + 1.575 = 2.575, half of 5.15.
  float top = -gap / 2;
  for (const Line& line : lines) top += (float(line.height) + gap) / 2;
  for (const Line& line : lines) {
    float left = -float(line.width) / 2;
    for (const auto& card : line.cards) {
      const float width = float(card->Progress().columns);
      card->Owner().transform.SetPosition(Vector2{left + width / 2, top - float(line.height) / 2} *
                                          task->cellSize);
      left += width;
    }
    top -= float(line.height) + gap;
  }
  const bool isUpright = columns > 4;  // rows of icons stand side by side there, else below each other
  for (size_t i = 0; i < _rows.size(); ++i) {
    // Two rows get places -0.5 and 0.5. Below each other the distance is negative, so the first
    // row comes out on top.
    const float place = float(i) - float(_rows.size() - 1) / 2,
                distance = isUpright ? 3.4f * bonus->width : -1.15f * bonus->width;
    _rows[i]->Owner().transform.SetPosition(isUpright ? Vector2{place * distance, 0}
                                                      : Vector2{0, place * distance});
  }
}

void TreasureHuntItemsPanel::OnDisable() {
  _showsTasks = true;
  _isTurning = false;
  board->transform.SetScale(1);
  tasks->SetActive(true);
  bonuses->SetActive(false);
}

void TreasureHuntItemsPanel::PlaySwitch() {
  if (_isTurning) return;
  // A pending return would otherwise turn the board again soon after the tap. TurnTo() starts a
  // new wait when it shows the games.
  _return.Stop();
  Run(TurnTo(!_showsTasks));
}

Task<> TreasureHuntItemsPanel::TurnTo(bool showsTasks) {
  co_await Until([this] { return !_isTurning; });
  // Checked after the wait, since the turn that was waited for may have brought the wanted face
  // already.
  if (_showsTasks == showsTasks) co_return;
  const During turning(_isTurning);
  co_await Tween::Scale(*board, Vector3{0.02f, 1, 1}, 0.12);
  // The faces change while the board is only 0.02 wide, so the swap isn't seen.
  _showsTasks = showsTasks;
  tasks->SetActive(showsTasks);
  bonuses->SetActive(!showsTasks);
  co_await Tween::Scale(*board, Vector3{1, 1, 1}, 0.16).SetEase(Ease::OutBack);
  if (!showsTasks) ReturnSoon();
}

Task<> TreasureHuntItemsPanel::ReturnToTasks() {
  co_await Seconds(waitInMiniGamesModeDuration);
  // The turn runs as a task of its own, so stopping _return ends only the wait and can't leave the
  // board half turned.
  Run(TurnTo(true));
}

Ref<TreasureHuntTask> TreasureHuntItemsPanel::CardOf(const TreasureHuntTaskProgress& task) const {
  const auto card =
      std::ranges::find_if(_cards, [&](const auto& each) { return each->Progress().IsSame(task); });
  return card == _cards.end() ? nullptr : *card;
}

Task<> TreasureHuntItemsPanel::ActivateItemInTask(TreasureHuntTaskProgress task, std::vector<Cell> cells) {
  co_await TurnTo(true);
  // The card is looked up after the turn, as Show() may have replaced the cards meanwhile.
  // IsSame() compares just id and start, so progress made since doesn't matter.
  if (const auto card = CardOf(task)) card->Light(cells);
}
Task<> TreasureHuntItemsPanel::FinishTask(TreasureHuntTaskProgress task) {
  co_await TurnTo(true);
  if (const auto card = CardOf(task)) co_await card->Complete();
}

Task<> TreasureHuntItemsPanel::CollectIcon(int game, Vector3 from) {
  co_await TurnTo(false);
  // Whether TurnTo() has just begun a wait or an older one is still running, it mustn't turn the
  // row away before ReturnSoon() is called.
  _return.Stop();
  const During flying(_isTurning);  // no tap turns the row away
  const auto row = std::ranges::find(_rows, game, [](const auto& each) { return each->Game(); });
  const auto icon = row == _rows.end() ? nullptr : factory->Make(game, Owner());
  if (icon) {
    constexpr float nearerThanAll = -3;
    icon->Owner().transform.SetWorldPosition(
        {from.x, from.y, Owner().transform.WorldPosition().z + nearerThanAll});
    const auto flight =
        Tween::Move(icon->Owner(), (*row)->NextPlace().Flat(), itemFlyDuration, Tween::Space::World);
    Tween::Scale(icon->Owner(), 0.6f, itemFlyDuration);
    co_await flight.SetEase(Ease::InOutQuad);
    icon->Owner().Destroy();
    (*row)->LightNext();
  }
}

}  // namespace events::treasure_hunt
