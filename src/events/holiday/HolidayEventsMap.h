#pragma once

#include "HolidayEventsPresenter.h"
#include "engine/picture/SpriteRenderer.h"
#include "engine/sound/AudioClip.h"
#include "events/kit/HolidayEventsMapHero.h"
#include "slot_machine/bonus_room/DiceScatter.h"

namespace events::holiday {

// A cell of the board, with the prize that waits there until the hero has passed.
class HolidayEventsMapPoint : public engine::Component {
 public:
  void Show(const EventMapCell& cell);
  void TakePrize() { prize->SetActive(false); }
  void SetPassed(bool isPassed);  // and its prize with it

  engine::Ref<engine::SceneObject> dices, coins;
  engine::Ref<engine::ITextView> amount;
  engine::Ref<engine::SceneObject> prize, passed;  // all of the prize; what is seen in its place
  DESCRIBE(HolidayEventsMapPoint, (Component), dices, coins, amount, prize, passed)
};

// The board's cells, with the chest on the last one, and what is counted.
class HolidayEventsMapView : public engine::Component {
 public:
  void UpdateData(const EventMap& map);
  void ShowDices(int count);
  void ShowChestReward() { chestAnimator->SetTrigger("Chest_activate"); }
  HolidayEventsMapPoint& PointAt(int cell) const;  // the first one for a cell that isn't there
  engine::Vector2 GetPos(int cell) const { return PointAt(cell).Owner().transform.Position().Flat(); }
  std::vector<engine::Vector2> GetPath(int from, int to) const;  // which ends with the last cell

  std::vector<engine::Ref<HolidayEventsMapPoint>> mapSlots;
  engine::Ref<engine::ITextView> dicesCountValue, chestValue, chestMult;
  engine::Ref<engine::SceneObject> dicesCount;                 // with its number; only while there are some
  engine::Ref<engine::Animator> chestAnimator, dicesAnimator;  // "DiceIncome"
  DESCRIBE(HolidayEventsMapView, (Component), mapSlots, dicesCountValue, chestValue, chestMult, dicesCount,
           chestAnimator, dicesAnimator)

 private:
  int _oldDices = 0;
};

// The board. Who has dice opens it, and throws them one after the other; with none left it closes.
class HolidayEventsMap : public engine::Component {
 public:
  void ShowMap();
  void HideMap();
  bool TryClose();  // true when it was open; while the hero walks it stays so
  void Dice();
  void UpdateMap();  // not while the hero walks: that ends with the newest state
  bool IsOpen() const { return _isOpen; }

  engine::Ref<HolidayEventsMapView> mapView;
  engine::Ref<HolidayEventsMapHero> hero;
  engine::Ref<engine::SpriteRenderer> heroPicture;  // looks where it goes
  engine::Ref<slot_machine::DiceScatter> diceScatter;
  engine::Ref<engine::SceneObject> throwHint;  // that a throw is awaited
  engine::Ref<engine::Animator> mapAnimator;   // "ZoomIn", "ZoomOut"
  engine::Ref<engine::SceneObject> btnStartActive, btnStartDeactive;
  engine::Ref<engine::AudioClip> throwDices, openMap, closeMap, winCoins, winDices, chestOpen, heroStep;
  float secondsBetweenSteps = 1;  // for which an open chest is seen
  DESCRIBE(HolidayEventsMap, (Component), mapView, hero, heroPicture, diceScatter, throwHint, mapAnimator,
           btnStartActive, btnStartDeactive, throwDices, openMap, closeMap, winCoins, winDices, chestOpen,
           heroStep, secondsBetweenSteps, ShowMap, HideMap, Dice)

 private:
  engine::Task<> Roll();
  engine::Task<> Walk(int from, HolidayEventRollDieResult result);
  void ShowPrizes(const HolidayEventRollDieResult& result);
  void UpdateButtons();

  bool _isOpen = false, _isRolling = false;
};

}  // namespace events::holiday
