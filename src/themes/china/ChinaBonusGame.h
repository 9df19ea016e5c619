#pragma once

#include "ChinaBonusFloors.h"
#include "engine/sound/AudioClip.h"
#include "slot_machine/bonus/PlayedBonusGame.h"
#include "slot_machine/bonus_room/BonusGamePointsController.h"
#include "slot_machine/bonus_room/FlyingFXController.h"

namespace themes::china {

// What the server has put into the jars of each floor, and which of it the player finds there.
struct ChinaBonusJars {
  std::vector<ChinaBonusStep> steps;
  std::vector<std::vector<ChinaBonusStep>> couldBe;
  int64_t reward = 0;
  DESCRIBE(ChinaBonusJars, (), steps, couldBe, reward)
};

// The player opens one jar on each floor of a tea house, until the server's list of finds is at its end.
class ChinaBonusGame : public slot_machine::PlayedBonusGame<ChinaBonusJars>,
                       public slot_machine::IContainersGame {
 public:
  void OpenContainer(int jar) override;  // one at a time

  engine::Ref<slot_machine::FlyingFXController> flyingFXController;
  engine::Ref<slot_machine::BonusGamePointsController> pointsController;
  engine::Ref<ChinaBonusFloorsController> floorsController;
  engine::Ref<engine::AudioClip> sphereOpenSound;
  float sphereActivateDelay = 0.25f;  // seconds from one missed jar to the next
  DESCRIBE(ChinaBonusGame, (PlayedBonusGame), flyingFXController, pointsController, floorsController,
           sphereOpenSound, sphereActivateDelay)

 protected:
  std::string ExtraFieldName() const override { return "china.bonusGame"; }
  void Prepare(const Data& data) override;
  size_t MaxSteps() const override { return floorsController->floors.size(); }
  void StartGame() override;
  engine::Task<> ShowStep(ChinaBonusStep step, int jar) override;

 private:
  std::vector<ChinaBonusStep> WhatLaysBeside(const ChinaBonusStep& step) const;
  engine::Task<> FlyToPanel(ChinaBonusStep step, int jar);
  engine::Task<> CollectAll(std::vector<ChinaBonusStep> missed, int opened);

  int _floor = 0;
};

}  // namespace themes::china
