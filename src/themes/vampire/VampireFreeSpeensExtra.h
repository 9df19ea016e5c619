#pragma once

#include "app/slot/ExtraSpinActionsParserAbstract.h"
#include "engine/motion/Animator.h"
#include "engine/sound/AudioClip.h"
#include "ui/sound/AudioPlayerWithSlotSettings.h"

namespace themes::vampire {

// Free spins belong to the bat or to the wolf, whom the server has drawn: "werewolfAndVampire.freeSpinsType".
// That one's icons take another form, and light and sounds change.
class VampireFreeSpeensExtra : public app::ExtraSpinActionsParserAbstract,
                               public app::IExtraActionApplyState {
 public:
  bool TryParse(const app::SpinInfo& info, app::IExtraSpinActionsContext& context) override;
  void ApplyState(const app::SpinInfo& info) override { ReadType(info); }
  bool OnFreeSpinsStart(const app::SpinInfo& info, app::IExtraSpinActionsContext& context) override;
  bool OnFreeSpinsEnd(const app::SpinInfo& info, app::IExtraSpinActionsContext& context) override;

  engine::Ref<engine::Animator> animator;  // "Scatter", "Close" and "is_Blue"
  engine::Ref<ui::IAudioSettings> audioController, audioControllerWerewolf;  // of the machine
  engine::Ref<engine::AudioClip> vampireSound, werewolfSound;
  DESCRIBE(VampireFreeSpeensExtra, (ExtraSpinActionsParserAbstract), animator, audioController,
           audioControllerWerewolf, vampireSound, werewolfSound)

 private:
  using Machine = engine::Ref<app::ISlotMachine>;
  void ReadType(const app::SpinInfo& info);
  void Begin(const Machine& machine);
  void ChangeAndPlayIcons(const Machine& machine, int src, int dest) const;

  int _freeSpinsType = 0;  // of the free spins that come or run
};

}  // namespace themes::vampire
