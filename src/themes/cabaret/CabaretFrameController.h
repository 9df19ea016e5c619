/*
 * Declares a component that answers spin hooks and direct calls by setting triggers on one
 * animator. The hooks return false and leave the context untouched, so the spin gets no extra
 * actions from here. Two flags carry state between calls: one stops a second greeting, the other
 * holds the free spin trigger back from OnFreeSpinsStart until the next OnSpinStart.
 */
#pragma once

#include "app/slot/ExtraSpinActionsParserAbstract.h"
#include "engine/motion/Animator.h"
#include "slot_machine/machine/AbstractGameStateSwitcher.h"

namespace themes::cabaret {

// The stage around the reels: its lights greet the player, the big birds and free spins.
class CabaretFrameController : public app::ExtraSpinActionsParserAbstract {
 public:
  void OnBonusIconsPlay() const { animator->SetTrigger(bonusIconTrigger); }
  void OnPlayGirlIcon() const { animator->SetTrigger(girlIconTrigger); }

  bool TryParse(const app::SpinInfo&, app::IExtraSpinActionsContext&) override { return false; }
  bool OnSpinStart(const app::SpinInfo& info, app::IExtraSpinActionsContext& context) override;
  bool OnFreeSpinsStart(const app::SpinInfo& info, app::IExtraSpinActionsContext& context) override;
  bool OnFreeSpinsEnd(const app::SpinInfo& info, app::IExtraSpinActionsContext& context) override;

  engine::Ref<slot_machine::AbstractGameStateSwitcher> gameStateSwitcher;
  engine::Ref<engine::Animator> animator;
  std::string startSlotTrigger = "StartSlot", bonusIconTrigger = "BonusIconTrigger",
              girlIconTrigger = "GirlIconTrigger", startFreeSpinTrigger = "StartFreeSpinTrigger",
              stopFreeSpinTrigger = "StopFreeSpinTrigger";

  void OnEnable() override;
  DESCRIBE(CabaretFrameController, (ExtraSpinActionsParserAbstract), gameStateSwitcher, animator,
           startSlotTrigger, bonusIconTrigger, girlIconTrigger, startFreeSpinTrigger, stopFreeSpinTrigger)

 private:
  engine::Task<> GreetOnceOpen();

  // Turns true when the wait for loading is over, and from then on OnEnable starts no new
  // greeting.
  bool _hasGreeted = false;
  bool _playFreeSpinAnim = false;  // with the next spin, the first free one
};

}  // namespace themes::cabaret
