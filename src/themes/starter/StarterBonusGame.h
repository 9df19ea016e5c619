#pragma once

#include "engine/motion/Animator.h"
#include "engine/picture/TextMesh.h"
#include "slot_machine/bonus/BonusGameChooser.h"

namespace themes::starter {

// The player opens chests; the server decides what was in them, and all of it is paid at the end.
class StarterBonusGame : public slot_machine::BonusGame {
 public:
  void Pick(int chest);  // counted from 0

  int picks = 3;                                      // as the server gives them
  std::vector<engine::Ref<engine::Animator>> chests;  // with a text for what was in them
  engine::Ref<engine::TextMesh> title, coins, picksLeft;
  DESCRIBE(StarterBonusGame, (BonusGame), picks, chests, title, coins, picksLeft, Pick)

 protected:
  std::string ExtraFieldName() const override { return "starter.bonusGame"; }
  DataProvider Parse(const framework::JsonObject&, const app::SpinInfo&) override { return nullptr; }
  void Setup(DataProvider data) override;

 private:
  void OnPicked(int chest, const framework::JsonObject& reply);
  void Open(engine::Animator& chest, int64_t gained);
  void OnError();
  void ShowState() const;

  std::shared_ptr<app::ISlotMachineSpinParameters> _parameters;
  int _picksLeft = 0;
  int64_t _coins = 0;
  bool _isPicking = false;  // and the server hasn't answered
  engine::Connection _languageSwitched;
};

class StarterBonusGameChooser : public slot_machine::BonusGameChooser {
 public:
  DESCRIBE(StarterBonusGameChooser, (BonusGameChooser))

 protected:
  std::string LastBetField() const override { return "starter.lastBet"; }
};

}  // namespace themes::starter
