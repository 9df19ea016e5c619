#pragma once

#include "ISpinButton.h"
#include "SlotMachineUI.h"
#include "engine/motion/Tween.h"
#include "engine/picture/Particles.h"
#include "engine/picture/SpriteRenderer.h"
#include "engine/picture/TextMesh.h"
#include "engine/sound/AudioSource.h"
#include "engine/touch/TouchItem.h"
#include "framework/texts/LocalizeLabelComponent.h"
#include "ui/TroubleNotice.h"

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
  void OpenPayTable();
  void CallStop() override;

  void Init(Machine machine) override;
  void SetupSlotMachine(Machine) override { ShowBet(); }
  void EnableUI(bool enable) override;
  int64_t Win() const override { return _win; }
  void SetWin(int64_t win) override;
  int64_t Money() const override;
  void AutomaticDecreaseBet() override { _machine->DecreaseBet(); }
  void SetFreeSpins(int freeSpinsLeft, const std::string& specialTextKey) override;
  void OnSpin() override { WarnIfPoor(); }

  void OnUpdate() override;

  engine::Ref<engine::TextMesh> balance, bet, winLabel, freeSpins;
  engine::Ref<framework::LocalizeLabelComponent> spinLabel;
  float numberWidth = 4;  // into which the balance and the win have to fit
  engine::Ref<engine::SceneObject> freeSpinsPlace;
  // A button is off while it can do nothing, such as asking for a bet that there isn't.
  engine::Ref<engine::SceneObject> spinButton, autoButton, lessButton, moreButton, maxButton;
  engine::Ref<engine::Sprite> spinPicture, stopPicture, autoPicture, autoOnPicture;
  engine::Ref<engine::SceneObject> noCoins;  // for players who can't pay their bet; hides by itself
  engine::Ref<engine::TextMesh> failure;     // on the notice below it: why a spin failed; hides by itself
  engine::Ref<ui::TroubleNotice> trouble;    // is on while the server keeps the player waiting
  engine::Ref<engine::Particles> coins;      // spring from a win, the more the greater it is
  engine::Ref<engine::Particles> coinRain;   // for big wins
  engine::Ref<engine::AudioClip> smallWin, bigWin, freeSpinsWon;
  DESCRIBE(SlotDisplay, (AbstractMainUI), balance, bet, winLabel, freeSpins, spinLabel, numberWidth,
           freeSpinsPlace, lessButton, moreButton, maxButton, spinButton, autoButton, spinPicture,
           stopPicture, autoPicture, autoOnPicture, noCoins, failure, trouble, coins, coinRain, smallWin,
           bigWin, freeSpinsWon, Spin, ToggleAutoSpin, IncreaseBet, DecreaseBet, SetMaxBet, OpenPayTable)

 private:
  // A number that runs to its new value.
  struct Count {
    int64_t shown = 0;
    float size = 0;  // of the letters, where the number has room
    engine::Tween running;
  };
  void ShowCount(Count& count, const engine::Ref<engine::TextMesh>& label, int64_t value, double seconds);

  bool CanChangeBet() const { return _machine && _machine->IsReady(); }
  void ChangeBet(void (app::ISlotMachine::*change)());
  void ShowNumbers();
  void ShowBet();
  void ShowBetButtons();
  void ShowMoney(int64_t money);
  double BetsIn(int64_t coins) const;
  void Celebrate(int64_t gained);
  void WarnIfPoor();
  void ShowFailure(const std::string& error);
  void ShowState(app::SlotMachineState state, bool isAutoSpin);

  Machine _machine;
  bool _isEnabled = true;
  int64_t _money = 0, _win = 0;
  int _freeSpinsLeft = 0;
  Count _moneyCount, _winCount;
  // What the buttons show.
  std::optional<app::SlotMachineState> _state;
  bool _isAutoSpin = false;
  engine::Ref<engine::AudioSource> _sounds;
  engine::Connections _connections;
};

}  // namespace slot_machine
