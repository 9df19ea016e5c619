#pragma once

#include "GangstersBonusGameView.h"
#include "slot_machine/bonus/AskedBonusGame.h"
#include "slot_machine/bonus_room/BonusGamePointsController.h"
#include "slot_machine/bonus_room/FlyingFXController.h"

namespace themes::gangsters {

// Cards up to 21. The player takes one more, or what he has: that many total bets. With more than 21 he gets
// but one.
class GangstersBonusGame : public slot_machine::AskedBonusGame {
 public:
  void MakeStep();  // one more card
  void Collect();

  engine::Ref<GangstersBonusGameView> view;
  engine::Ref<engine::SceneObject> buttons;  // are shown while the player may choose
  engine::Ref<slot_machine::BonusGamePointsController> pointsController;
  engine::Ref<slot_machine::FlyingFXController> flyingFX;
  engine::Ref<engine::SceneObject> winFXInPointsPanel;
  DESCRIBE(GangstersBonusGame, (AskedBonusGame), view, buttons, pointsController, flyingFX,
           winFXInPointsPanel, MakeStep, Collect)

 protected:
  void Prepare(const Data& data) override;
  void StartGame() override { Run(Deal()); }
  engine::Task<> ShowAnswer(int, framework::JsonObject answer) override;

 private:
  void Choose(int move);
  engine::Task<> Deal();
  engine::Task<> Finish(int points, int rewardPoints);

  GangstersBonusData _hand;
  int64_t _bet = 0;
};

class GangstersBonusGameChooser : public slot_machine::RawBonusGameChooser {
 public:
  DESCRIBE(GangstersBonusGameChooser, (RawBonusGameChooser))

 protected:
  void AddExtra(const app::SlotState*, slot_machine::IBonusGameDataProvider&) override {}
  std::string LastBetField() const override { return ""; }
};

}  // namespace themes::gangsters
