#pragma once

#include "AbstractGameStateSwitcher.h"
#include "AbstractSlotEmotionsController.h"
#include "ReelConfigurationSwitcher.h"
#include "SlotMachineDriverBase.h"
#include "SlotMachineModel.h"
#include "slot_machine/actions/AbstractMakeSpinExtraProvider.h"
#include "slot_machine/actions/ReSpinAction.h"
#include "slot_machine/actions/SlotConfigModifier.h"
#include "slot_machine/display/AbstractChooseBetWindow.h"
#include "slot_machine/display/SlotMachineUIAggregator.h"
#include "slot_machine/reels/SlotMachineReels.h"

namespace slot_machine {

// The slot machine on the player's screen. It loads its rules and the state in which the player left it,
// takes the bet, asks the server for each spin and shows what came of it; free spins and auto-spin go on by
// themselves. All that a spin shows waits in the queue of the base class.
//
// Whatever goes wrong with a spin, the machine ends it, asks the server for the player's coins and for its
// own state, and goes on from there.
class SlotMachineDriver : public SlotMachineDriverBase, public SlotMachineModel {
 public:
  // The only one in a scene; none when there are several.
  static engine::Ref<SlotMachineDriver> FindSlotMachineInScene(const engine::SceneObject& scene);

  const std::string& Name() const override { return slotName; }
  app::StateSwitcherState GameState() const override;
  std::shared_ptr<app::ISlotXQuest> CurrentQuest() const override {
    return SlotMachineDriverBase::CurrentQuest();
  }
  bool IsBusy() const override { return SlotMachineDriverBase::IsBusy(); }
  ISlotMachineUI& GetUI() const;  // an error before there is one

  std::shared_ptr<app::ISpinAction> Spin(bool withAutoSpin) override;
  std::shared_ptr<app::ISpinAction> MakeSpin(Parameters parameters) override;
  void Stop() override;
  bool IsAutoSpin() const override { return _autoSpin; }
  void SetAutoSpin(bool on);
  engine::Event<bool> OnAutoSpinChange;
  void StartFreeSpins(int count);  // for themes that give some themselves
  void UpdateFreeSpinCount(const app::ISlotMachineSpinParameters& parameters) override {
    SetFreeSpinsLeft(parameters.FreeSpinsLeft());
  }
  void UpdateConfiguration() override;

  // Cuts the presentation of all winning lines short. Calls back only if there was one.
  void StopLinesAnimation(const std::function<void()>& onStopWinningLines);
  std::vector<app::SlotWinningPayLine> GetLastWinningPayLines() const;  // none before a result
  void ApplyUserProfile();                                              // that the last spin brought
  void OnCloseSlot();  // brings the balance up to the server's when the player leaves in the middle of a spin

  int ReelsCount() const override { return CurrentReels()->ReelsCount(); }
  engine::Ref<SlotMachineReels> CurrentReels() const override;
  engine::Ref<app::IReelItem> GetItem(const app::ItemLocation& location) const override;
  std::vector<engine::Ref<app::IReelItem>> GetItems(
      const std::function<bool(const app::IReelItem&)>& predicate) const override;

  void OnStart() override;

  std::string slotName;                                           // the server's
  std::vector<engine::Ref<SlotMachineReels>> reelsConfiguration;  // the usual ones; those of free spins
  engine::Ref<ReelConfigurationSwitcher> reelsSwitcher;
  engine::Ref<AbstractGameStateSwitcher> stateSwitcher;
  engine::Ref<SlotMachineUIAggregator> uIAggregator;
  engine::Ref<SlotMachineUIController> display;  // one that stands in the scene itself
  engine::Ref<AbstractSlotEmotionsController> emotionsController;
  engine::Ref<IAudioPlayerWrapper> audioPlayer;
  std::vector<engine::Ref<ReSpinAction>> reSpinActions, reSpinActionsForFreeSpin;
  std::vector<engine::Ref<app::NotificationsActionsAbstractParser>> notificationsParsers;
  engine::Ref<AbstractMakeSpinExtraProvider> makeSpinExtraProvider;
  engine::Ref<SlotConfigModifier> slotConfigModifier;
  engine::Ref<AbstractChooseBetWindow> chooseBetWindow;
  bool animateBonusIconBeforeRespin = true;
  float additionalLoadingShowTime = 2;  // seconds for which the cover stays once the slot is ready
  std::string freeSpinsSpecialTextKey;  // of a text that stands for the number of free spins
  bool localTest = false;               // the quest is the game's, whatever the server says

  DESCRIBE(SlotMachineDriver, (SlotMachineDriverBase), slotName, reelsConfiguration, reelsSwitcher,
           stateSwitcher, uIAggregator, display, emotionsController, audioPlayer, reSpinActions,
           reSpinActionsForFreeSpin, notificationsParsers, makeSpinExtraProvider, slotConfigModifier,
           chooseBetWindow, animateBonusIconBeforeRespin, additionalLoadingShowTime, freeSpinsSpecialTextKey,
           localTest)

