/*
 * Shows a gift with its message and amounts, and reports when the player takes it. Fill matches
 * each prepared item with the reward of its type, hides the items without one and then lays out
 * the window. CollectReward fires the claim with the button's place and closes.
 */
#include "AdminBonusWindow.h"

#include <algorithm>

#include "framework/texts/Locale.h"
#include "framework/texts/StringUtils.h"

namespace ui {

using app::ResourceType;
namespace StringUtils = framework::StringUtils;

REGISTER_WINDOW(
    AdminBonusWindow,
    AdminBonusWindow::Show({"Thank you!", {{ResourceType::Coins, 500}, {ResourceType::X2Exp, 3600}}, {}}))

static std::string TextOf(const app::ResourcesBonusReward& reward) {
  // The type tells how to read the value: as a span of time for a status or a doubling, else as an
  // amount.
  switch (reward.type) {
    case ResourceType::VipStatus:
      return StringUtils::TimeToFormatStringPlural(reward.value, {"days", "hours", "minutes", "seconds"},
                                                   true, 1);
    case ResourceType::X2Exp:
    case ResourceType::X2HourlyBonus:
      return StringUtils::TimeToString(reward.value);
    default:
      return StringUtils::ToShortNumberString(double(reward.value));
  }
}

void AdminBonusWindow::Fill(const AdminBonusWindowInfo& gift) {
  // A message of "0" counts as none.
  const std::string message = gift.message == "0" ? "" : gift.message;
  messageLabel->SetText(framework::Locale::CurrentCulture().ToUpper(message));
  for (const RewardItem& item : items) {
    // Finds the first reward of the type; a second one of the same type wouldn't be shown.
    const auto reward = std::ranges::find(gift.rewards, item.type, &app::ResourcesBonusReward::type);
    item.itemObject->SetActive(reward != gift.rewards.end());
    if (reward == gift.rewards.end()) continue;
    item.text->SetText(TextOf(*reward));
    // A kind without a look leaves the icon as it is. A negative one becomes a huge size_t and
    // fails the check as well.
    if (size_t(reward->kind) < item.looks.size()) item.icon->ShowNamed(item.looks[size_t(reward->kind)]);
  }
  // Comes after the loop, which settles what is visible, and before the parts are stacked around
  // the grid.
  grid->ForceAlign();
  parts->Reposition();
}

void AdminBonusWindow::CollectReward() {
  TrackAction("collect");
  engine::Fire(Opened().onClaim, claimBtnTransf->transform.WorldPosition());
  Close();
}

}  // namespace ui
