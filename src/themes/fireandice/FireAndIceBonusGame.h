#pragma once

#include "FireAndIceSlotStateController.h"
#include "engine/picture/TextMesh.h"
#include "slot_machine/bonus/PlayedBonusGame.h"
#include "slot_machine/bonus_room/BonusGamePointsController.h"
#include "slot_machine/bonus_room/FlyingFXController.h"
#include "ui/widgets/WheelRotation.h"

namespace themes::fireandice {

struct FireAndIceBonusGameSectorData {
  std::string type;  // "freeSpins", or coins
  int amount = 0;
  bool IsFreeSpin() const { return type == "freeSpins"; }
  DESCRIBE(FireAndIceBonusGameSectorData, (), type, amount)
};

// What the server has drawn.
struct FireAndIceBonusGameData {
  std::vector<int> steps;  // the sectors at which the wheel stops
  std::vector<FireAndIceBonusGameSectorData> couldBe;
  int64_t reward = 0;
  DESCRIBE(FireAndIceBonusGameData, (), steps, couldBe, reward)
};

// The wheel of one half, and what stands around it.
class FireAndIceBonusGameWheelWindow : public engine::Component {
 public:
  void SetData(const std::vector<FireAndIceBonusGameSectorData>& data);
  engine::Task<> Spin(int sector);  // ends when the wheel stands

  struct Sector {
    engine::Ref<engine::TextMesh> coins, freeSpins;
    DESCRIBE(Sector, (), coins, freeSpins)
  };
  std::vector<Sector> sectors;
  engine::Ref<ui::WheelRotation> wheelRotator;
  engine::Ref<engine::Animator> wheelAnimator;  // "Rotation" and "Win"
  engine::Ref<engine::SceneObject> spinButton;
  engine::Ref<engine::AudioClip> winSound;
  DESCRIBE(FireAndIceBonusGameWheelWindow, (Component), sectors, wheelRotator, wheelAnimator, spinButton,
           winSound)
};

// Each half has a wheel that brings points and free spins. The player turns that of the half that plays; who
// plays both takes his pick: FireAndIceBonusGameChooser.
class FireAndIceBonusGame : public slot_machine::PlayedBonusGame<FireAndIceBonusGameData> {
 public:
  void MakeStep();
  // A game that came as the answer to the player's pick.
  DataProvider ParseChosen(const framework::JsonObject& data, const app::SpinInfo& info,
                           FireAndIceSlotState side);

  engine::Ref<FireAndIceSlotStateController> slotStateController;
  engine::Ref<FireAndIceBonusGameWheelWindow> fireWindow, iceWindow;
  engine::Ref<slot_machine::BonusGamePointsController> pointsController;
  engine::Ref<slot_machine::FlyingFXController> flyingFX;
  DESCRIBE(FireAndIceBonusGame, (PlayedBonusGame), slotStateController, fireWindow, iceWindow,
           pointsController, flyingFX, MakeStep)

 protected:
  std::string ExtraFieldName() const override { return "fireAndIce.bonusGame"; }
  void Prepare(const Data& data) override;
  engine::Task<> ShowStep(int sector, int) override;
  void OnLastStep() override;

 private:
  FireAndIceSlotState _chosenSide = FireAndIceSlotState::Undefined;
  engine::Ref<FireAndIceBonusGameWheelWindow> _currentWindow;
};

}  // namespace themes::fireandice
