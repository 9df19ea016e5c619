/*
 * Declares what a respin needs: one class sets up the parameters of the extra spin, the other
 * takes part in handling the spin's reply and its start. The parser holds the label, sign,
 * animator and sound it works with, and its private coroutines can wait between steps.
 */
#pragma once

#include "Rarure777X2.h"
#include "app/slot/ExtraSpinActionsParserAbstract.h"
#include "slot_machine/reel_actions/ReSpinActionMakeSpinBase.h"

namespace themes::rarure777 {

// Only the reel that the server names spins once more: "rarure777.respin".
class Rarure777Respin : public slot_machine::ReSpinActionMakeSpinBase {
 public:
  DESCRIBE(Rarure777Respin, (ReSpinActionMakeSpinBase))

 protected:
  // Changes the override it gets by reference; the machine and the spin that led to the respin are
  // read-only here.
  void SetupParameters(slot_machine::SlotMachineSpinParametersOverride& newParameters, const Machine& machine,
                       const Spin& respin) override;
};

// Announces a respin, and celebrates what its chain has won.
class Rarure777SpinParser : public app::ExtraSpinActionsParserAbstract {
 public:
  bool TryParse(const app::SpinInfo& info, app::IExtraSpinActionsContext& context) override;
  bool OnStartRespin(const app::SpinInfo& info, app::IExtraSpinActionsContext& context) override;

  engine::Ref<engine::SceneObject> respinLabel;
  float respinLabelAnimDuration = 1;  // seconds
  engine::Ref<Rarure777X2> respinX2WinLabel;
  float respinX2WinLabelAnimDuration = 1;  // seconds
  engine::Ref<engine::Animator> caseAnimator;
  engine::Ref<engine::AudioClip> respinSound;
  DESCRIBE(Rarure777SpinParser, (ExtraSpinActionsParserAbstract), respinLabel, respinLabelAnimDuration,
           respinX2WinLabel, respinX2WinLabelAnimDuration, caseAnimator, respinSound)

 private:
  // Returns a task, so it can wait while the label is shown without holding up its caller's
  // thread.
  engine::Task<> AnnounceRespin();
  engine::Task<> Celebrate();
};

}  // namespace themes::rarure777
