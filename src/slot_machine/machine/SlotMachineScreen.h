#pragma once

#include "AbstractGameStateSwitcher.h"
#include "AbstractSlotEmotionsController.h"
#include "ReelConfigurationSwitcher.h"
#include "SlotMachineDriverBase.h"
#include "SlotMachineModel.h"
#include "slot_machine/display/SlotMachineUIAggregator.h"
#include "slot_machine/reels/SlotMachineReels.h"

namespace slot_machine {

// What the player sees of a running machine: its reels, its display, and the lines that win.
class SlotMachineScreen : public SlotMachineDriverBase, public SlotMachineModel {
 public:
  app::StateSwitcherState GameState() const override;
  std::shared_ptr<app::ISlotXQuest> CurrentQuest() const override {
    return SlotMachineDriverBase::CurrentQuest();
  }
  bool IsBusy() const override { return SlotMachineDriverBase::IsBusy(); }
  ISlotMachineUI& GetUI() const;  // an error before there is one
  void ResetWin() { GetUI().ResetWin(); }
  void TransferWinCoinsToTotalAmount() { GetUI().TransferWinCoinsToTotalAmount(); }

  int ReelsCount() const override { return CurrentReels()->ReelsCount(); }
  engine::Ref<SlotMachineReels> CurrentReels() const override;
  engine::Ref<app::IReelItem> GetItem(const app::ItemLocation& location) const override;
  std::vector<engine::Ref<app::IReelItem>> GetItems(
      const std::function<bool(const app::IReelItem&)>& predicate) const override;

  // Shows another set in place of the current one; false when it was that already.
  bool SwitchReelsConfig(const engine::Ref<SlotMachineReels>& reels);
  void SetBet(int bet) override;  // and shows what comes with it

  // Cuts the presentation of all winning lines short. Calls back only if there was one.
  void StopLinesAnimation(const std::function<void()>& onStopWinningLines);
  std::vector<app::SlotWinningPayLine> GetLastWinningPayLines() const;  // none before a result

  std::vector<engine::Ref<SlotMachineReels>> reelsConfiguration;  // the usual ones; those of free spins
  engine::Ref<ReelConfigurationSwitcher> reelsSwitcher;
  engine::Ref<AbstractGameStateSwitcher> stateSwitcher;
  engine::Ref<SlotMachineUIAggregator> uIAggregator;
  engine::Ref<SlotMachineUIController> display;  // one that stands in the scene itself
  engine::Ref<AbstractSlotEmotionsController> emotionsController;
  engine::Ref<IAudioPlayerWrapper> audioPlayer;
  DESCRIBE(SlotMachineScreen, (SlotMachineDriverBase), reelsConfiguration, reelsSwitcher, stateSwitcher,
           uIAggregator, display, emotionsController, audioPlayer)

 protected:
  virtual engine::Ref<ISlotMachineUI> CreateUI();
  void InitUI();

  const engine::Ref<SlotMachineReels>& FindReels(bool isFreeSpin) const;
  bool SwitchReelsCore(bool isFreeSpin);  // true when they changed

  // All lines in their turn. One by one they wait until the machine has nothing else to do.
  void EnqueueShowWinningLines(const Parameters& parameters);
  void ShowLinesOneByOne();
  void StopLinesOneByOne();
  // For a respin that three or more icons have brought, of a hundred ids that start here.
  void TryPlayIconAnimation(const app::ISlotMachineSpinParameters& parameters, int firstId);

  engine::Ref<app::ISlotMachine> GetSlotMacineInterface() override { return this; }
  void OnBeforeFinalizationStage() override { TransferWinCoinsToTotalAmount(); }

  bool ShowsAllWinningLines() const override;
  bool SwitchesReels() const override;
  bool ShowsLinesOneByOne() const override;
  bool CanStopReels() const override { return !reelsConfiguration.empty() && CurrentReels()->CanStop(); }

  engine::Ref<ISlotMachineUI> _slotMachineUI;

 private:
  void ShowLines(const Parameters& parameters);

  engine::Ref<SlotMachineReels> _currentReels;  // none until the first switch
  std::shared_ptr<app::IAction> _reelSwitch;
  std::shared_ptr<app::IStoppableAction> _allWinningLinesPlay;
  std::shared_ptr<app::IStoppableAction> _lineOneByOneAnimation;
};

}  // namespace slot_machine
