#pragma once

#include "PlayedBonusGame.h"
#include "engine/motion/Animator.h"
#include "engine/picture/TextMesh.h"
#include "engine/sound/AudioClip.h"
#include "slot_machine/bonus_room/BonusGamePointsController.h"
#include "slot_machine/bonus_room/DiceScatter.h"
#include "slot_machine/bonus_room/FlyingFXController.h"

namespace slot_machine {

// What a token finds where it stops: total bets, or one more throw.
struct MapPointData {
  int money = 0;
  bool attempt = false;
  DESCRIBE(MapPointData, (), money, attempt)
};

struct Voyage {
  std::vector<int> steps;         // thrown
  std::vector<MapPointData> map;  // the points before the chest
  int position = 0;               // the first one
  int64_t reward = 0;
  DESCRIBE(Voyage, (), steps, map, position, reward)
};

// A point of the way. Its animator knows "Reset" and "Reached".
class PiratesBonusMapPoint : public engine::Component {
 public:
  void Set(const MapPointData& data);

  engine::Ref<engine::SceneObject> coins, dice;  // what lies there
  engine::Ref<engine::TextMesh> coinsLabel;
  engine::Ref<engine::Animator> animator;
  DESCRIBE(PiratesBonusMapPoint, (Component), coins, dice, coinsLabel, animator)
};

// A token moves along points by dice, and finds what lies where it stops. The last point is a chest. A map
// with fewer points than the scene begins later on its way.
class PiratesBonusGame : public PlayedBonusGame<Voyage> {
 public:
  void MakeStep();                               // one at a time
  size_t Position() const { return _position; }  // on the map

  std::vector<engine::Ref<PiratesBonusMapPoint>> mapPoints;  // the chest is the last
  engine::Ref<engine::SceneObject> taz;                      // the token
  engine::Ref<engine::Animator> chestAnimator;               // "Reset", "Open"
  engine::Ref<DiceScatter> diceScatter;
  engine::Ref<BonusGamePointsController> pointsController;
  engine::Ref<FlyingFXController> flyFX;
  float diceScatterDelay = 0.25f, tazMoveDelay = 0.3f, tazStepTime = 0.5f;  // seconds
  engine::Ref<engine::AudioClip> chestOpen, dicesRoll, coinsLoot, turnLoot, shipMove, animateRewardSound;
  DESCRIBE(PiratesBonusGame, (PlayedBonusGame), mapPoints, taz, chestAnimator, diceScatter, pointsController,
           flyFX, diceScatterDelay, tazMoveDelay, tazStepTime, chestOpen, dicesRoll, coinsLoot, turnLoot,
           shipMove, animateRewardSound, MakeStep)

 protected:
  std::string ExtraFieldName() const override { return "pirates.bonusGame"; }
  void Prepare(const Data& data) override;
  engine::Task<> ShowStep(int dice, int) override;

 private:
  size_t Chest() const { return GetPlayed().map.size(); }
  PiratesBonusMapPoint& PointAt(size_t position) const {
    return *mapPoints[mapPoints.size() - 1 - Chest() + position];
  }
  size_t After(size_t position, int dice) const;
  engine::Task<> MoveTo(size_t target);
  engine::Task<> Loot();

  size_t _position = 0;
  int64_t _chestReward = 0;
};

}  // namespace slot_machine
