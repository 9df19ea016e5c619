/*
 * Shows a bonus game whose outcome the server has already settled; chance here only decides how
 * long the reels turn. OnRead refuses data that couldn't be shown, Prepare fills the labels, and
 * PlayTurns takes the turns one by one without the player. Within a turn the reels stop first,
 * then the light, and a win flies to the points last.
 */
#include "FruitCocktailBonusGame.h"

#include "engine/Finally.h"
#include "engine/World.h"
#include "slot_machine/icons/BaseReelItem.h"
#include "ui/sound/AudioPlayer.h"

namespace themes::fruitcocktail {

REGISTER(FruitCocktailBonusGame)

using ui::AudioPlayer;

// Runs when the fields are filled, and throws before anything is shown. The code below relies on
// these checks when it uses items as indexes.
void FruitCocktailBonusData::OnRead(const framework::JsonObject&) {
  const auto require = [](bool holds, const char* fault) {
    if (!holds) throw framework::FormatError(std::string("[FruitCocktailBonusGameImplementation] ") + fault);
  };
  constexpr int fruits = 7;
  const auto isFruit = [](int item) { return 1 <= item && item <= fruits; };
  require(!steps.empty() && !steps.front().empty(), "Wrong number of steps");
  require(extra.paytable.size() == fruits, "Paytable is invalid");
  require(extra.edge.size() == 20 && std::ranges::all_of(extra.edge, isFruit), "Edge is invalid");
  // Prepare writes row by row, so the lowest icon has to come first to reach the first label.
  std::ranges::sort(extra.paytable, {}, &Row::icon);
  for (const auto& turn : steps)
    for (const auto& [slot, table, rate] : turn) {
      require(slot.size() == 3 && std::ranges::all_of(slot, isFruit), "Slot is invalid");
      // The exit isn't on the edge but in the frame's corners. Any other item must be on the edge,
      // or Stop would throw in the middle of a turn.
      require(table == FruitCocktailBonusGameFrame::exit || std::ranges::count(extra.edge, table) > 0,
              "Table is invalid");
      // ShowWin takes the first matching reel, so there must be one: slot 3, 5, 3 with table 3 may
      // pay, with table 4 it may not.
      require(rate < 1 || std::ranges::count(slot, table) > 0, "Item in spin was not found");
    }
}

void FruitCocktailBonusGame::Prepare(const Data& data) {
  const auto& table = data.played.extra;
  pointsController->Setup(data.bet);
  frame->ShowData(table.edge);
  for (size_t i = 0; i < paytable.size(); ++i)
    paytable[i]->SetText("x" + std::to_string(table.paytable.at(i).rate));
  turnLabel->SetText(std::to_string(data.played.steps.size()));
}

void FruitCocktailBonusGame::StartGame() { Run(PlayTurns()); }

engine::Task<> FruitCocktailBonusGame::PlayTurns() {
  co_await ShowForAWhile(startAnimation, startAnimationLength);
  for (bool isFirst = true; StepsLeft() > 0; isFirst = false) {
    // Run and not awaited, so the label plays while the turn is already beginning.
    if (!isFirst) Run(ShowForAWhile(turnLabelAnim, turnLabelAnimLength));
    turnLabel->SetText(std::to_string(StepsLeft()));
    Pick(0);
    co_await engine::Until([this] { return !IsShowing(); });
  }
}

engine::Task<> FruitCocktailBonusGame::ShowForAWhile(engine::Ref<engine::SceneObject> object, float seconds) {
  object->SetActive(true);
  co_await engine::Seconds(seconds);
  object->SetActive(false);
}

// The turn is taken by value, because spin refers into it across all the waits.
engine::Task<> FruitCocktailBonusGame::ShowStep(Step turn, int) {
  for (size_t i = 0; i < turn.size(); ++i) {
    const auto& spin = turn[i];
    frame->Spin();
    co_await TurnReels(spin.slot);
    co_await frame->Stop(spin.table);
    // The place in the list ends a turn, not the item on which the light stops.
    const bool isOver = i + 1 == turn.size();
    if (isOver) frame->PlaySelectAnimation();
    AudioPlayer::PlayOneShot(isOver ? exitSound : frameStopSound);
    if (spin.rate < 1)
      co_await engine::Seconds(1);
    else
      co_await ShowWin(spin);
  }
}

engine::Task<> FruitCocktailBonusGame::TurnReels(std::vector<int> result) {
  AudioPlayer::PlayLooped(slotMusic, ui::Channels::BackgroundOverrideMusic, true);
  // Ends the music however the coroutine is left, by an exception as well.
  const engine::Finally endMusic([] { AudioPlayer::FadeOutAndStop(ui::Channels::BackgroundOverrideMusic); });
  std::vector<std::shared_ptr<app::IStoppableAction>> turning;
  for (const auto& reel : reels) {
    turning.push_back(reel->Owner().Get<slot_machine::SeparateReelSpinAnimation>()->CreateAnimation());
    turning.back()->Play();
  }
  co_await engine::Seconds(GetWorld().random.Range(minSpinTime, maxSpinTime));
  for (size_t i = 0; i < reels.size(); ++i) {
    // The result is set before the reel is told to stop. Each reel comes to rest before the next
    // one is stopped.
    reels[i]->SetSpinResult(result.at(i));
    turning[i]->Stop();
    co_await engine::Until([&] { return !turning[i]->InProgress(); });
  }
}

engine::Task<> FruitCocktailBonusGame::ShowWin(FruitCocktailSpin spin) {
  std::vector<engine::Ref<app::IReelItem>> matches;
  // With slot 3, 5, 3 and table 3 the first and the last fruit play, and the points fly from the
  // first.
  for (const auto& reel : reels)
    if (const auto fruit = reel->Visual()->GetItem(0, 0); fruit->ItemId() == spin.table)
      matches.push_back(fruit);
  for (const auto& fruit : matches) slot_machine::ReelItemExtension::PlayAnimation(*fruit);
  AudioPlayer::PlayOneShot(matchSound);
  co_await engine::Seconds(0.6);
  co_await flyingFXController->StartRewardAnimationFX(
      spin.rate, matches.front()->GameObject().transform.WorldPosition(), pointsController->GetPointsPos());
  AudioPlayer::PlayOneShot(addPointsSound);
  pointsController->AddPoints(spin.rate);
  co_await ShowForAWhile(pointAnim, pointAnimLength);
}

}  // namespace themes::fruitcocktail
