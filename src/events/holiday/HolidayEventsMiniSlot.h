#pragma once

#include "HolidayEventsPresenter.h"
#include "engine/motion/Animator.h"
#include "engine/picture/TextMesh.h"
#include "engine/touch/Grid.h"
#include "slot_machine/machine/SlotMachineDriver.h"
#include "ui/rewards/RewardsRow.h"

namespace events::holiday {

// The small slot: three reels with one icon each, for which the event's server decides.
class HolidayEventsMiniSlotMachineDriver : public slot_machine::SlotMachineDriver {
 public:
  // Ends once the reels have stopped; without a result if the spin failed.
  engine::Task<std::optional<HolidayEventSpinResult>> SpinReels();

  engine::Ref<app::ISlotGameCommands> GetSlotGameInterface() override;
  engine::Ref<slot_machine::ISlotMachineUI> CreateUI() override { return &_display; }
  engine::Task<> Init() override { co_return; }  // it is no slot of the lobby
  bool PlaysForCoins() const override { return false; }
  DESCRIBE(HolidayEventsMiniSlotMachineDriver, (SlotMachineDriver))

 private:
  std::unique_ptr<app::ISlotGameCommands> _commands;
  slot_machine::SlotMachineUINullImpl _display;
  std::optional<HolidayEventSpinResult> _result;
};

// The small slot is there with its scene, which has a cover of its own.
class HolidayEventsMiniSlotScreen : public slot_machine::AbstractGameStateSwitcher {
 public:
  void ExitLoadingState() override {}
  void Switch(bool) override {}
  std::shared_ptr<app::IAction> HideLoading(float) override { return nullptr; }
  void OnCreate() override { _currentState = State::Slot; }
  DESCRIBE(HolidayEventsMiniSlotScreen, (AbstractGameStateSwitcher))
};

// Spins that are multiplied alike, for the player to choose.
class HolidayEventsMiniSlotTab : public engine::Component {
 public:
  void ShowData(int index, const HolidayEventMultiply& tab);
  void SelectTab() { TheEvent().SelectTab(_index); }

  engine::Ref<engine::SceneObject> selected, available, unavailable;
  engine::Ref<engine::ITextView> spinsCountLabel, multiplierLabel;
  DESCRIBE(HolidayEventsMiniSlotTab, (Component), selected, available, unavailable, spinsCountLabel,
           multiplierLabel, SelectTab)

 private:
  int _index = 0;
};

// What the spin has brought: first as the reels show it, and then multiplied.
class HolidayEventsRewardWindow : public engine::Component {
 public:
  engine::Task<> Show(HolidayEventSpinResult result);  // until the player has taken it
  void Collect() { _isCollected = true; }
  bool TryClose();  // collects

  engine::Ref<engine::SceneObject> panel, button;
  engine::Ref<engine::Animator> animator;  // "inner", "mult", "outer"
  engine::Ref<ui::RewardView> model;
  engine::Ref<engine::Grid> rewardsGrid;
  engine::Ref<engine::ITextView> multiplierLabel;
  engine::Ref<engine::AudioClip> winPrizeSound;
  float openAnimationLength = 0.8f, closeAnimationLength = 0.25f;  // seconds
  DESCRIBE(HolidayEventsRewardWindow, (Component), panel, button, animator, model, rewardsGrid,
           multiplierLabel, winPrizeSound, openAnimationLength, closeAnimationLength, Collect)

 private:
  void ShowRewards(const HolidayEventSpinResult& result, float part);

  bool _isCollected = false;
};

// What each icon pays.
class HolidayEventsPayTable : public engine::Component {
 public:
  void ShowData();
  void Open();
  void Close() { panel->SetActive(false); }
  bool TryClose();  // true when it was open

  engine::Ref<engine::SceneObject> panel;
  engine::Ref<engine::Grid> prizes;
  std::vector<engine::Ref<engine::TextMesh>> labels;  // of the prizes, by icons
  DESCRIBE(HolidayEventsPayTable, (Component), panel, prizes, labels, Open, Close)
};

// The lever of the small slot, with all that stands around its reels.
class HolidayEventsMiniSlotController : public engine::Component {
 public:
  void PressSpinButton();
  void UpdateData();
  bool IsSpinning() const { return _isSpinning; }

  engine::Ref<HolidayEventsMiniSlotMachineDriver> machine;
  engine::Ref<HolidayEventsRewardWindow> rewardWindow;
  engine::Ref<HolidayEventsPayTable> payTable;
  std::vector<engine::Ref<HolidayEventsMiniSlotTab>> tabs;
  engine::Ref<engine::Animator> handleAnimator;  // "spin", "wrong", "SpinsIncome"
  engine::Ref<engine::ITextView> spinsLabel;     // of all tabs
  engine::Ref<engine::AudioClip> leverStartSound;
  engine::Ref<engine::SceneObject> newSpins;       // a model, which flies to the lever's counter...
  engine::Ref<engine::SceneObject> newSpinsStart;  // ...from where the player has come by them
  engine::Ref<engine::SceneObject> counter;
  DESCRIBE(HolidayEventsMiniSlotController, (Component), machine, rewardWindow, payTable, tabs,
           handleAnimator, spinsLabel, leverStartSound, newSpins, newSpinsStart, counter, PressSpinButton)

 private:
  engine::Task<> FlyNewSpins();
  engine::Task<> Spin();

  bool _isSpinning = false;
  std::optional<int> _spins;  // that are shown, or will be when the new ones have landed
  engine::TaskHandle _flight;
};

}  // namespace events::holiday
