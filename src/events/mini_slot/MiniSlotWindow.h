#pragma once

#include "MiniSlotGameCommands.h"
#include "engine/picture/ITextView.h"
#include "slot_machine/display/SlotMachineUI.h"
#include "slot_machine/icons/BaseReelItem.h"
#include "slot_machine/machine/SlotMachineDriver.h"
#include "ui/PressedLook.h"
#include "ui/rewards/CollectReward.h"
#include "ui/windows/WindowOf.h"

namespace events::mini_slot {

// The machine in the window. Its one spin claims the reward for the missions of the day.
class MiniSlotMachineDriver : public slot_machine::SlotMachineDriver {
 public:
  engine::Ref<app::ISlotGameCommands> GetSlotGameInterface() override;
  engine::Ref<slot_machine::ISlotMachineUI> CreateUI() override { return &_ui; }
  engine::Task<> Init() override { co_return; }
  bool PlaysForCoins() const override { return false; }
  DESCRIBE(MiniSlotMachineDriver, (SlotMachineDriver))

 private:
  std::unique_ptr<MiniSlotGameCommands> _miniSlotGameCommands;
  slot_machine::SlotMachineUINullImpl _ui;
};

// A kind of reward on the reels. At rest it tells how much of it the day gives, and after the spin how much
// of it this reel does.
class MiniSlotIcon : public slot_machine::BaseReelItem {
 public:
  void SetValue(int64_t value);

  engine::Ref<engine::ITextView> label;
  void OnEnable() override;
  DESCRIBE(MiniSlotIcon, (BaseReelItem), label)
};

class MiniSlotWindow;

// Tells the window what the reels have stopped on.
class MiniSlotEndSpinExtraParser : public app::ExtraSpinActionsParserAbstract {
 public:
  bool TryParse(const app::SpinInfo& info, app::IExtraSpinActionsContext& context) override;

  engine::Ref<MiniSlotWindow> window;
  DESCRIBE(MiniSlotEndSpinExtraParser, (ExtraSpinActionsParserAbstract), window)
};

// A wind-up tin toy with three reels: the player turns its key once, and takes what the reels have stopped
// on.
class MiniSlotWindow : public ui::WindowOf<ui::WindowType::MiniSlot> {
 public:
  static std::string Path() { return "missions:MiniSlotWindow"; }
  void EndSpin(const IMiniSlotSpinResult& spin);

  // For buttons.
  void PressSpinBtn();
  void PressCollectBtn();
  bool TryClose() override;  // takes what was won; not while the reels turn

  engine::Ref<MiniSlotMachineDriver> driver;
  engine::Ref<ui::PressedLook> spinButton;
  engine::Ref<engine::SceneObject> collectButton, closeButton;
  engine::Ref<engine::Animator> spinAnimator;  // "spin", "win"; "rest" once it stands
  engine::Ref<engine::AudioClip> leverStartSound, winPrizeSound;
  float waitBeforeClose = 1;  // seconds
  void OnUpdate() override;
  DESCRIBE(MiniSlotWindow, (WindowOf), driver, spinButton, collectButton, closeButton, spinAnimator,
           leverStartSound, winPrizeSound, waitBeforeClose, PressSpinBtn, PressCollectBtn)

 protected:
  void Fill(const ui::Nothing&) override;
  void OnClosed() override;

 private:
  enum class State { Waiting, Ready, Spinning, Won, Taken };
  struct Reward {
    engine::Ref<MiniSlotIcon> icon;
    ui::GivenRewards given;  // nothing where it is experience, which only flies
  };
  void Enter(State state);
  engine::Task<> Recover();
  engine::Task<> CloseLater();

  State _state = State::Waiting;
  std::vector<Reward> _rewards;
  engine::TaskHandle _recovery;
  engine::Connection _failure;
};

}  // namespace events::mini_slot
