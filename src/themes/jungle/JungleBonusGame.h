#pragma once

#include "JungleBonusPalm.h"
#include "slot_machine/bonus/AskedBonusGame.h"
#include "slot_machine/bonus_room/BonusGamePointsController.h"
#include "slot_machine/bonus_room/BonusItemController.h"
#include "slot_machine/bonus_room/FlyingFXController.h"

namespace themes::jungle {

// The player throws at palms, three times; the server decides which coconut falls. Another palm can be hit
// while what the last one brought is still flying to the panel.
class JungleBonusGame : public slot_machine::AskedBonusGame {
 public:
  void ChoosePalm(int palm);  // counted from 0

  std::vector<engine::Ref<JungleBonusPalm>> palms;
  engine::Ref<slot_machine::BonusGamePointsController> pointsController;
  engine::Ref<slot_machine::BonusItemController> stepsController;  // what is left to throw
  engine::Ref<engine::Animator> bulletPanelAnimator;               // the basket that it lies in
  engine::Ref<slot_machine::FlyingFXController> flyFX;
  engine::Ref<engine::SceneObject> instruction;
  DESCRIBE(JungleBonusGame, (AskedBonusGame), palms, pointsController, stepsController, bulletPanelAnimator,
           flyFX, instruction, ChoosePalm)

 protected:
  void Prepare(const Data& data) override;
  void StartGame() override;
  engine::Task<> ShowAnswer(int palm, framework::JsonObject answer) override;

 private:
  Data::BonusData _multipliers;  // by palm and coconut
  std::optional<int> _nextPalm;  // was chosen while the last answer was still on its way
  int _stepsToShow = 0;
  int64_t _coins = 0;  // won so far, as the server says
};

class JungleBonusGameChooser : public slot_machine::BonusGameChooser {
 public:
  DESCRIBE(JungleBonusGameChooser, (BonusGameChooser))

 protected:
  std::string LastBetField() const override { return "jungle.lastBet"; }
};

}  // namespace themes::jungle
