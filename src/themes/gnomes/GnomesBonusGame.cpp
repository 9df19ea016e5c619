/*
 * Plays a walk that the reply has already settled, one move for each touch. Parse checks the reply
 * and splits off the starting place, so a bad board is refused before anything is drawn. MakeStep
 * asks the base class for the next move, which comes back through ShowStep: the gnome walks or
 * collides, Collect clears the cell, and Earn flies points to the counter.
 */
#include "GnomesBonusGame.h"

#include <algorithm>

#include "framework/values/Errors.h"
#include "ui/sound/AudioPlayer.h"

namespace themes::gnomes {

REGISTER(GnomesBonusGame)

using engine::Tween;
using framework::FormatError;

constexpr size_t mapSize = 5;

// The picture of a cell: 0 for a wall, 1 to 9 for a gem, -1 for none.
static int PictureOf(const std::string& type) {
  if (type == "pass") return -1;
  if (type == "wall") return 0;
  if (type.size() == 2 && type[0] == 's' && type[1] >= '1' && type[1] <= '9') return type[1] - '0';
  throw FormatError("[GnomesBonusGame]Unknown type: " + type);
}

// After this, steps holds only moves: seven places in the reply become a start and six moves, and
// couldBe is matched to those moves.
GnomesBonusGame::DataProvider GnomesBonusGame::Parse(const framework::JsonObject& data,
                                                     const app::SpinInfo& info) {
  const auto provider = PlayedBonusGame::Parse(data, info);
  GnomesWalk& walk = dynamic_cast<Data&>(*provider).played;
  const auto isWhole = [](const auto& list) { return list.size() == mapSize; };
  if (walk.steps.size() < 2) throw FormatError("[GnomesBonusGame]Error: No steps");
  if (!isWhole(walk.extra.map) || !std::ranges::all_of(walk.extra.map, isWhole))
    throw FormatError("[GnomesBonusGame]Error: Map should be 5x5");
  for (const auto& step : walk.steps)
    if (step.size() != 2) throw FormatError("[GnomesBonusGame]Error: A step needs x and y");
  // Run only for its throw, so that an unknown type can't surface later in Prepare or Collect.
  for (const auto& column : walk.extra.map) std::ranges::for_each(column, PictureOf);
  walk.start = walk.steps.front();
  walk.steps.erase(walk.steps.begin());
  return provider;
}

void GnomesBonusGame::Prepare(const Data& data) {
  pointsController->Setup(data.bet);
  for (size_t y = 0; y < mapSize; ++y)
    for (size_t x = 0; x < mapSize; ++x) {
      // Cells go by row and the map by column: x 3, y 2 is cell 13 but map[3][2].
      const auto& cell = cells.at(x + y * mapSize);
      const int picture = PictureOf(data.played.extra.map[x][y]);
      // A fade from an earlier game would go on changing the colour set below.
      Tween::KillAll(*cell);
      cell->color = {};
      cell->Owner().SetActive(picture >= 0);
      if (picture >= 0) cell->sprite = pictures.at(size_t(picture));
    }
  gnome->Owner().transform.SetPosition(PositionOf(data.played.start));
}

engine::Vector2 GnomesBonusGame::PositionOf(const std::vector<int>& place) const {
  // Rows count downwards while the scene's y grows upwards: with cellSize 1, [3, 0] lies at (1,
  // 2).
  constexpr float middle = float(mapSize - 1) / 2;
  return {(float(place[0]) - middle) * cellSize, (middle - float(place[1])) * cellSize};
}

void GnomesBonusGame::MakeStep() {
  if (!_walk.IsPlaying()) Pick(0);
}

engine::Task<> GnomesBonusGame::ShowStep(std::vector<int> to, int) {
  // StepsLeft no longer counts the move being shown, so the first of six gives 6 - 5 - 1 = 0.
  const size_t index = GetPlayed().steps.size() - StepsLeft() - 1;
  const auto& rewards = GetPlayed().couldBe;
  engine::SceneObject& walker = gnome->Owner();
  // Runs alongside the move, and is awaited at the end so that the step doesn't finish with points
  // still in flight.
  const auto earned = Run(Earn(GetPlayed().extra.rate, walker.transform.WorldPosition()));
  const auto target = PositionOf(to);
  gnome->SetTrigger(target.x < walker.transform.Position().x ? "RunLeft" : "RunRight");
  if (StepsLeft() == 0) {
    co_await RunInto(target);
  } else {
    ui::AudioPlayer::PlayOneShot(moveGnomeSound);
    co_await (_walk = Tween::Move(walker, target, gnomeMoveTime));
  }
  Collect(to);
  co_await Earn(index < rewards.size() ? rewards[index] : 0, walker.transform.WorldPosition());
  co_await earned;
}

engine::Task<> GnomesBonusGame::RunInto(engine::Vector2 obstacle) {
  engine::SceneObject& walker = gnome->Owner();
  const auto from = walker.transform.Position().Flat();
  co_await Tween::Move(walker, Mix(from, obstacle, 0.5f), gnomeCollisionTime);
  ui::AudioPlayer::PlayOneShot(collideGnomeSound);
  gnome->SetTrigger("End");
  co_await Tween::Move(walker, from, gnomeCollisionTime);
}

// A gem is taken, and a wall stays.
void GnomesBonusGame::Collect(const std::vector<int>& place) {
  // The last place may lie off the board, such as [3, -1].
  const int x = place[0], y = place[1], size = int(mapSize);
  if (x < 0 || x >= size || y < 0 || y >= size) return;
  const int picture = PictureOf(GetPlayed().extra.map[size_t(x)][size_t(y)]);
  if (picture < 1) return;
  constexpr int firstRare = 7;
  ui::AudioPlayer::PlayOneShot(picture < firstRare ? gemSound : rareGemSound);
  Tween::Fade(*cells.at(size_t(x + y * size)), 0, 0.3);
}

engine::Task<> GnomesBonusGame::Earn(int64_t points, engine::Vector3 place) {
  if (points < 1) co_return;
  co_await flyingFX->StartRewardAnimationFX(points, place, pointsController->GetPointsPos());
  pointsController->AddPoints(points);
}

}  // namespace themes::gnomes
