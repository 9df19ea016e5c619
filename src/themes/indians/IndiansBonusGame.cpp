/*
 * Plays a bonus game whose sequence of matches and misses is already fixed in Dreams and checked
 * on reading. StartGame lays out the pole, then ClickOnSector passes each new bead to Pick, and
 * ShowStep colours it and moves either the climb or the lamps. The pole's two indices hold the
 * progress, and the set of touched beads tells ShowOthers which ones remain to be revealed.
 */
#include "IndiansBonusGame.h"

#include "engine/World.h"
#include "ui/sound/AudioPlayer.h"
#include "ui/texts/Number.h"

namespace themes::indians {

REGISTER(IndiansBonusGameTotem)
REGISTER(IndiansBonusGame)

void Dreams::OnRead(const framework::JsonObject&) {
  const auto require = [](bool holds, const char* fault) {
    if (!holds) throw framework::FormatError(fault);
  };
  // The climb starts on the first of ten heights, so nine matches reach the last, index 9. A tenth
  // would lead past the end of the pole.
  constexpr int mostMatches = 9, mostMisses = 4;
  require(!steps.empty(), "Indians BG Error: No steps");
  require(steps.size() <= 15, "Indians BG Error: Too many steps");
  require(couldBe.size() == 10, "Indians BG Error: Wrong rewards count in totem");
  const auto matches = std::ranges::count(steps, true), misses = std::ssize(steps) - matches;
  require(matches <= mostMatches, "Indians BG Error: Too many matches");
  // A game ends by its fourth miss or its ninth match. Two matches and four misses pass if the
  // last step is a miss; one match and one miss fail, as the game would stop halfway.
  if (misses == mostMisses)
    require(matches == mostMatches || !steps.back(), "Indians BG Error: Last step is not false");
  else
    require(matches == mostMatches, "Indians BG Error: Wrong ammount of error steps");
}

// --- The pole

void IndiansBonusGameTotem::StartGame(const std::vector<int>& points) {
  // Slots and points share an index. Since Dreams demands ten values, the pole needs ten slots.
  if (points.size() != slots.size())
    throw framework::ArgumentError("[Totem]Points count doesn't match labels count");
  _points = points;
  _selectedSlot = _lampsOut = 0;
  for (size_t i = 0; i < slots.size(); ++i) {
    slots[i]->Owner().Find<engine::TextMesh>()->SetText(ui::Number(points[i]));
    slots[i]->SetTrigger(i == 0 ? "orange" : "blue");
  }
  for (const auto& lamp : lamps) lamp->SetTrigger("reset");
}

void IndiansBonusGameTotem::SelectNextSlot() {
  ui::AudioPlayer::PlayOneShot(slotSelectSound);
  // The slot being left turns green, then the index moves on and the next turns orange. There must
  // be a slot above, which the limit of nine matches ensures.
  slots[_selectedSlot++]->SetTrigger("green");
  slots[_selectedSlot]->SetTrigger("orange");
}

void IndiansBonusGameTotem::SelectRedLight() {
  ui::AudioPlayer::PlayOneShot(lampSelectSound);
  // With all lamps out a further miss is heard but changes nothing.
  if (_lampsOut < lamps.size()) lamps[_lampsOut++]->SetTrigger("fail");
}

static engine::Vector3 PlaceOf(const std::vector<engine::Ref<engine::Animator>>& things, size_t index) {
  // Past the end the last thing is taken: on the top slot of ten, index 10 becomes 9.
  return things[std::min(index, things.size() - 1)]->Owner().transform.WorldPosition();
}
engine::Vector3 IndiansBonusGameTotem::NextSlotPosition() const { return PlaceOf(slots, _selectedSlot + 1); }
engine::Vector3 IndiansBonusGameTotem::SelectedSlotPosition() const { return PlaceOf(slots, _selectedSlot); }
engine::Vector3 IndiansBonusGameTotem::NextLampPosition() const { return PlaceOf(lamps, _lampsOut); }

void IndiansBonusGameTotem::PlayGameOverAnimation() { Run(EndLamps()); }

engine::Task<> IndiansBonusGameTotem::EndLamps() {
  for (const auto& lamp : lamps) {
    lamp->SetTrigger("over");
    co_await engine::Seconds(gameOverAnimationLampsDelay);
  }
}

// --- The net

void IndiansBonusGame::Prepare(const Data& data) {
  _touched.clear();
  pointsController->Setup(data.bet);
}

void IndiansBonusGame::StartGame() {
  for (const auto& sector : sectors) sector->SetTrigger("reset");
  // The pole comes first, because the starting points are read from its lowest slot.
  totem->StartGame(GetPlayed().couldBe);
  pointsController->SetPoints(totem->SelectedPoints());
  PlayedBonusGame::StartGame();
}

void IndiansBonusGame::ClickOnSector(int sector) {
  // The steps are checked before the insertion, so a bead touched too late is not marked and
  // ShowOthers still reveals it. Inserting a bead twice fails, which ignores the second touch.
  if (StepsLeft() == 0 || !_touched.insert(sector).second) return;
  Pick(sector);
}

engine::Task<> IndiansBonusGame::ShowStep(bool isMatch, int sector) {
  ui::AudioPlayer::PlayOneShot(isMatch ? blueSectorSound : redSectorSound);
  const auto& touched = sectors[size_t(sector)];
  touched->SetTrigger(isMatch ? "blue" : "red");
  co_await engine::Seconds(0.2);
  const engine::Ref<engine::SceneObject> sparks = &(isMatch ? blueParticles : redParticles)->Clone(Owner());
  // The target is taken while the pole still stands at the old height, hence the next slot or
  // lamp. It changes only after the sparks have arrived.
  co_await StartRewardAnimation(sparks,
                                {.from = touched->Owner().transform.WorldPosition(),
                                 .to = isMatch ? totem->NextSlotPosition() : totem->NextLampPosition(),
                                 .duration = particlesFlyTime});
  sparks->Destroy();
  if (!isMatch) {
    totem->SelectRedLight();
    co_return;
  }
  // From here on the selected slot is the one just reached, so both its points and its position
  // belong to the new height.
  totem->SelectNextSlot();
  const int points = totem->SelectedPoints();
  co_await flyingFX->StartRewardAnimationFX(points, totem->SelectedSlotPosition(),
                                            pointsController->GetPointsPos());
  // The points shown never fall, even if a height is worth less than the one before.
  pointsController->SetPoints(std::max<int64_t>(points, pointsController->GetPoints()));
}

// What they could have been.
engine::Task<> IndiansBonusGame::ShowOthers() {
  // The net is filled up to ten matches and five misses. After two matches and four misses, 8 and
  // 1 are left for the nine untouched beads of fifteen.
  int64_t matchesLeft = 10 - std::ranges::count(GetPlayed().steps, true);
  int64_t missesLeft = 5 - std::ranges::count(GetPlayed().steps, false);
  for (size_t i = 0; i < sectors.size(); ++i) {
    if (_touched.contains(int(i))) continue;
    co_await engine::Seconds(sectorAnimationDuration / 5);
    // Once one kind is used up, the rest take the other; until then chance decides.
    const bool isMatch = missesLeft <= 0 || (matchesLeft > 0 && GetWorld().random.Range(0, 2) == 0);
    --(isMatch ? matchesLeft : missesLeft);
    sectors[i]->SetTrigger(isMatch ? "not_match_blue" : "not_match_red");
  }
}

}  // namespace themes::indians
