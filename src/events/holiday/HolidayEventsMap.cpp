/*
 * Draws the board from the event's map and plays throws of the dice on it. Dice starts Roll, which
 * gets the outcome from the event and lets Walk move the hero and show the prizes. Meanwhile
 * _isRolling holds back UpdateMap, so new data can't move the hero in the middle of a walk; Roll
 * draws the newest state itself at the end.
 */
#include "HolidayEventsMap.h"

#include <algorithm>

#include "engine/During.h"
#include "engine/World.h"
#include "engine/touch/Touches.h"
#include "ui/sound/AudioPlayer.h"
#include "ui/texts/Number.h"
#include "ui/texts/ShortNumber.h"

namespace events::holiday {

using namespace engine;
using ui::AudioPlayer;

REGISTER(HolidayEventsMapPoint)
REGISTER(HolidayEventsMapView)
REGISTER(HolidayEventsMap)

static std::string ShortNumber(int64_t value) { return ui::ShortNumber(value, 2); }

// --- What is seen

void HolidayEventsMapPoint::Show(const EventMapCell& cell) {
  // A type other than these two shows neither picture and leaves the amount blank.
  dices->SetActive(cell.type == "dice");
  coins->SetActive(cell.type == "coins");
  const bool hasPrize = dices->IsActive() || coins->IsActive();
  amount->SetText(hasPrize ? ShortNumber(cell.amount) : "");
}

void HolidayEventsMapPoint::SetPassed(bool isPassed) {
  prize->SetActive(!isPassed);
  passed->SetActive(isPassed);
}

void HolidayEventsMapView::UpdateData(const EventMap& map) {
  const size_t count = std::min(map.map.size(), mapSlots.size());
  for (size_t cell = 0; cell < count; ++cell) {
    mapSlots[cell]->Show(map.map[cell]);
    mapSlots[cell]->SetPassed(int(cell) < map.position);
  }
  // Comes after the loop, which has switched this prize on again: the hero's own cell isn't
  // passed, but its prize is taken.
  PointAt(map.position).TakePrize();
  ShowDices(map.dices);
  chestMult->SetText("×" + std::to_string(map.level));
  // A reward of 6000 at level 3 reads ×3 beside 2000; level 0 would divide by zero.
  chestValue->SetText(ui::Number(map.level > 0 ? map.chestReward / map.level : 0));
}

void HolidayEventsMapView::ShowDices(int count) {
  // Only a rise plays the trigger: 2 to 5 does, 5 to 4 doesn't. From the initial 0, the first call
  // with dice counts as a rise.
  if (std::exchange(_oldDices, count) < count) dicesAnimator->SetTrigger("DiceIncome");
  dicesCountValue->SetText(std::to_string(count));
  dicesCount->SetActive(count > 0);
}

HolidayEventsMapPoint& HolidayEventsMapView::PointAt(int cell) const {
  const bool isThere = cell >= 0 && cell < int(mapSlots.size());
  return *mapSlots.at(isThere ? size_t(cell) : 0);
}

std::vector<Vector2> HolidayEventsMapView::GetPath(int from, int to) const {
  std::vector<Vector2> path;
  // Both ends belong to the path and the board limits it: with 10 cells, 8 to 12 gives cells 8 and
  // 9.
  for (int cell = std::max(from, 0); cell <= std::min(to, int(mapSlots.size()) - 1); ++cell)
    path.push_back(GetPos(cell));
  return path;
}

// --- What is done

void HolidayEventsMap::ShowMap() {
  if (_isOpen || !TheEvent().Running() || TheEvent().Now().map.dices < 1) return;
  _isOpen = true;
  mapAnimator->SetTrigger("ZoomIn");
  AudioPlayer::PlayOneShot(openMap);
  UpdateButtons();
}

void HolidayEventsMap::HideMap() {
  if (!_isOpen || _isRolling) return;
  _isOpen = false;
  mapAnimator->SetTrigger("ZoomOut");
  AudioPlayer::PlayOneShot(closeMap);
  UpdateButtons();
}

bool HolidayEventsMap::TryClose() {
  const bool wasOpen = _isOpen;
  HideMap();
  return wasOpen;
}

void HolidayEventsMap::UpdateButtons() {
  const bool hasDices = TheEvent().Running() && TheEvent().Now().map.dices > 0;
  btnStartActive->SetActive(!_isOpen && hasDices);
  btnStartDeactive->SetActive(!_isOpen && !hasDices);
  throwHint->SetActive(hasDices);
}

void HolidayEventsMap::UpdateMap() {
  if (_isRolling || !TheEvent().Running()) return;
  const EventMap& map = TheEvent().Now().map;
  mapView->UpdateData(map);
  hero->SetToPos(mapView->GetPos(map.position));
  UpdateButtons();
}

void HolidayEventsMap::Dice() {
  if (_isOpen && !_isRolling && TheEvent().Running() && TheEvent().Now().map.dices > 0) Run(Roll());
}

// Whatever comes of it, the board takes the next throw.
Task<> HolidayEventsMap::Roll() {
  bool hasChest = false;
  {
    // Ends with the inner block, since UpdateMap and HideMap do nothing while it is set.
    const During rolling(_isRolling);
    throwHint->SetActive(false);
    // A copy, as the event's map may change during the waits.
    const EventMap before = TheEvent().Now().map;
    const auto result = co_await TheEvent().RollDice();
    if (result) {
      hasChest = result->chestReward > 0;
      // Takes off the thrown dice at once; won ones come with UpdateMap as a rise, as in 3, 2,
      // then 4.
      mapView->ShowDices(before.dices - 1);
      co_await Walk(before.position, *result);
    }
    co_await TheEvent().RefreshSoon();
  }
  UpdateMap();
  if (!TheEvent().Running() || TheEvent().Now().map.dices > 0) co_return;
  if (hasChest) co_await Seconds(secondsBetweenSteps);
  HideMap();
}

Task<> HolidayEventsMap::Walk(int from, HolidayEventRollDieResult result) {
  const Connection press = Touches::AnyPress().Connect([this] { hero->Hurry(); });
  AudioPlayer::PlayOneShot(throwDices);
  co_await diceScatter->Dice(result.steps);
  const std::vector<Vector2> path = mapView->GetPath(from, from + result.steps);
  // Turns the picture before the hero sets off. A next point straight above or below, or none at
  // all, leaves it as it was.
  const auto lookAhead = [=, this](size_t step) {
    if (step + 1 < path.size() && path[step + 1].x != path[step].x)
      heroPicture->flipX = path[step + 1].x < path[step].x;
  };
  lookAhead(0);
  co_await hero->SetPathAndGo(path, [=, this](size_t step) {
    AudioPlayer::PlayOneShot(heroStep);
    // Marks the cell just left: on a walk from cell 4, step 1 marks 4.
    mapView->PointAt(from + int(step) - 1).SetPassed(true);
    lookAhead(step);
  });
  if (result.chestReward > 0) mapView->ShowChestReward();
  mapView->PointAt(result.position).TakePrize();
  ShowPrizes(result);
  if (result.chestReward + result.money + result.dice > 0) co_await Seconds(secondsBetweenSteps);
  // No step callback here: the way back makes no step sound and marks no cell.
  if (result.chestReward > 0)  // the next round begins beside the chest
    co_await hero->SetPathAndGo({mapView->GetPos(result.position), mapView->GetPos(0)});
}

// Coins and dice fly from where they lay.
void HolidayEventsMap::ShowPrizes(const HolidayEventRollDieResult& result) {
  const int64_t coins = result.money + result.chestReward;
  if (coins > 0) hero->ShowReward("+" + ShortNumber(coins));
  // One sound for the throw, chest before dice before coins; dice and money together play
  // winDices, while the text still tells the coins.
  if (result.chestReward > 0)
    AudioPlayer::PlayOneShot(chestOpen);
  else if (result.dice > 0)
    AudioPlayer::PlayOneShot(winDices);
  else if (coins > 0)
    AudioPlayer::PlayOneShot(winCoins);
  result.rewards->Fly(hero->Owner());
}

}  // namespace events::holiday
