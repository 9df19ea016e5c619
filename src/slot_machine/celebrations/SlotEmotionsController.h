#pragma once

#include "EmotionsFactory.h"
#include "JackpotEmotion.h"
#include "PopupEmotions.h"
#include "slot_machine/bonus/IJackpotHintBlocker.h"
#include "slot_machine/display/SlotMachineUIAggregator.h"
#include "slot_machine/machine/AbstractSlotEmotionsController.h"

namespace slot_machine {

// All celebrations of a slot, and which of them a result gets.
class SlotEmotionsController : public AbstractSlotEmotionsController, public IJackpotHintBlocker {
 public:
  bool IsInited() const override { return _isInited; }
  // A jackpot is greeted in place of the win that it came with.
  Action OnShowSpinResult(int64_t reward, int64_t bet, Parameters parameters) override;
  Action OnFreeSpinsStart() override;
  // The game goes on while these two are shown.
  Action OnFreeSpinBigWin(int64_t reward, int64_t bet) override;
  Action OnAllOfOneKind(const std::vector<app::SlotWinningPayLine>& lines, int reelsCount) override;
  Action ShowBonusGameEmotion() override;
  Action ShowWinEmotion(int64_t reward) override;
  Action ShowWinEmotion(std::shared_ptr<IBonusGameDataProvider> reward, Parameters spinParameters) override;
  Action ShowJackpotEmotion(int64_t reward) override;
  Action GetEmotion(const std::string& name, Parameters parameters) override;
  bool TryClose() override;
  bool IsBlocking() const override;

  engine::Ref<SlotMachineUIAggregator> uIAggregator;
  engine::Ref<AbstractSlotEmotionsProvider> chain;  // the theme's own celebrations
  engine::Ref<JackpotEmotion> jackpotEmotionPrefab;
  engine::Ref<SlotEmotionsAudioController> audioController;
  engine::Ref<EmotionsFactory> emotionsFactory;
  void OnCreate() override;
  void OnStart() override { Run(Initialize()); }
  DESCRIBE(SlotEmotionsController, (AbstractSlotEmotionsController), uIAggregator, chain,
           jackpotEmotionPrefab, audioController, emotionsFactory)

 private:
  engine::Task<> Initialize();
  engine::Task<> TakeLoaded();
  template <class T>
  void Add(engine::Ref<T>& place, engine::Ref<T> emotion);

  engine::Ref<SpinWinEmotion> _spinWin;
  engine::Ref<FreeSpinsEmotion> _freeSpins;
  engine::Ref<BonusGameEmotion> _bonusGame;
  engine::Ref<WinEmotion> _win;
  engine::Ref<JackpotEmotion> _jackpot;
  engine::Ref<AllOfOneKindEmotion> _allOfOneKind;  // these two stand among the scene's cards
  engine::Ref<BigWinEmotion> _bigWin;
  std::vector<engine::Ref<IProgressableState>> _emotions;
  bool _isInited = false;
};

}  // namespace slot_machine
