/*
 * Offers the masks listed in a spin's "freeSpin" field and starts free spins with the one taken.
 * Choose queues Offer as a coroutine, which shows the masks, sends the pick, waits for the answer
 * and closes the choice before it touches the wild icons or the machine. ApplyState, also reached
 * through TryParse, sets the icons' mask from "indiana.freeSpin", and OnFreeSpinsEnd queues its
 * removal.
 */
#include "IndianaFreeSpinChooseHandler.h"

#include "IndianaFreeSpinWildIcon.h"
#include "app/slot/Actions.h"
#include "app/slot/AnimateIcons.h"
#include "engine/Answer.h"
#include "slot_machine/bonus/ChooserUtils.h"
#include "slot_machine/machine/SlotMachineDriver.h"

namespace themes::indiana {

REGISTER(IndianaFreeSpinChooseHandler)

using app::ExtraContainerExtension::ContainsField;
static constexpr auto choice = "freeSpin";

void IndianaFreeSpinChooseHandler::Choose(const app::SpinInfo& info, app::IExtraSpinActionsContext& context,
                                          std::shared_ptr<const app::SlotState>) {
  // The same spin object is offered once, however often it is passed in. The weak pointer
  // remembers it without keeping it alive.
  if (!ContainsField(info.spin.get(), choice) || _offered.lock() == info.spin) return;
  _offered = info.spin;
  auto& machine = dynamic_cast<slot_machine::SlotMachineDriver&>(*info.machine);
  machine.Enqueue(app::AnimateIcons::AnimateIconsCategory(this, info.machine, machine.ScatterItemId()));
  machine.ShowFreeSpinEmotion();
  const auto options = info.spin->extra.GetArray(choice).ParseAsArray(
      [](const framework::JsonObject& option) { return option.ToObject<IndianaFreeSpinOption>(); });
  context.AppendAction(
      std::make_shared<app::CoroutineAction>([=, this] { return Offer(info, options); }, this));
}

engine::Task<> IndianaFreeSpinChooseHandler::Offer(app::SpinInfo info,
                                                   std::vector<IndianaFreeSpinOption> options) {
  co_await indianaFreeSpinChoose->Show(options);
  const auto& taken = options[size_t(indianaFreeSpinChoose->Choise())];
  const engine::Answer<framework::JsonObject> answer;
  info.parameters->MakeChoice(choice, indianaFreeSpinChoose->Choise(), answer.Success(), answer.Failure());
  // The clock starts with the request, so waiting for the answer counts as showing: with 1.2
  // seconds and an answer after 0.5, another 0.7 remain.
  const double shownUntil = GetWorld().Now().game + animationLength;
  const auto reply = co_await answer;
  co_await engine::Seconds(shownUntil - GetWorld().Now().game);
  co_await indianaFreeSpinChoose->Close();
  // A failed request leaves here, after the masks are closed but before a mask is set up or free
  // spins start.
  if (!reply) co_return slot_machine::ChooserUtils::LoadAnew(*info.machine, answer.Error());
  IndianaFreeSpinWildIcon::Setup(taken.color, taken.multiplier);
  dynamic_cast<slot_machine::SlotMachineDriver&>(*info.machine).StartFreeSpins(taken.spins);
}

bool IndianaFreeSpinChooseHandler::TryParse(const app::SpinInfo& info, app::IExtraSpinActionsContext&) {
  ApplyState(info);
  return false;
}

void IndianaFreeSpinChooseHandler::ApplyState(const app::SpinInfo& info) {
  constexpr auto field = "indiana.freeSpin";
  const bool hasMask = ContainsField(info.spin.get(), field);
  // Without the field a default option with multiplier 1 is set up, which replaces a mask left
  // from earlier.
  const auto mask =
      hasMask ? info.spin->extra.GetObject(field).ToObject<IndianaFreeSpinOption>() : IndianaFreeSpinOption();
  IndianaFreeSpinWildIcon::Setup(mask.color, mask.multiplier);
}

bool IndianaFreeSpinChooseHandler::OnFreeSpinsEnd(const app::SpinInfo&,
                                                  app::IExtraSpinActionsContext& context) {
  // Queued, so that the mask stays until the actions before it have run.
  context.AppendAction(std::make_shared<app::AnonymousAction>([] { IndianaFreeSpinWildIcon::Setup("", 1); }));
  return true;
}

}  // namespace themes::indiana
