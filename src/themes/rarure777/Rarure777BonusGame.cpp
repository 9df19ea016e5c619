/*
 * Deals colours to the gems, opens one for each step, and flies the multipliers to the points
 * panel. MakeStep passes a closed gem to Pick, and ShowStep opens it and waits for what it sets
 * off: one flight, or with a collect gem a flight from each closed gem that holds a multiplier.
 * OnLastStep opens what is still closed. ClosedGems links these, matching the closed gems in order
 * with the entries of couldBe.
 */
#include "Rarure777BonusGame.h"

#include <algorithm>
#include <numeric>

#include "engine/World.h"
#include "ui/sound/AudioPlayer.h"

namespace themes::rarure777 {

REGISTER(Rarure777BonusGem)
REGISTER(Rarure777BonusGame)

void Rarure777BonusGem::Init(size_t colour) {
  _isOpened = false;
  // The remainder lets any number of gems share the colours.
  picture->sprite = colours[colour % colours.size()];
  animator->Rebind();
}

void Rarure777BonusGem::ShowReward(const GemStep& step, bool couldBe) {
  _isOpened = true;
  animator->SetBool("couldBe", couldBe);
  if (step.type == GemKind::mult) multiplierText->SetText("x" + std::to_string(step.mult));
  animator->SetTrigger(step.type == GemKind::mult      ? "win"
                       : step.type == GemKind::collect ? "collect"
                                                       : "end");
}

// The colours are spread evenly, and lie anywhere.
void Rarure777BonusGame::Prepare(const Data& data) {
  // Each step and each entry of couldBe needs a gem of its own. The check comes before any gem is
  // reset.
  if (data.played.steps.size() + data.played.couldBe.size() > gems.size())
    throw framework::ArgumentError("There are fewer gems", "couldBe");
  std::vector<size_t> colours(gems.size());
  // The numbers are shuffled and Init takes their remainder: of 12 gems with 5 colours, two
  // colours come three times and three come twice.
  std::iota(colours.begin(), colours.end(), 0);
  for (size_t i = colours.size() - 1; i > 0; --i)
    std::swap(colours[i], colours[size_t(GetWorld().random.Range(0, int(i) + 1))]);
  for (size_t i = 0; i < gems.size(); ++i) gems[i]->Init(colours[i]);
  pointsController->Setup(data.bet);
}

void Rarure777BonusGame::MakeStep(int gem) {
  // A click during a step or on an open gem does nothing; a number outside the list throws.
  if (!IsShowing() && !gems.at(size_t(gem))->IsOpened()) Pick(gem);
}

engine::Task<> Rarure777BonusGame::ShowStep(GemStep step, int index) {
  const auto gem = gems[size_t(index)];
  ui::AudioPlayer::PlayOneShot(openGemSound);
  gem->ShowReward(step, false);
  co_await engine::Seconds(waitAfterGemOpen);
  ui::AudioPlayer::PlayOneShot(step.type == GemKind::mult      ? multiplyerSound
                               : step.type == GemKind::collect ? collectAllSound
                                                               : endSound);
  // Awaited, so that the step lasts until its points are on the panel.
  if (step.type == GemKind::mult) co_await Collect(step.mult, gem);
  if (step.type == GemKind::collect) co_await CollectAll();
}

engine::Task<> Rarure777BonusGame::Collect(int value, engine::Ref<Rarure777BonusGem> gem) {
  co_await flyingFXController->StartRewardAnimationFX(value, gem->Owner().transform.WorldPosition(),
                                                      pointsController->GetPointsPos());
  // Added after the flight, so the panel changes when the reward arrives.
  pointsController->AddPoints(value);
}

auto Rarure777BonusGame::ClosedGems() const -> std::vector<engine::Ref<Rarure777BonusGem>> {
  std::vector<engine::Ref<Rarure777BonusGem>> closed;
  std::ranges::copy_if(gems, std::back_inserter(closed), [](const auto& gem) { return !gem->IsOpened(); });
  return closed;
}

engine::Task<> Rarure777BonusGame::CollectAll() {
  frameAnimator->SetTrigger("win");
  co_await engine::Seconds(waitAfterGemOpen);
  // Taken before the loop, because ShowReward marks gems as opened and the list would shrink.
  const auto closed = ClosedGems();
  const auto couldBe = GetPlayed().couldBe;
  std::vector<engine::TaskHandle> flights;
  for (size_t i = 0; i < std::min(closed.size(), couldBe.size()); ++i) {
    closed[i]->ShowReward(couldBe[i], couldBe[i].type == GemKind::end);
    // The flights start together and are awaited after the loop, so they overlap. Multipliers of 2
    // and 5 add 7 points in all.
    if (couldBe[i].type == GemKind::mult) flights.push_back(Run(Collect(couldBe[i].mult, closed[i])));
  }
  for (const auto& flight : flights) co_await flight;
}

// Those that stay closed show what they would have brought.
void Rarure777BonusGame::OnLastStep() {
  const auto closed = ClosedGems();
  const auto& couldBe = GetPlayed().couldBe;
  // After a collect step CollectAll has already opened these gems. The test for no steps comes
  // first, as back() needs one.
  if (GetPlayed().steps.empty() || GetPlayed().steps.back().type == GemKind::collect) return;
  for (size_t i = 0; i < std::min(closed.size(), couldBe.size()); ++i)
    closed[i]->ShowReward(couldBe[i], true);
}

}  // namespace themes::rarure777
