#pragma once

#include "MusketeersChest.h"
#include "slot_machine/bonus/PlayedBonusGame.h"
#include "slot_machine/bonus_room/BonusGamePointsController.h"
#include "slot_machine/bonus_room/ContainersBonusFloorsController.h"
#include "slot_machine/bonus_room/FlyingFXController.h"

namespace themes::musketeers {

enum class MusketeersBonusStepType { money, stairs, chest, soldier };
DESCRIBE_ENUM(MusketeersBonusStepType, money, stairs, chest, soldier)

// What stands behind a door.
struct MusketeersBonusStep {
  MusketeersBonusStepType type = MusketeersBonusStepType::money;
  int amount = 0;  // in total bets

  void OnRead(const framework::JsonObject& data) { amount = data.GetInt("value", amount); }
  DESCRIBE(MusketeersBonusStep, (), type, amount)
};

struct House {
  std::vector<MusketeersBonusStep> steps;                 // in the order in which doors are opened
  std::vector<std::vector<MusketeersBonusStep>> couldBe;  // behind all doors of each floor that is reached
  int64_t reward = 0;

  void OnRead(const framework::JsonObject& data);
  DESCRIBE(House, (), steps, couldBe, reward)
};

// A door opens; of those that the player has missed it only shimmers through what was there.
class MusketeersBonusDoor : public slot_machine::ContainersBonusContainer {
 public:
  engine::Ref<engine::Animator> animator;
  DESCRIBE(MusketeersBonusDoor, (ContainersBonusContainer), animator)

 protected:
  void CloseContainer() override;
  void OnOpenContainer() override { animator->SetTrigger("Open"); }
  void OnShowContainerContent() override { animator->SetTrigger("Look"); }
};

// A house with five doors on the ground floor, and one less on each above. The player opens them until a
// soldier or the chest stands behind one; stairs lead up.
class MusketeersBonusGame : public slot_machine::PlayedBonusGame<House>,
                            public slot_machine::IContainersGame {
 public:
  void OpenContainer(int door) override;

  engine::Ref<slot_machine::ContainersBonusFloorsController> doorController;
  engine::Ref<engine::SceneObject> moneyIcon, stairsIcon, chestIcon, soldierIcon;
  engine::Ref<slot_machine::BonusGamePointsController> pointsController;
  engine::Ref<slot_machine::FlyingFXController> flyingFXController;
  engine::Ref<MusketeersChest> chest;
  engine::Ref<engine::ITextView> chestLabelInBonus;  // what it holds
  engine::Ref<engine::AudioClip> doorOpenSound, findChestSound, findGuardSound;
  DESCRIBE(MusketeersBonusGame, (PlayedBonusGame), doorController, moneyIcon, stairsIcon, chestIcon,
           soldierIcon, pointsController, flyingFXController, chest, chestLabelInBonus, doorOpenSound,
           findChestSound, findGuardSound)

 protected:
  std::string ExtraFieldName() const override { return "musketeers.bonusGame"; }
  void Prepare(const Data& data) override;
  void StartGame() override;
  engine::Task<> ShowStep(MusketeersBonusStep step, int door) override;

 private:
  slot_machine::ContainerContent ContentOf(const MusketeersBonusStep& step) const;
  void EnterFloor(size_t floor);

  size_t _floor = 0;
  std::vector<MusketeersBonusStep> _closed;  // behind the other doors of this floor
  std::vector<int> _openedDoors;
  bool _isBusy = false;
};

}  // namespace themes::musketeers
