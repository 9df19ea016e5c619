/*
 * Turns train icons on the reels into trains that run along their rows and leave wild rails. Drive
 * works in two rounds: it collects the trains with their tracks and lays rails on all those cells
 * at once, and when the last rail lies it starts all trains together. The rounds share _trains, in
 * which trains refer to each other by index. The train pictures stay after the run until
 * RemoveTrains disposes of them, at the next spin or the next Drive.
 */
#include "ExtraSpinActionCowboyTrains.h"

#include <set>

#include "CowboyRailItem.h"
#include "app/slot/Actions.h"
#include "engine/Finally.h"
#include "engine/motion/Tween.h"
#include "engine/picture/Drawable.h"
#include "slot_machine/actions/SlotUtils.h"
#include "slot_machine/machine/SlotMachineExtension.h"
#include "ui/sound/AudioPlayer.h"

namespace slot_machine {

REGISTER(ExtraSpinActionCowboyTrains)

using app::ItemLocation;
using engine::Task;
using engine::Tween;
namespace Cells = SlotMachineExtension;

// The data of the field is not read: its presence starts the action, and the trains are found by
// the icons on the reels.
std::shared_ptr<app::IAction> ExtraSpinActionCowboyTrains::Parse(const framework::JsonObject&,
                                                                 const app::SpinInfo& info) {
  return std::make_shared<app::CoroutineAction>([this, machine = info.machine] { return Drive(machine); },
                                                this);
}

bool ExtraSpinActionCowboyTrains::OnSpinStart(const app::SpinInfo&, app::IExtraSpinActionsContext&) {
  RemoveTrains();
  return false;
}

void ExtraSpinActionCowboyTrains::RemoveTrains() {
  // The list is emptied before the items are disposed of. A train that has not started yet has
  // neither item nor reel and is passed over.
  for (const auto& train : std::exchange(_trains, {}))
    if (train.item && train.reel) train.reel->DisposeItem(train.item);
}

Task<> ExtraSpinActionCowboyTrains::Drive(Machine machine) {
  RemoveTrains();
  AddTrains(*machine, leftToRigthTrainItemId, 1);
  AddTrains(*machine, rigthToLeftTrainItemId, -1);

  // Tracks of trains in the same row can overlap. The set lets each cell get one rail only, even
  // if two trains cross it.
  std::set<std::pair<int, int>> cells;
  std::vector<engine::TaskHandle> tasks;
  for (const auto& train : _trains)
    for (const auto& cell : train.track)
      if (cells.emplace(cell.reelNumber, cell.windowPos).second) tasks.push_back(Run(LayRail(machine, cell)));
  // All rails have to lie before a train starts, since LightRails looks for them in the cells. The
  // exchange also leaves the list empty for the second round.
  for (const auto& task : std::exchange(tasks, {})) co_await task;

  for (size_t number = 0; number < _trains.size(); ++number) tasks.push_back(Run(MoveTrain(machine, number)));
  for (const auto& task : tasks) co_await task;
}

void ExtraSpinActionCowboyTrains::AddTrains(const app::ISlotMachine& machine, int itemId, int direction) {
  auto starts = Cells::GetItemsLocation(machine, itemId);
  if (onlyLastOfRow) {
    // Compares with a copy of the list, because erase_if moves elements about while it works. Of
    // starts on reels 0 and 2 in one row, only that on reel 2 stays, whichever the direction.
    const auto isFollowed = [all = starts](const ItemLocation& start) {
      return std::ranges::any_of(all, [&](const ItemLocation& other) {
        return other.windowPos == start.windowPos && other.reelNumber > start.reelNumber;
      });
    };
    std::erase_if(starts, isFollowed);
  }
  for (const auto& start : starts) {
    Train train{start, direction, {}};
    // The track begins with the train's own cell. On five reels, a train at reel 1 gets 1, 2, 3, 4
    // to the right or 1, 0 to the left.
    for (int reel = start.reelNumber; reel >= 0 && reel < machine.ReelsCount(); reel += direction)
      train.track.emplace_back(reel, start.windowPos);
    _trains.push_back(std::move(train));
  }
}

// The rail appears over the icon and takes its place.
Task<> ExtraSpinActionCowboyTrains::LayRail(Machine machine, ItemLocation cell) {
  const auto rail = Cells::CreateItem(*machine, cell, railItemId);
  const auto pictures = rail->GameObject().FindAll<engine::Drawable>();
  // When the fade is over, the temporary rail gives way to a real item of the cell. Before that
  // the rail only lies over the old icon and is not the item that GetItem is asked for.
  const engine::Finally replace([=, id = railItemId] {
    if (!machine || !rail) return;  // the scene is left
    for (const auto& picture : pictures) picture->color.a = 1;
    Cells::DisposeItem(*machine, cell, rail);
    Cells::ReplaceItem(*machine, cell, id);
  });
  // A little nearer than the icon, so that the rail fades in over it.
  rail->GameObject().transform.Move({0, 0, -0.1f});
  for (const auto& picture : pictures) {
    picture->color.a = 0;
    Tween::Fade(*picture, 1, crossFadeDuration).SetEase(crossFadeEase);
  }
  co_await engine::Seconds(crossFadeDuration);
}

// Distance is measured along the train's own direction, so one that lies behind it comes out
// negative and is skipped. A train to the right on reel 1 and one to the left on reel 4 both get
// 3. If canMeet is off, the loop does not run and there is no opponent.
std::optional<size_t> ExtraSpinActionCowboyTrains::FindOpponent(size_t number) const {
  const Train& train = _trains[number];
  std::optional<size_t> nearest;
  int nearestDistance = 0;
  for (size_t other = 0; canMeet && other < _trains.size(); ++other) {
    const auto& [start, direction, track, reel, item] = _trains[other];
    const int distance = (start.reelNumber - train.start.reelNumber) * train.direction;
    if (start.windowPos != train.start.windowPos || direction == train.direction || distance < 0) continue;
    if (nearest && nearestDistance <= distance) continue;
    nearest = other;
    nearestDistance = distance;
  }
  return nearest;
}

Task<> ExtraSpinActionCowboyTrains::MoveTrain(Machine machine, size_t number) {
  // The reference and the indices point into _trains, which Drive has filled completely before the
  // first train starts.
  Train& train = _trains[number];
  const auto opponent = FindOpponent(number);
  const auto from = machine->GetItem(train.start)->GameObject().transform.WorldPosition();
  // Without an opponent the train runs this many reels from wherever it starts, so it can go on
  // past the end of its track.
  float reels = float(targetReelOffset);
  auto passed = train.track;
  std::vector<ItemLocation> rest;  // lights up when two have met
  if (opponent) {
    const auto& other = _trains[*opponent].start;
    // Each of the two covers half of the way: from reels 1 and 4 that is 1.5 reels. The cells from
    // the middle on are taken out of the timed lighting and kept for after the bang.
    reels = float(std::abs(other.reelNumber - train.start.reelNumber)) / 2;
    const auto middle = std::ranges::find(passed, ItemLocation::Center(train.start, other));
    rest.assign(middle, passed.end());
    passed.erase(middle, passed.end());
  }
  const float distance = reels * Cells::CalculateItemWidth(*machine) * float(train.direction);

  // The reel is remembered along with the item, as RemoveTrains needs both to dispose of it.
  train.reel = Cells::GetReels(*machine).at(size_t(train.start.reelNumber));
  train.item = train.reel->CreateItem(train.direction > 0 ? leftToRigthSystemTrainItemId
                                                          : rigthToLeftSystemTrainItemId);
  auto& picture = train.item->GameObject();
  picture.transform.SetWorldPosition(from -
                                     engine::Vector3{0, 0, nearerByRow * float(train.start.windowPos)});
  ui::AudioPlayer::PlayOneShot(trainMoveSound);
  // Runs beside the movement at the same pace, one cell per oneCellMoveDuration. With the
  // defaults, a train that meets nobody takes 5 * 0.6 = 3 seconds.
  const auto lights = Run(LightRails(machine, passed, oneCellMoveDuration));
  co_await Tween::MoveX(picture, from.x + distance, reels * oneCellMoveDuration, Tween::Space::World);
  // If trains 0 and 1 have each other as opponents, only 0 makes the bang. If trains run right
  // from reels 0 and 1 towards one from reel 4, the latter's opponent is that on reel 1, so the
  // one from reel 0 makes a bang of its own.
  if (opponent) {
    // Both see the same bang, unless the other one has met somebody else before.
    if (FindOpponent(*opponent) != number || number < *opponent)
      Explode(from + engine::Vector3{distance, 0, -0.9f});
    // A delay of 0 lights all the remaining rails at once.
    co_await LightRails(machine, rest, 0);
    co_await engine::Seconds(0.3);
  }
  co_await lights;
}

// The cells are taken by value, so the coroutine keeps its own list while it waits.
Task<> ExtraSpinActionCowboyTrains::LightRails(Machine machine, std::vector<ItemLocation> cells,
                                               float delay) {
  for (const auto& cell : cells) {
    // A cell that holds no rail is passed over but still takes its share of the time, which keeps
    // the lights in step with the train.
    if (const auto rail = machine->GetItem(cell)->GameObject().Get<CowboyRailItem>()) rail->ShowWild();
    if (delay > 0) co_await engine::Seconds(delay);
  }
}

void ExtraSpinActionCowboyTrains::Explode(engine::Vector3 place) {
  ui::AudioPlayer::PlayOneShot(expllosionSound);
  // The effect runs on its own and no train waits for it. Without a model there is only the sound.
  if (explosion) Run(SlotUtils::ShowEffect(explosion, &Owner(), place, explosionDuration));
}

}  // namespace slot_machine
