#pragma once

#include "ISpinButton.h"
#include "SlotMachineUI.h"
#include "engine/AudioSource.h"
#include "engine/Particles.h"
#include "engine/SpriteRenderer.h"
#include "engine/TextMesh.h"
#include "engine/TouchItem.h"
#include "engine/Tween.h"

namespace slot_machine {

// A small display for a slot: the player's coins, the bet, the win, the free spins, and the buttons.
class SlotDisplay : public AbstractMainUI, public ISpinButton {
 public:
  // What the buttons do. Spin also stops a machine that can be stopped.
  void Spin();
  void ToggleAutoSpin();
  void IncreaseBet();
  void DecreaseBet();
  void SetMaxBet();
  void CallStop() override;

  void Init(Machine machine) override;
  void SetupSlotMachine(Machine) override { ShowBet(); }
  void EnableUI(bool enable) override;
  int64_t Win() const override { return _win; }
  void SetWin(int64_t win) override;
  int64_t Money() const override;
  void AutomaticDecreaseBet() override { _machine->DecreaseBet(); }
  void SetFreeSpins(int freeSpinsLeft, const std::string& specialTextKey) override;

  void OnUpdate() override;

  engine::Ref<engine::TextMesh> balance, bet, winLabel, freeSpins, spinLabel, autoLabel;
  engine::Ref<engine::SceneObject> freeSpinsPlace;
  std::vector<engine::Ref<engine::TouchItem>> betButtons;
  engine::Ref<engine::SpriteRenderer> spinButton;  // grey while it does nothing
  engine::Ref<engine::Sprite> spinPicture, stopPicture;
  engine::Ref<engine::Particles> coins;  // for wins of several bets
  engine::Ref<engine::AudioClip> smallWin, bigWin;
  DESCRIBE(SlotDisplay, (AbstractMainUI), balance, bet, winLabel, freeSpins, spinLabel, autoLabel,
           freeSpinsPlace, betButtons, spinButton, spinPicture, stopPicture, coins, smallWin, bigWin, Spin,
           ToggleAutoSpin, IncreaseBet, DecreaseBet, SetMaxBet)

 private:
  // A number that runs to its new value.
  struct Count {
    int64_t shown = 0;
    engine::Tween running;
  };
  void ShowCount(Count& count, const engine::Ref<engine::TextMesh>& label, int64_t value, double seconds);

  bool CanChangeBet() const { return _machine && _machine->IsReady(); }
  void ChangeBet(void (app::ISlotMachine::*change)());
  void ShowBet();
  void ShowMoney(int64_t money);
  void Celebrate(int64_t gained);
  void ShowState(app::SlotMachineState state);

  Machine _machine;
  int64_t _win = 0;
  Count _moneyCount, _winCount;
  std::optional<app::SlotMachineState> _state;  // that the buttons show
  engine::Ref<engine::AudioSource> _sounds;
  engine::Connections _connections;
};

}  // namespace slot_machine
