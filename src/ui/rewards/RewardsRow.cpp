/*
 * Shows a reward as a row of views, each with a picture, an amount and, for boosters, a
 * multiplier. RewardsRow drops the empty rewards and has its model repeated for the rest;
 * RewardView then picks the picture and the wording by type.
 */
#include "RewardsRow.h"

#include "app/slot/SlotGameStringUtils.h"
#include "engine/World.h"
#include "ui/texts/Number.h"
#include "ui/widgets/Rows.h"

namespace ui {

using app::ResourceType;

REGISTER(RewardView)
REGISTER(RewardsRow)

static std::string PictureOf(const app::ResourcesBonusReward& reward) {
  switch (reward.type) {
    case ResourceType::CollectionPacks:
      return "kit-icons/card-pack";
    case ResourceType::X2Exp:
      return "kit-icons/bolt";
    case ResourceType::X2HourlyBonus:
      return "kit-icons/gift";
    case ResourceType::VipStatus:
      return "kit-icons/crown";
    case ResourceType::Dice:
      return "kit-icons/die";
    case ResourceType::WOFUp:
      return "kit-icons/wheel-upgrade";
    case ResourceType::Plant:
      return "kit-icons/plant";
    case ResourceType::Coins:
      return "kit-icons/coins-many";
    // Types without a picture of their own still get one, so a new type needs no change here to be
    // shown.
    default:
      return "kit-icons/gold-star";
  }
}

static bool IsTime(ResourceType type) {
  return type == ResourceType::X2Exp || type == ResourceType::X2HourlyBonus ||
         type == ResourceType::VipStatus;
}

void RewardView::Show(const app::ResourcesBonusReward& reward) {
  icon->sprite = GetWorld().assets.Find<engine::Sprite>(PictureOf(reward));
  // Boosters and VIP status are measured in time, so their value is worded as a duration and not
  // as a count.
  amount->SetText(IsTime(reward.type)
                      ? app::SlotGameStringUtils::TimeToFormatString(int(reward.value), true, 2, false, true)
                      : Number(reward.value));
  if (!multiplier) return;
  const bool isBooster = reward.type == ResourceType::X2Exp || reward.type == ResourceType::X2HourlyBonus;
  // A kind below 2 counts as 2: 0 gives "×2", and 3 gives "×3". Other types get an empty text,
  // which clears whatever the label held.
  multiplier->SetText(isBooster ? "×" + std::to_string(std::max(reward.kind, 2)) : "");
}

void RewardsRow::Show(Rewards rewards) {
  // The same limit as for flights, so the row has no entry that wouldn't fly.
  std::erase_if(rewards, [](const auto& reward) { return reward.value < 1; });
  ShowRows(Owner(), *model, rewards, [](RewardView& view, const auto& reward) { view.Show(reward); });
}

}  // namespace ui
