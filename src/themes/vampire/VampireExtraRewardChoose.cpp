/*
 * Offers an extra reward when the spin's data has a field for it. TryParse gathers the reels that
 * are full of one creature and queues Offer, which lets them shine, stops them and then opens the
 * window for the choice.
 */
#include "VampireExtraRewardChoose.h"

#include <algorithm>

#include "app/slot/Actions.h"

namespace themes::vampire {

REGISTER(VampireExtraRewardChoose)

static bool IsFullOfOneCreature(const std::vector<int>& icons) {
  // Compares the count with the whole length: 1, 1, 1 is full and 1, 2, 1 is not. An empty list
  // counts as full.
  constexpr int VAMPIRE_ITEM = 1, WEREWOLF_ITEM = 2;
  return std::ranges::count(icons, VAMPIRE_ITEM) == std::ssize(icons) ||
         std::ranges::count(icons, WEREWOLF_ITEM) == std::ssize(icons);
}

bool VampireExtraRewardChoose::TryParse(const app::SpinInfo& info, app::IExtraSpinActionsContext& context) {
  constexpr auto field = "werewolfAndVampire.extraReward";
  if (!app::ExtraContainerExtension::ContainsField(info.spin.get(), field)) return false;
  std::vector<int> reels;
  // Reels without a result are passed over; the offer is made even if no reel is full.
  for (int reel = 0; reel < info.machine->ReelsCount(); ++reel)
    if (const auto result = info.parameters->TryGetSpinResultForReel(reel);
        result && IsFullOfOneCreature(result->reelItems))
      reels.push_back(reel);
  // Reward and reels are copied, as the action runs after this method has returned.
  const auto offer = [this, reward = info.spin->extra.GetInt64(field), reels] {
    return Offer(reward, reels);
  };
  context.AppendAction(std::make_shared<app::CoroutineAction>(offer, this));
  return true;
}

// The list is taken by value, so the coroutine has its own copy across the waits.
engine::Task<> VampireExtraRewardChoose::Offer(int64_t extraReward, std::vector<int> reelsToSelect) {
  for (const int reel : reelsToSelect) intrigueFXManager->Play(reel);
  co_await engine::Seconds(1);
  for (const int reel : reelsToSelect) intrigueFXManager->Stop(reel);
  co_await engine::Seconds(1);
  co_await chooseWindow->Show(extraReward);
}

}  // namespace themes::vampire
