/*
 * Freezes the reels that a respin leaves alone, and queues the animations for a respin and its
 * total reward. SetupParameters works on the parameters of the new spin alone; the parser appends
 * coroutines to the context and returns true when it has done so. Both coroutines use the same
 * trigger of caseAnimator.
 */
#include "Rarure777Respin.h"

#include "app/slot/Actions.h"
#include "ui/sound/AudioPlayer.h"

namespace themes::rarure777 {

REGISTER(Rarure777Respin)
REGISTER(Rarure777SpinParser)

void Rarure777Respin::SetupParameters(slot_machine::SlotMachineSpinParametersOverride& newParameters,
                                      const Machine& machine, const Spin& respin) {
  const auto& extra = respin.Spin()->extra;
  // Without the field the number is -1, which matches no reel, so all are frozen. With 2 on a
  // machine of five reels, 0, 1, 3 and 4 are.
  const int spinning = extra ? extra.GetInt("rarure777.respin", -1) : -1;
  for (int reel = 0; reel < machine.ReelsCount(); ++reel)
    if (reel != spinning) newParameters.SetFrozenReel(reel);
}

bool Rarure777SpinParser::TryParse(const app::SpinInfo& info, app::IExtraSpinActionsContext& context) {
  constexpr auto field = "rarure777.totalReward";
  if (!app::ExtraContainerExtension::ContainsField(info.spin.get(), field)) return false;
  // A total of zero or less queues nothing.
  if (info.spin->extra.GetInt64(field) <= 0) return false;
  context.AppendAction(std::make_shared<app::CoroutineAction>([this] { return Celebrate(); }, this));
  return true;
}

engine::Task<> Rarure777SpinParser::Celebrate() {
  respinX2WinLabel->PlayWinAnimation();
  caseAnimator->SetTrigger("respin");
  co_await engine::Seconds(respinX2WinLabelAnimDuration);
}

bool Rarure777SpinParser::OnStartRespin(const app::SpinInfo&, app::IExtraSpinActionsContext& context) {
  context.AppendAction(std::make_shared<app::CoroutineAction>([this] { return AnnounceRespin(); }, this));
  return true;
}

engine::Task<> Rarure777SpinParser::AnnounceRespin() {
  respinLabel->SetActive(true);
  caseAnimator->SetTrigger("respin");
  ui::AudioPlayer::PlayOneShot(respinSound);
  co_await engine::Seconds(respinLabelAnimDuration);
  // The label is hidden only after the wait, so it shows for the whole announcement.
  respinLabel->SetActive(false);
}

}  // namespace themes::rarure777
