#include "UIRaiseBetHint.h"

#include "app/rewards/LevelUpData.h"
#include "app/services/SlotGlobalEvents.h"
#include "engine/platform/Preferences.h"
#include "slot_machine/machine/PlayedSlot.h"
#include "ui/windows/WindowManager.h"

namespace lobby {

REGISTER(UIRaiseBetHintController)
REGISTER(UIRaiseBetHintSpinParser)

using engine::Preferences;

static constexpr auto betWasIncreased = "BetWasIncreased";

void UIRaiseBetHintController::OnStart() {
  _levelUp = app::ServiceProvider::globalEvents->OnLevelUp.Connect([this](const auto& data, auto&, bool) {
    const bool isTime = data.level == 2 || data.level == 5;
    if (isTime && Preferences::GetInteger(betWasIncreased) == 0) Run(Advise());
  });
}

// A window may tell of the new level first. The touch that closes it would end the hint, too. While the
// machine isn't at rest, and at its highest bet, there is no bet to raise.
engine::Task<> UIRaiseBetHintController::Advise() {
  co_await engine::Seconds(1);
  const auto machine = slot_machine::FindPlayedSlot();
  co_await engine::Until([&] {
    return hint->Owner().IsActiveInHierarchy() && slot_machine::IsAtRest(machine) &&
           !ui::WindowManager::Current().IsAnyWindowOpened();
  });
  if (machine && !machine->IsMaxBet()) hint->Show();
}

void UIRaiseBetHintController::IncreaseBet() {
  if (Preferences::GetInteger(betWasIncreased) != 0) return;
  Preferences::SetInteger(betWasIncreased, 1);
  Preferences::Save();
}

std::shared_ptr<app::IAction> UIRaiseBetHintSpinParser::TryParse(
    const app::INotificationsContainer& notifications, engine::Ref<app::ISlotMachine>) {
  using app::NotificationsContainerExtensions::GetNotifications;
  const bool hasRisen = !GetNotifications(&notifications, "maxBetUp").empty() ||
                        !GetNotifications(&notifications, "betUp").empty();  // in a quest
  return hasRisen ? ui::ShowHintAction(hint) : nullptr;
}

}  // namespace lobby
