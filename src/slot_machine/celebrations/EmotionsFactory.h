#pragma once

#include "SpinWinEmotion.h"
#include "TriggerEmotions.h"
#include "WinEmotion.h"

namespace slot_machine {

// Brings those celebrations from their bundles that each game has of its own.
class EmotionsFactory : public engine::Component {
 public:
  // In bundles, as in "celebrations:spin-win".
  struct EmotionAggregator {
    std::string velmoraSlotsEmotion, cobbletonSlotEmotion;
    DESCRIBE(EmotionAggregator, (), velmoraSlotsEmotion, cobbletonSlotEmotion)
  };

  // The game goes on without those that can't be loaded.
  engine::Until WaitInit() const {
    return engine::Until([this] { return _answered == 4; });
  }
  const engine::Ref<SpinWinEmotion>& GetSpinWinEmotion() const { return _spinWin; }
  const engine::Ref<FreeSpinsEmotion>& GetFreeSpinsEmotion() const { return _freeSpins; }
  const engine::Ref<BonusGameEmotion>& GetBonusGameEmotion() const { return _bonusGame; }
  const engine::Ref<WinEmotion>& GetWinEmotion() const { return _win; }

  EmotionAggregator spinWinEmotionAggregator, freeSpinsEmotionAggregator, bonusGameEmotionAggregator,
      winEmotionAggregator;
  void OnStart() override { Run(LoadAll()); }
  DESCRIBE(EmotionsFactory, (Component), spinWinEmotionAggregator, freeSpinsEmotionAggregator,
           bonusGameEmotionAggregator, winEmotionAggregator)

 private:
  engine::Task<> LoadAll();
  template <class T>
  void Load(const EmotionAggregator& emotion, engine::Ref<T>& instance);

  int _answered = 0;
  engine::Ref<SpinWinEmotion> _spinWin;
  engine::Ref<FreeSpinsEmotion> _freeSpins;
  engine::Ref<BonusGameEmotion> _bonusGame;
  engine::Ref<WinEmotion> _win;
};

}  // namespace slot_machine
