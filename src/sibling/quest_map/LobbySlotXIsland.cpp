/*
 * Shows one island of the map and hangs the line of flags that leads on to the next. SetData is
 * the centre: it keeps the level's data, switches between the parts of a large and a small island,
 * and hands the same data on to the components registered here. As one object becomes one island
 * after another, state left from the last level has to be overwritten. The path and the balloon's
 * flight build on what SetData has stored and placed, so they come after it.
 */
#include "LobbySlotXIsland.h"

#include <cmath>
#include <numbers>

#include "LobbySlotXIslandsController.h"
#include "app/slot_list/SlotGameSlotsInfo.h"
#include "engine/World.h"
#include "engine/motion/Tween.h"
#include "framework/texts/Locale.h"
#include "ui/sound/AudioPlayer.h"

namespace sibling::quest_map {

using namespace engine;
using app::SlotXQuestTypes;
using framework::Locale;

REGISTER(LobbySlotXIslandsPathView)
REGISTER(ISloXIslandPlaceholderComponent)
REGISTER(LobbySlotXIsland)

// --- The way to the next island

void LobbySlotXIslandsPathView::Draw(Vector2 from, Vector2 to, bool isGrey) {
  // The length is divided by this step, so zero would give no usable number of pieces.
  if (dotStep <= 0) throw framework::ArgumentError("No step from dot to dot", "dotStep");
  // A short line hangs less: at a length of 1.5 the middle sinks by 0.3 instead of the usual sag.
  const float length = std::hypot(to.x - from.x, to.y - from.y), depth = std::min(sag, length / 5);
  // At least one piece, since pointAt divides by the count.
  const auto count = size_t(std::max(1.f, std::round(length / dotStep)));
  // A parabola: 4 * part * (1 - part) is 0 at both poles and 1 halfway, so the middle hangs
  // exactly depth below the straight line.
  const auto pointAt = [&](size_t i) {
    const float part = float(i) / float(count);
    return from + (to - from) * part - Vector2{0, 4 * depth * part * (1 - part)};
  };
  // Pieces are kept for the next call. A longer line adds copies, and a shorter one switches the
  // surplus off below.
  while (_pieces.size() < count) {
    SceneObject& copy = piece->Clone(Owner());
    _pieces.push_back({copy.Get<SpriteRenderer>(), copy.FindNamed("Flag")->Get<SpriteRenderer>(),
                       copy.FindNamed("Peg")->Get<SpriteRenderer>()});
  }
  for (size_t i = 0; i < _pieces.size(); ++i) {
    const Piece& one = _pieces[i];
    one.line->Owner().SetActive(i < count);
    if (i >= count) continue;
    const Vector2 begin = pointAt(i), way = pointAt(i + 1) - begin;
    const float angle = std::atan2(way.y, way.x) * 180 / std::numbers::pi_v<float>;
    one.line->Owner().transform.SetPosition(begin + way / 2);
    one.line->Owner().transform.SetAngle(angle);
    // The bit of extra length makes neighbours overlap where the line bends.
    one.line->size = {std::hypot(way.x, way.y) + 0.03f, one.line->size.y};
    one.flag->Owner().SetActive(!isGrey);
    one.peg->Owner().SetActive(isGrey);
    // The flag is part of the turned piece, so the opposite angle keeps it upright.
    one.flag->Owner().transform.SetAngle(-angle);
    if (!colors.empty()) one.flag->color = colors[i % colors.size()];
  }
}

// --- What features show on it

void ISloXIslandPlaceholderComponent::OnStart() {
  const auto island = Owner().FindAbove<LobbySlotXIsland>();
  if (!island) return;
  island->_components.push_back(this);
  // A component may start after the island has got its data and would miss that call, so it is
  // made up for here. A level of 0 means that SetData is still to come.
  if (island->_userLevel > 0) SetData(island->_data, island->_userLevel, island->_hasButton);
}

// --- The island

void LobbySlotXIsland::SetData(const IslandData& island, int64_t userLevel, bool hasButton) {
  // Kept before anything is shown, as the Show methods below read the data from here.
  _data = island;
  _userLevel = userLevel;
  _hasButton = hasButton;
  const bool isBig = !island.slot.empty(), isAhead = island.level > userLevel;
  const bool isHere = island.level == userLevel;
  big->SetActive(isBig);
  small->SetActive(!isBig);
  if (isBig)
    ShowSlot();
  else
    ShowThing();
  foot->transform.SetPosition(Vector2{0, isBig ? bigFoot : smallFoot});
  levelLabel->SetText(std::to_string(island.level));
  disc->Owner().SetActive(!isAhead);
  discAhead->Owner().SetActive(isAhead);
  foot->SetActive(!isHere || !hasButton);
  // The button takes the foot's place, which therefore has to be set first; one of the two is
  // hidden.
  button->transform.SetPosition(foot->transform.Position());
  button->SetActive(isHere && hasButton);
  balloon->SetActive(isHere);
  balloon->transform.SetPosition(isBig ? bigBalloon : smallBalloon);
  if (isHere) balloonLabel->SetText(std::to_string(island.level));
  for (const auto& picture : scenery) picture->color = isAhead ? haze : Color();
  ShowRibbon(isAhead);
  for (const auto& component : _components)
    if (component) GetWorld().Guard([&] { component->SetData(island, userLevel, hasButton); });
}

void LobbySlotXIsland::ShowSlot() {
  hero->ShowNamed("heroes/" + _data.slot + "/hero");
  const app::SlotInfo* const slot = app::SlotGameSlotsInfo::Current().GetInfo(_data.slot);
  nameLabel->SetText(slot ? slot->SlotName() : "");
}

// Whoever plays in the last slot before it looks at the next island, too.
void LobbySlotXIsland::ShowThing() {
  // The first that applies wins: bonus, hard, new quest, guest, and then the things by turns.
  // After a slot at level 5, an ordinary level 6 gets the easel with that slot's hero; level 7
  // with three things takes number 7 % 3 = 1, the second. The list of things must not be empty,
  // since its size divides the level.
  const bool isNew = _data.newQuestType != SlotXQuestTypes::Undefined;
  const bool hasGuest = !_data.isBonus && !_data.isHard && !isNew && !_data.bigSlot.empty() &&
                        _data.level == _data.bigIslandLevel + 1;
  const std::string name = _data.isBonus  ? "gift"
                           : _data.isHard ? "tower"
                           : isNew        ? "news"
                           : hasGuest     ? "easel"
                                          : things[size_t(_data.level) % things.size()];
  thing->ShowNamed("islands/" + name);
  sails->SetActive(name == "mill");
  guest->Owner().SetActive(hasGuest && guest->ShowNamed("heroes/" + _data.bigSlot + "/hero"));
}

void LobbySlotXIsland::ShowRibbon(bool isAhead) {
  const char* const text = _data.isBonus                                                 ? "map_bonus"
                           : _data.isHard                                                ? "map_hard"
                           : _data.newQuestType != SlotXQuestTypes::Undefined && isAhead ? "map_new_quest"
                                                                                         : nullptr;
  // Bonus and hard are still told on the player's own island, a new quest just on those ahead.
  // Behind the player the ribbon is gone.
  ribbon->SetActive(text && _data.level >= _userLevel);
  if (text) ribbonLabel->SetText(Locale::GetText(text));
}

void LobbySlotXIsland::DrawPath(const IslandData& next, Vector2 way, int64_t userLevel) {
  // The next island's left pole mirrors its right one, hence the negated x. Between two small
  // islands 3.6 apart at one height the line goes from 0.86 to 2.74: a length of 1.88, which makes
  // 4 pieces at a step of 0.5.
  const Vector2 from = _data.slot.empty() ? smallPole : bigPole, to = next.slot.empty() ? smallPole : bigPole;
  path->Draw(from, way + Vector2{-to.x, to.y}, _data.level >= userLevel);
}

void LobbySlotXIsland::LetBalloonCome(Vector2 from) {
  // The place given by SetData is the goal. With from = (-3.6, 0.5) the balloon starts that far
  // from it and passes a point at (-1.8, 1.05) on its way.
  const Vector3 to = balloon->transform.Position();
  balloon->transform.SetPosition(to + Vector3(from, 0));
  constexpr double seconds = 1.2;
  const Vector2 above = Vector2{to.x, to.y} + from / 2 + Vector2{0, 0.8f};
  ui::AudioPlayer::PlayOneShot(flightSound);
  Tween::MoveAlong(*balloon, {above, Vector2{to.x, to.y}}, seconds);
}

void LobbySlotXIsland::ShowQuestWindow() {
  if (const auto map = Owner().FindAbove<LobbySlotXIslandsController>()) map->ShowQuestWindow();
}

}  // namespace sibling::quest_map
