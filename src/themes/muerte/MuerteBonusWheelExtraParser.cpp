/*
 * Shows the wheel of a spin, confirms it to the server and then starts free spins or the game of
 * paper animals. Choose queues the intro and after it ShowWheel, which takes these steps in order
 * and gives no prize before the answer has come.
 */
#include "MuerteBonusWheelExtraParser.h"

#include "app/slot/ActionExtension.h"
#include "app/slot/ExtraSpinActionsContextExtension.h"
#include "engine/Answer.h"
#include "slot_machine/bonus/ChooserUtils.h"

namespace themes::muerte {

REGISTER(MuerteBonusWheelExtraParser)

static constexpr auto FIELD_NAME = "deadDay.wheel";

void MuerteBonusWheelExtraParser::Choose(const app::SpinInfo& info, app::IExtraSpinActionsContext& context,
                                         std::shared_ptr<const app::SlotState>) {
  if (!app::ExtraContainerExtension::ContainsField(info.spin.get(), FIELD_NAME)) return;
  // A spin that is offered again must not queue its wheel twice. The weak pointer compares it
  // without keeping it alive.
  if (_shown.lock() == info.spin) return;
  _shown = info.spin;
  const auto data = info.spin->extra.GetArray(FIELD_NAME).AsObjects().front();
  const auto bonusGame = data.GetObject("bonusGame");
  context.AppendAction(slot_machine::MakeBonusGameIntro(this, info, emotionsController));
  app::ExtraSpinActionsContextExtension::AppendAction(
      context, this, [=, this, wheelData = data.ToObject<MuerteWheelData>()] {
        return ShowWheel(info, wheelData, bonusGame);
      });
}

engine::Task<> MuerteBonusWheelExtraParser::ShowWheel(app::SpinInfo info, MuerteWheelData data,
                                                      framework::JsonObject bonusGame) {
  co_await Run(wheel->Show(data.sectors, data.targetSector));
  // Fixed before the choice is sent, so the wait for the answer is part of the 2 seconds: a reply
  // after 0.5 leaves 1.5.
  const double shownUntil = GetWorld().Now().game + waitAfterWheelSpinEnd;
  const engine::Answer<framework::JsonObject> answer;
  info.parameters->MakeChoice(FIELD_NAME, 0, answer.Success(), answer.Failure());
  const auto reply = co_await answer;
  co_await engine::Seconds(shownUntil - GetWorld().Now().game);
  wheel->Owner().SetActive(false);
  // A failed answer ends here, with neither prize nor quest.
  if (!reply) co_return slot_machine::ChooserUtils::LoadAnew(*slotMachine, answer.Error());
  if (data.freeSpinCount > 0) {
    nextIcon->SetTargetIconId(data.freeSpinIcon);
    slotMachine->StartFreeSpins(data.freeSpinCount);
  } else {
    // Checked only in this branch, as free spins do without this data.
    if (!bonusGame) throw framework::ArgumentError("Bonus game data not set.", "bonusGame");
    co_await app::ActionExtension::PlayAndWaitForCompletion(slot_machine::MakeBonusGameWithWin(
        *bonus, bonus->ParseWon(bonusGame, info), info, emotionsController));
  }
  // Reached right after free spins are started, but after the bonus game only once it has been
  // played to its end.
  slot_machine::ChooserUtils::ProcessQuest(info.machine, *reply, info.parameters);
}

}  // namespace themes::muerte
