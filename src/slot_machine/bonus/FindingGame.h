#pragma once

#include <set>

#include "PlayedBonusGame.h"
#include "engine/sound/AudioClip.h"
#include "slot_machine/bonus_room/BonusGamePointsController.h"
#include "slot_machine/bonus_room/FlyingFXController.h"

namespace slot_machine {

// What the server has hidden: bets, or what else a theme gives to 0 and below.
struct Finds {
  std::vector<int> steps;
  int64_t reward = 0;
  DESCRIBE(Finds, (), steps, reward)
};

// The player searches a room. Whatever is touched hides the next of the server's values, which flies to the
// panel. A scene needs no more than this class; a theme adds what its other finds do:
//
//   "TouchItem": {"calls": [["FindingGame", "Find", "3"]]}   on the fourth thing
class FindingGame : public PlayedBonusGame<Finds> {
 public:
  void Find(int thing);  // each once

  std::string extraField;  // "sherlock.bonusGame"
  std::vector<engine::Ref<engine::SceneObject>> things;
  engine::Ref<BonusGamePointsController> pointsController;
  engine::Ref<FlyingFXController> flyingFX;
  // For what a find is worth; from `highValue` on it sounds better. The last one has a sound of its own.
  engine::Ref<engine::AudioClip> otherSound, lowSound, highSound, finalSound;
  int highValue = 9;
  DESCRIBE(FindingGame, (PlayedBonusGame), extraField, things, pointsController, flyingFX, otherSound,
           lowSound, highSound, finalSound, highValue, Find)

 protected:
  std::string ExtraFieldName() const override { return extraField; }
  void Prepare(const Data& data) override;
  size_t MaxSteps() const override { return things.size(); }
  engine::Task<> ShowStep(int value, int thing) override;

  // A find that is no bet. Without a word of the theme there was nothing.
  virtual engine::Task<> ShowOther(engine::Ref<engine::SceneObject> /*thing*/) { co_return; }
  // While the last thing is found.
  virtual void OnLastFind(engine::SceneObject& /*thing*/) {}

 private:
  const engine::Ref<engine::AudioClip>& SoundOf(int value) const;

  std::set<int> _found;
};

}  // namespace slot_machine
