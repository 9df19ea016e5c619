/*
 * Looks at the offers twice a second and opens the first that ends soon, once neither a window nor
 * the machine is in the way. The task ends when it has opened one or found an offer window already
 * open or due; until then anything else in the way only puts it off.
 */
#include "PromosWithTimerInGameReminder.h"

#include <algorithm>

#include "PromosWithTimerPresenter.h"
#include "app/features/FeatureManagersContainer.h"
#include "slot_machine/machine/SlotMachineDriver.h"
#include "ui/FeaturePlace.h"
#include "ui/windows/WindowManager.h"

namespace commerce {

using namespace engine;

REGISTER(PromosWithTimerInGameReminder)
static const ui::PartOfPlace inSlot("Slot", "promo/slot");

bool PromosWithTimerInGameReminder::CanShowWindowInSlot() const {
  // A scene without a machine counts as free.
  const auto machine = slot_machine::SlotMachineDriver::FindSlotMachineInScene(*Owner().Scene());
  return !machine || (machine->uIAggregator && machine->uIAggregator->IsInitialized() && machine->IsReady() &&
                      machine->GameState() == app::StateSwitcherState::Slot);
}

Task<> PromosWithTimerInGameReminder::Remind() {
  using enum ui::WindowType;
  const Ref<PromosWithTimerPresenter> presenter = app::FindPresenter<PromosWithTimerPresenter>();
  while (presenter) {
    // Stands first so that every continue below passes through a wait; otherwise the loop would
    // not give way.
    co_await Seconds(0.5);
    if (presenter->IsOld() || !presenter->HasPromo()) continue;
    const auto promo = std::ranges::find_if(*presenter->GetState(),
                                            [&](const PromoData& one) { return presenter->EndsSoon(one); });
    if (promo == presenter->GetState()->end() || promo->IsOver()) continue;
    const ui::WindowManager& windows = ui::WindowManager::Current();
    if (windows.IsWindowOpened(PromosWindow) || windows.WillOpenWindow(PromosWindow)) co_return;
    if (windows.IsAnyWindowOpened() || windows.WillOpenAnyWindow() || !CanShowWindowInSlot()) continue;
    co_return presenter->OpenPromo(promo->id);
  }
}

}  // namespace commerce
