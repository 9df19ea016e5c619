/*
 * When a spin's data holds "bonusGame", an intro and an offer are queued: the player picks a gate,
 * the pick goes to the server, and the reply brings the wheel game to play. Free spins that it
 * earns start last, after the slot has switched to the chosen half. A failed request or a game cut
 * short ends in LoadAnew instead.
 */
#include "FireAndIceBonusGameChooser.h"

#include "app/slot/ActionExtension.h"
#include "app/slot/ExtraSpinActionsContextExtension.h"
#include "engine/Answer.h"
#include "framework/texts/LocaleExtension.h"
#include "slot_machine/bonus/ChooserUtils.h"
#include "ui/sound/AudioPlayer.h"

namespace themes::fireandice {

REGISTER(FireAndIceBonusChooseWindow)
REGISTER(FireAndIceBonusGameChooser)

void FireAndIceBonusChooseWindow::SetRanges(const FireAndIceSlotConfigWrapper& rules) {
  const auto& locale = framework::Locale::CurrentLocale();
  fireDescriptionLabel->SetText(framework::LocaleExtension::GetText(
      locale, "IF_bonuswheel_choose_fire", {{"y0", rules.fire.from}, {"y1", rules.fire.to}}));
  iceDescriptionLabel->SetText(framework::LocaleExtension::GetText(
      locale, "IF_bonuswheel_choose_ice", {{"x0", rules.ice.from}, {"x1", rules.ice.to}}));
}

engine::Task<bool> FireAndIceBonusChooseWindow::Show() {
  // Cleared first, or the pick from an earlier offer would end the wait below at once.
  _isFire.reset();
  Owner().SetActive(true);
  handHintController->StartHint();
  co_await engine::Until([this] { return _isFire.has_value(); });
  handHintController->StopHint();
  ui::AudioPlayer::PlayOneShot(chooseSound);
  animator->SetTrigger(*_isFire ? "Fire" : "Ice");
  co_await engine::Seconds(choosingTime);
  co_return *_isFire;
}

void FireAndIceBonusChooseWindow::Choose(bool fire) {
  // The first pick stands. A second tap during choosingTime would otherwise change the result
  // after the gate's animation has begun.
  if (!_isFire) _isFire = fire;
}

void FireAndIceBonusGameChooser::Choose(const app::SpinInfo& info, app::IExtraSpinActionsContext& context,
                                        std::shared_ptr<const app::SlotState>) {
  if (!app::ExtraContainerExtension::ContainsField(info.spin.get(), "bonusGame")) return;
  // One spin is offered once, even if it is passed in again. The weak pointer doesn't keep the
  // spin alive, and an expired one locks to null.
  if (_offered.lock() == info.spin) return;
  _offered = info.spin;
  context.AppendAction(slot_machine::MakeBonusGameIntro(this, info, emotionsController));
  // The action runs later, so it holds its own copy of info.
  app::ExtraSpinActionsContextExtension::AppendAction(context, this, [=, this] { return Offer(info); });
}

engine::Task<> FireAndIceBonusGameChooser::Offer(app::SpinInfo info) {
  // The cast throws unless the configuration is the wrapper that FireAndIceSlotConfigModifier puts
  // in place.
  chooseWindow->SetRanges(dynamic_cast<const FireAndIceSlotConfigWrapper&>(*info.machine->Configuration()));
  const bool isFire = co_await chooseWindow->Show();
  const engine::Answer<framework::JsonObject> answer;
  // Fire is "left", as in ToServerSlotState, so it sends 1 and ice sends 0.
  info.parameters->MakeChoice("left", isFire ? 1 : 0, answer.Success(), answer.Failure());
  const auto reply = co_await answer;
  chooseWindow->Owner().SetActive(false);
  if (reply) {
    const auto game = Run(Play(info, isFire ? FireAndIceSlotState::Fire : FireAndIceSlotState::Ice, *reply));
    co_await game;
    if (!game.WasCutShort()) co_return;
  }
  slot_machine::ChooserUtils::LoadAnew(*info.machine, answer.Error());
}

engine::Task<> FireAndIceBonusGameChooser::Play(app::SpinInfo info, FireAndIceSlotState side,
                                                framework::JsonObject reply) {
  const auto data = bonusGame->ParseChosen(reply.GetObject("extra").GetObject("bonusGame"), info, side);
  co_await app::ActionExtension::PlayAndWaitForCompletion(
      slot_machine::MakeBonusGameWithWin(*bonusGame, data, info, emotionsController));
  slot_machine::ChooserUtils::ProcessQuest(info.machine, reply, info.parameters);
  const int freeSpins = reply.GetInt("freeSpinsEarned");
  if (freeSpins <= 0) co_return;
  const auto& states = bonusGame->slotStateController;
  // Must come before StartFreeSpins: through PlayIn it puts the reels of this half into the rules.
  states->SetState(side);
  // A change of state locks the machine until its animation calls UnlockMachine. If nothing was
  // locked, the wait is over at once.
  co_await engine::Until([&] { return !states->IsPlaying(); });
  states->slotMachine->StartFreeSpins(freeSpins);
}

}  // namespace themes::fireandice
