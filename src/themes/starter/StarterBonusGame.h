#pragma once

#include "engine/motion/Animator.h"
#include "engine/picture/TextMesh.h"
#include "slot_machine/bonus/AskedBonusGame.h"

namespace themes::starter {

// The player opens chests; the server decides what was in them, and all of it is paid at the end.
class StarterBonusGame : public slot_machine::AskedBonusGame {
 public:
  void Pick(int chest) { Ask(chest); }  // counted from 0

  int picks = 3;                                      // as the server gives them
  std::vector<engine::Ref<engine::Animator>> chests;  // with a text for what was in them
  engine::Ref<engine::TextMesh> title, coins, picksLeft;
  DESCRIBE(StarterBonusGame, (AskedBonusGame), picks, chests, title, coins, picksLeft, Pick)

 protected:
  void Prepare(const Data& data) override;
  void StartGame() override;
  engine::Task<> ShowAnswer(int chest, framework::JsonObject answer) override;

 private:
  void Open(engine::Animator& chest, int64_t gained);
  void ShowState() const;

  int _picksLeft = 0;
  int64_t _coins = 0;
  engine::Connection _languageSwitched;
};

class StarterBonusGameChooser : public slot_machine::BonusGameChooser {
 public:
  DESCRIBE(StarterBonusGameChooser, (BonusGameChooser))

 protected:
  std::string LastBetField() const override { return "starter.lastBet"; }
};

}  // namespace themes::starter
