/*
 * Checks the data of a bonus game as it is read, then plays it door by door. OpenContainer locks
 * the game and picks a door, and ShowStep shows what was behind it and unlocks the game again.
 * EnterFloor starts each floor with the full list of what its doors hide; ShowStep takes entries
 * out of it, and the rest is shown behind the missed doors.
 */
#include "MusketeersBonusGame.h"

#include "ui/sound/AudioPlayer.h"

namespace themes::musketeers {

REGISTER(MusketeersBonusDoor)
REGISTER(MusketeersBonusGame)

using enum MusketeersBonusStepType;

void House::OnRead(const framework::JsonObject&) {
  const auto require = [](bool holds, const char* fault) {
    if (!holds) throw framework::FormatError(fault);
  };
  constexpr size_t doorsBelow = 5;
  require(!steps.empty(), "Musketeers BG Error: No steps");
  const auto stairsTaken = std::ranges::count(steps, stairs, &MusketeersBonusStep::type);
  // Each stairs step leads to one more floor, so a single one needs two floors. The upper limit
  // keeps the door count below from falling under 1.
  require(couldBe.size() == size_t(stairsTaken) + 1 && couldBe.size() <= doorsBelow,
          "Musketeers BG Error: Floor count mismatch");
  // Five doors on floor 0, four on floor 1, and so on.
  for (size_t floor = 0; floor < couldBe.size(); ++floor)
    require(couldBe[floor].size() == doorsBelow - floor, "Musketeers BG Error: Bad door count");
  size_t floor = 0, opened = 0;
  for (const auto& step : steps) {
    // Counts the doors opened on the current floor, this one included, and starts again after
    // stairs. The floor is tested first, as it is the index for the second test.
    require(floor < couldBe.size() && ++opened <= couldBe[floor].size(),
            "Musketeers BG Error: More steps than doors");
    if (step.type != stairs) continue;
    ++floor;
    opened = 0;
  }
}

void MusketeersBonusDoor::CloseContainer() {
  ContainersBonusContainer::CloseContainer();
  animator->Rebind();
}

void MusketeersBonusGame::Prepare(const Data& data) {
  doorController->Init(this);
  pointsController->Setup(data.bet);
  _isBusy = false;
}

void MusketeersBonusGame::StartGame() {
  chestLabelInBonus->SetText(chest->Text());
  EnterFloor(0);
  PlayedBonusGame::StartGame();
}

void MusketeersBonusGame::EnterFloor(size_t floor) {
  _floor = floor;
  // OnRead has made sure of one floor more than there are stairs, so this index is valid after
  // each of them.
  _closed = GetPlayed().couldBe[floor];
  _openedDoors.clear();
  doorController->ActivateFloor(int(floor));
}

void MusketeersBonusGame::OpenContainer(int door) {
  // Clicks are dropped while a step is being shown and after the last one.
  if (_isBusy || StepsLeft() == 0) return;
  _isBusy = true;
  Pick(door);
}

slot_machine::ContainerContent MusketeersBonusGame::ContentOf(const MusketeersBonusStep& step) const {
  // Without an amount the text stays empty instead of showing 0.
  const std::string amount = step.amount > 0 ? std::to_string(step.amount) : "";
  switch (step.type) {
    case money:
      return {moneyIcon, amount};
    case stairs:
      return {stairsIcon, amount};
    // Needs its full name, since the member chest hides the enumerator here.
    case MusketeersBonusStepType::chest:
      return {chestIcon, chest->Text()};
    case soldier:
      return {soldierIcon, amount};
  }
  return {};
}

// The step is a copy, so it stays valid while the coins fly and another door is already being
// opened.
engine::Task<> MusketeersBonusGame::ShowStep(MusketeersBonusStep step, int door) {
  const bool isChest = step.type == MusketeersBonusStepType::chest;
  _openedDoors.push_back(door);
  if (const auto found = std::ranges::find(_closed, step.type, &MusketeersBonusStep::type);
      found != _closed.end())
    _closed.erase(found);
  ui::AudioPlayer::PlayOneShot(step.type == soldier ? findGuardSound
                               : isChest            ? findChestSound
                                                    : doorOpenSound);
  const auto opening = doorController->OpenContainer(door, ContentOf(step));
  std::vector<slot_machine::ContainerContent> others;
  for (const auto& other : _closed) others.push_back(ContentOf(other));
  co_await opening;
  // The coins are read for the door and for the reward before the chest is emptied; the other way
  // round both would show 0.
  if (isChest) {
    pointsController->AddReward(chest->Coins());
    chest->SetChestValue(0);
  }

  if (step.type == money) {
    _isBusy = false;  // the next door may be opened while the coins fly
    co_await flyingFXController->StartRewardAnimationFX(
        step.amount, doorController->GetContainerPosition(door), pointsController->GetPointsPos());
    pointsController->AddPoints(step.amount);
    co_return;
  }
  co_await doorController->ShowContainerContent(_openedDoors, others, 0);
  // Must follow the showing of the missed doors, because it clears the list of opened ones and
  // replaces _closed.
  if (step.type == stairs) EnterFloor(_floor + 1);
  _isBusy = false;
}

}  // namespace themes::musketeers