 protected:
  virtual void Init();
  virtual engine::Ref<ISlotMachineUI> CreateUI();
  virtual Parameters CreateSpinRequest();
  virtual Parameters CreateFreespinRequest();
  // The server takes the same. Its word counts once the spin is over.
  virtual void DecrementMoneyIfNeeded(const app::ISlotMachineSpinParameters& parameters);

  engine::Ref<app::ISlotMachine> GetSlotMacineInterface() override { return this; }
  engine::Ref<app::ISlotGameCommands> GetSlotGameInterface() override;
  void ApplyQuest(const app::SlotConfigurationResult& data) override;
  void OnSlotBecomeIdle() override;
  void OnBeforeFinalizationStage() override;

  bool ShowsAllWinningLines() const override;
  bool SwitchesReels() const override;
  bool ShowsLinesOneByOne() const override;
  bool CanStopReels() const override { return !reelsConfiguration.empty() && CurrentReels()->CanStop(); }

 private:
  class SpinAction;
  class EmotionAfterFreeSpinsAction;
  struct Hold;

  // Opening the slot.
  engine::Task<> Open();
  engine::Task<> LoadConfiguration();
  engine::Task<> WaitForUI(std::shared_ptr<app::ISlotXQuest> quest);
  void ApplyConfiguration(std::shared_ptr<app::SlotConfigurationResult> data);
  void ShowState(const app::SlotConfigurationResult& data);
  void HideLoading();
  void InitUI();
  void InitChooseBetWindow(const app::SlotConfigurationResult& data);
  void StartFreeSpinsFromStartIfNeeded(const app::SlotConfigurationResult& data);
  engine::Task<> Recover();

  // One spin, up to the stop of its reels.
  bool CanSpin(const app::ISlotMachineSpinParameters& parameters) const;
  bool IsQuestForFree() const;
  auto IfOpen(auto callback);
  void ProcessSpin(const std::shared_ptr<SpinAction>& action);
  void OfferCoins(const std::shared_ptr<SpinAction>& action);
  void StartReels(const std::shared_ptr<SpinAction>& action);
  void ReportSpin() const;
  void PlayStartSound(const app::ISlotMachineSpinParameters& parameters);
  void OnReply(const Parameters& parameters);
  void OnNetworkError(const std::shared_ptr<SpinAction>& action, const std::string& error);
  void OnReelsStopped(const std::shared_ptr<SpinAction>& action);
  void GiveUp(const std::shared_ptr<SpinAction>& action);

  // What it has won.
  void ShowResult(const Parameters& parameters);
  void ProcessSpinHandlers(const Parameters& parameters);
  void ApplySpinResult(const app::ISlotMachineSpinParameters& parameters);
  void SetFreeSpinsLeft(int count);
  void EnqueueShowWinningLines(const Parameters& parameters);
  void ShowLines(const Parameters& parameters);
  void TryPlayIconAnimation(const app::ISlotMachineSpinParameters& parameters, int firstId);
  void StopLinesOneByOne();

  // What follows from it.
  void MakeRespin(const Parameters& parameters);
  std::shared_ptr<app::IAction> GetRespinAction(const Parameters& respin);
  void FinalizeSpinOrStartNext(const Parameters& parameters);
  void ApplyUserProfile(const app::ISlotMachineSpinParameters& parameters);
  void ParseNotifications(const Parameters& parameters);
  void StartFreeSpinsIfNeed(const Parameters& parameters);
  void BeginFreeSpins();
  void EndFreeSpins(const Parameters& parameters);
  engine::Task<> EnqueueFreeSpinEmotion();
  void StartAutoSpinIfNeed(const app::ISlotMachineSpinParameters& parameters);
  bool CanProcessSpin() const;
  engine::Task<> PendSpin(Parameters parameters);
  engine::Task<> PendSpinOrCancelIfAutospinCancelled(Parameters parameters);

  bool SwitchReelsCore(bool isFreeSpin);  // true when they changed
  void SwitchReelsConfig(const engine::Ref<SlotMachineReels>& reels);

  engine::Ref<ISlotMachineUI> _slotMachineUI;
  engine::Ref<SlotMachineReels> _currentReels;  // none until the first switch
  std::shared_ptr<app::IStoppableAction> _allWinningLinesPlay;
  std::shared_ptr<app::IStoppableAction> _lineOneByOneAnimation;  // plays while the machine waits
  std::shared_ptr<app::IAction> _reelSwitch;
  bool _autoSpin = false;
  uint64_t _userVersion = 0;  // once the last spin had taken its bet
  int _freeSpinsLeft = 0;  // shown to the player and not begun yet
  bool _isBetWindowInited = false;
  engine::TaskHandle _loading, _pendingSpin;
  engine::Connections _connections;
};

}  // namespace slot_machine
