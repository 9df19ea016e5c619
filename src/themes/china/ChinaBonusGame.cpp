/*
 * Runs the jar game floor by floor. A pick leads to ShowStep, which opens the jar, reveals what
 * lay in the others, sends coins and multipliers to the points panel and then moves to the next
 * floor if steps are left. _floor ties the scene to the server's couldBe lists, so both must
 * advance together.
 */
#include "ChinaBonusGame.h"

#include <algorithm>

#include "ui/sound/AudioPlayer.h"

namespace themes::china {

REGISTER(ChinaBonusGame)

void ChinaBonusGame::Prepare(const Data& data) {
  _floor = 0;
  floorsController->Init(this);
  if (pointsController) pointsController->Setup(data.bet);
}

void ChinaBonusGame::StartGame() {
  floorsController->ActivateFloor(0);
  PlayedBonusGame::StartGame();
}

void ChinaBonusGame::OpenContainer(int jar) {
  // A pick made while a step is still being shown is dropped, not queued.
  if (!IsShowing()) Pick(jar);
}

std::vector<ChinaBonusStep> ChinaBonusGame::WhatLaysBeside(const ChinaBonusStep& step) const {
  const auto& floors = GetPlayed().couldBe;
  if (size_t(_floor) >= floors.size()) return {};
  auto contents = floors[size_t(_floor)];
  // Only the first equal entry goes: if two jars hold 5 coins and one is opened, the other still
  // counts as missed.
  if (const auto found = std::ranges::find(contents, step); found != contents.end()) contents.erase(found);
  return contents;
}

engine::Task<> ChinaBonusGame::ShowStep(ChinaBonusStep step, int jar) {
  using enum EChinaBonusStepType;
  const auto missed = WhatLaysBeside(step);
  ui::AudioPlayer::PlayOneShot(sphereOpenSound);
  co_await floorsController->OpenJar(jar, step);
  // The flight runs beside the reveal of the missed jars and is awaited further down, so the floor
  // can't change before its points are added.
  const auto flight = Run(FlyToPanel(step, jar));
  co_await floorsController->ShowMissed(jar, missed, sphereActivateDelay);
  if (step.type == all) co_await CollectAll(missed, jar);
  co_await flight;
  if (StepsLeft() > 0) co_await floorsController->ActivateFloor(++_floor);
}

// Only coins and multipliers fly.
engine::Task<> ChinaBonusGame::FlyToPanel(ChinaBonusStep step, int jar) {
  using enum EChinaBonusStepType;
  if (step.type != money && step.type != multiplier) co_return;
  const bool isMoney = step.type == money;
  co_await flyingFXController->StartRewardAnimationFX(
      step.amount, floorsController->GetContainerPosition(jar),
      isMoney ? pointsController->GetPointsPos() : pointsController->GetMultiplayerPos());
  if (isMoney)
    pointsController->AddPoints(step.amount);
  else
    pointsController->SetMultipliyer(step.amount);
}

engine::Task<> ChinaBonusGame::CollectAll(std::vector<ChinaBonusStep> missed, int opened) {
  std::vector<engine::TaskHandle> flights;
  // The missed list has no entry for the opened jar, so indices from there on shift by one. With
  // jar 1 opened, entry 0 flies from jar 0 and entry 1 from jar 2.
  for (int i = 0; i < int(missed.size()); ++i)
    if (missed[size_t(i)].type == EChinaBonusStepType::money)
      flights.push_back(Run(FlyToPanel(missed[size_t(i)], i < opened ? i : i + 1)));
  // All flights have been started by now, so they overlap and this waits for the last.
  for (const auto& flight : flights) co_await flight;
}

}  // namespace themes::china
