#include "UIRaiseBetHint.h"

#include "app/rewards/LevelUpData.h"
#include "app/services/SlotGlobalEvents.h"
#include "engine/platform/Preferences.h"

namespace lobby {

REGISTER(UIRaiseBetHintController)
REGISTER(UIRaiseBetHintSpinParser)

using engine::Preferences;

static constexpr auto betWasIncreased = "BetWasIncreased";

void UIRaiseBetHintController::OnStart() {
  _levelUp = app::ServiceProvider::globalEvents->OnLevelUp.Connect([this](const auto& data, auto&, bool) {
    const bool isTime = data.level == 2 || data.level == 5;
    if (isTime && Preferences::GetInteger(betWasIncreased) == 0) hint->Show();
  });
}

void UIRaiseBetHintController::IncreaseBet() {
  if (Preferences::GetInteger(betWasIncreased) != 0) return;
  Preferences::SetInteger(betWasIncreased, 1);
  Preferences::Save();
}

std::shared_ptr<app::IAction> UIRaiseBetHintSpinParser::TryParse(
    const app::INotificationsContainer& notifications, engine::Ref<app::ISlotMachine>) {
  using app::NotificationsContainerExtensions::GetNotifications;
  return GetNotifications(&notifications, "maxBetUp").empty() ? nullptr : ui::ShowHintAction(hint);
}

}  // namespace lobby
