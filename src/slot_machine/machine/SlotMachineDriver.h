#pragma once

#include "AbstractGameStateSwitcher.h"
#include "AbstractSlotEmotionsController.h"
#include "ReelConfigurationSwitcher.h"
#include "SlotMachineModel.h"
#include "slot_machine/actions/AbstractMakeSpinExtraProvider.h"
#include "slot_machine/actions/ActionQueue.h"
#include "slot_machine/actions/Plugins.h"
#include "slot_machine/actions/SlotConfigModifier.h"
#include "slot_machine/display/AbstractChooseBetWindow.h"
#include "slot_machine/display/SlotMachineUIAggregator.h"
#include "slot_machine/reel_actions/ReSpinAction.h"
#include "slot_machine/reels/SlotMachineReels.h"

namespace slot_machine {

struct SlotMachineParts;

// The slot machine on the player's screen, as the slot's theme uses it. It takes the bet, asks the server for
// each spin and shows what has come of it. SlotMachineModel tells what it knows: the rules, the last spin and
// the bet.
//
// A theme joins it by its settings: plug-ins, reels, celebrations, sounds. What does the work stands in
// slot_machine/parts, which nobody else needs.
class SlotMachineDriver : public engine::Component, public SlotMachineModel, public IActionQueue {
 public:
  // The scene's slot: the one machine that plays for coins. Windows and bonus rooms may have small ones
  // beside it. None when there are several.
  static engine::Ref<SlotMachineDriver> FindSlotMachineInScene(const engine::SceneObject& scene);

  // Lets a feature that stands in the slot's scene take part in its spins. Without a slot there it only logs
  // an error.
  static void Join(app::ExtraSpinActionsParserAbstract& plugin);
  static void Join(app::NotificationsActionsAbstractParser& parser);
  static void Join(AbstractChooseBetWindow& window);

  // Plays once all that was queued before it has played; spins wait for everything else.
  void Enqueue(std::shared_ptr<app::IAction> action) override;
  bool IsBusy() const;  // something plays or waits

  // Spins.
  std::shared_ptr<app::ISpinAction> Spin(bool withAutoSpin) override;  // a free one while some are left
  std::shared_ptr<app::ISpinAction> MakeSpin(Parameters parameters) override;
  void Stop();  // lets the reels land, and ends auto-spin
  bool IsAutoSpin() const override { return _isAutoSpin; }
  void SetAutoSpin(bool on);
  engine::Event<bool> OnAutoSpinChange;

  // Free spins that a theme gives by itself: all at once, or step by step.
  void StartFreeSpins(int count);
  void ShowFreeSpinEmotion();  // once for each series
  void OnFreeSpinsStart();
  void SetFreeSpinsLeft(int count);
  void UpdateFreeSpinCount(const app::ISlotMachineSpinParameters& parameters) override {
    SetFreeSpinsLeft(parameters.FreeSpinsLeft());
  }

  // Reels and winning lines.
  int ReelsCount() const override { return CurrentReels()->ReelsCount(); }
  engine::Ref<SlotMachineReels> CurrentReels() const override;
  bool SwitchReelsConfig(const engine::Ref<SlotMachineReels>& reels);  // false when it was that set already
  engine::Ref<app::IReelItem> GetItem(const app::ItemLocation& location) const override;
  std::vector<engine::Ref<app::IReelItem>> GetItems(
      const std::function<bool(const app::IReelItem&)>& predicate) const override;
  // Cuts the show of all winning lines short. Calls back only if there was one.
  void StopLinesAnimation(const std::function<void()>& onStopWinningLines);
  void StopAnimationOneByOneLine();

  // The display.
  ISlotMachineUI& GetUI() const;  // an error before there is one
  void ResetWin() { GetUI().ResetWin(); }
  void TransferWinCoinsToTotalAmount() { GetUI().TransferWinCoinsToTotalAmount(); }
  void SetBet(int bet) override;  // and shows what comes with it

  // Plays the machine's sounds; none for one that is silent.
  const std::shared_ptr<IAudioPlayerWrapper>& GetAudioPlayer() const;

  // The server's word.
  void UpdateConfiguration() override;
  void CheckConfiguration();  // the same for who may spin meanwhile: what the spin tells is newer then
  void ParseNotifications(const app::INotificationsContainer& news);  // of a spin, or a pick
  void ApplyUserProfile();  // that the last spin brought
  void OnCloseSlot();       // the same, when the player leaves in the middle of a spin

  const std::string& Name() const override { return slotName; }
  app::SlotMachineState State() const override;
  app::StateSwitcherState GameState() const override;

  // Made by hand in the slot's scene.
  std::string slotName;                                                        // the server's
  Plugins configPreReelsHandlers, spinStageActions, finalizationStageActions;  // in the order of asking
  std::vector<engine::Ref<app::NotificationsActionsAbstractParser>> notificationsParsers;
  std::vector<engine::Ref<ReSpinAction>> reSpinActions, reSpinActionsForFreeSpin;
  engine::Ref<AbstractMakeSpinExtraProvider> makeSpinExtraProvider;
  engine::Ref<SlotConfigModifier> slotConfigModifier;
  std::vector<engine::Ref<SlotMachineReels>> reelsConfiguration;  // the usual ones; those of free spins
  engine::Ref<ReelConfigurationSwitcher> reelsSwitcher;
  engine::Ref<AbstractGameStateSwitcher> stateSwitcher;
  engine::Ref<SlotMachineUIAggregator> uIAggregator;
  engine::Ref<SlotMachineUIController> display;  // one that stands in the scene itself
  std::vector<engine::Ref<AbstractChooseBetWindow>> chooseBetWindows;
  engine::Ref<AbstractSlotEmotionsController> emotionsController;
  engine::Ref<ui::IAudioSettings> audioSettings;  // without them spins are silent
  std::string freeSpinsSpecialTextKey;            // of a text that stands for the number of free spins
  float additionalLoadingShowTime = 2;            // seconds for which the cover stays once the slot is ready
  bool animateBonusIconBeforeRespin = true;
  bool localTest = false;  // the quest is the game's, whatever the server says

  // What another kind of machine may change.
  virtual engine::Ref<app::ISlotGameCommands> GetSlotGameInterface();  // decides its spins
  virtual engine::Ref<ISlotMachineUI> CreateUI();
  virtual std::shared_ptr<IAudioPlayerWrapper> CreateAudioPlayerWrapper();
  virtual engine::Task<> Init();                       // joins the running game before it opens
  virtual bool PlaysForCoins() const { return true; }  // the player's
  virtual Parameters CreateSpinRequest();
  virtual Parameters CreateFreespinRequest();

  SlotMachineDriver();
  ~SlotMachineDriver() override;
  void OnStart() override;
  void OnUpdate() override;
  DESCRIBE(SlotMachineDriver, (Component), slotName, configPreReelsHandlers, spinStageActions,
           finalizationStageActions, notificationsParsers, reSpinActions, reSpinActionsForFreeSpin,
           makeSpinExtraProvider, slotConfigModifier, reelsConfiguration, reelsSwitcher, stateSwitcher,
           uIAggregator, display, chooseBetWindows, emotionsController, audioSettings,
           freeSpinsSpecialTextKey, additionalLoadingShowTime, animateBonusIconBeforeRespin, localTest)

 private:
  engine::Component& QueueOwner() override { return *this; }

  bool _isAutoSpin = false;
  std::unique_ptr<SlotMachineParts> _parts;
};

}  // namespace slot_machine
