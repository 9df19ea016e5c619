#pragma once

#include <set>

#include "engine/motion/Animator.h"
#include "engine/sound/AudioClip.h"
#include "slot_machine/bonus/PlayedBonusGame.h"
#include "slot_machine/bonus_room/BonusGamePointsController.h"
#include "slot_machine/bonus_room/FlyingFXController.h"

namespace themes::muerte {

// What the server has drawn.
struct MuerteBonusGameData {
  struct Step {
    int value = 0;  // nothing if 0
    DESCRIBE(Step, (), value)
  };
  std::vector<Step> steps;  // and after them an animal without sweets
  int64_t reward = 0;
  void OnRead(const framework::JsonObject&) { steps.emplace_back(); }
  DESCRIBE(MuerteBonusGameData, (), steps, reward)
};

// Paper animals full of sweets. The player breaks one after another until he finds an empty one. The game
// comes with the wheel: MuerteBonusWheelExtraParser.
class MuerteBonusGame : public slot_machine::PlayedBonusGame<MuerteBonusGameData> {
 public:
  void Hit(int pinata);  // each once
  DataProvider ParseWon(const framework::JsonObject& data, const app::SpinInfo& info) {
    return Parse(data, info);
  }

  std::vector<engine::Ref<engine::Animator>> pinatas;  // "whole", "small", "middle", "big" and "none"
  engine::Ref<slot_machine::BonusGamePointsController> pointsController;
  engine::Ref<slot_machine::FlyingFXController> flyingFX;
  int smallPileTreshold = 5, mediumPileTreshold = 15;  // from which a pile is larger
  engine::Ref<engine::AudioClip> pinataHit, pinataReward, pinataRewardFail;
  DESCRIBE(MuerteBonusGame, (PlayedBonusGame), pinatas, pointsController, flyingFX, smallPileTreshold,
           mediumPileTreshold, pinataHit, pinataReward, pinataRewardFail, Hit)

 protected:
  std::string ExtraFieldName() const override { return "muerte.bonusGame"; }
  void Prepare(const Data& data) override;
  size_t MaxSteps() const override { return pinatas.size(); }
  engine::Task<> ShowStep(MuerteBonusGameData::Step step, int pinata) override;
  void OnLastStep() override;

 private:
  const char* GetPileType(int value) const;

  std::vector<int> _values;  // in the order in which the player finds them, from the last on
  std::set<int> _broken;
};

}  // namespace themes::muerte
