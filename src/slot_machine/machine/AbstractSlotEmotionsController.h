#pragma once

#include <memory>
#include <vector>

#include "AbstractSlotEmotionsProvider.h"
#include "app/slot/SlotSpinResult.h"
#include "engine/World.h"
#include "slot_machine/bonus/IBonusGameDataProvider.h"

namespace slot_machine {

// The celebrations of a slot. Each is an action to queue, or none when there is nothing to celebrate. This
// base celebrates nothing.
class AbstractSlotEmotionsController : public AbstractSlotEmotionsProvider {
 public:
  Action GetEmotion(const std::string& /*name*/, Parameters) override { return nullptr; }
  virtual bool IsInited() const { return true; }
  virtual Action OnShowSpinResult(int64_t /*reward*/, int64_t /*bet*/, Parameters) { return nullptr; }
  virtual Action OnBonusEnd(int /*reward*/) { return nullptr; }
  virtual Action OnFreeSpinsStart() { return nullptr; }
  virtual Action OnFreeSpinBigWin(int64_t /*reward*/, int64_t /*bet*/) { return nullptr; }
  virtual Action OnAllOfOneKind(const std::vector<app::SlotWinningPayLine>& /*lines*/, int /*reelsCount*/) {
    return nullptr;
  }
  virtual Action ShowWinEmotion(int64_t /*reward*/) { return nullptr; }
  virtual Action ShowWinEmotion(std::shared_ptr<IBonusGameDataProvider>, Parameters) { return nullptr; }
  virtual Action ShowBonusGameEmotion() { return nullptr; }
  virtual Action ShowJackpotEmotion(int64_t /*reward*/) { return nullptr; }
  virtual bool TryClose() { return false; }  // skips a celebration; false when none runs

  DESCRIBE(AbstractSlotEmotionsController, (AbstractSlotEmotionsProvider))
};

// The celebration that the call asks for. There is none without a controller, nor when that fails.
template <class Call>
std::shared_ptr<app::IAction> GetCelebration(const engine::Ref<AbstractSlotEmotionsController>& emotions,
                                             const Call& call) {
  std::shared_ptr<app::IAction> celebration;
  if (emotions) engine::World::Current().Guard([&] { celebration = call(*emotions); });
  return celebration;
}

}  // namespace slot_machine
