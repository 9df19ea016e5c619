#pragma once

#include <memory>
#include <vector>

#include "app/connection/CommandReply.h"
#include "app/rewards/ResourcesBonus.h"
#include "ui/flights/ResourcesAnimationManager.h"

namespace ui {

using Rewards = std::vector<app::ResourcesBonusReward>;

// Lets what the server has just given fly to its counters. The coins are in the balance once they have
// landed, which is told, or at once where no counter shows them. Whoever waits for more of something hears of
// it.
void FlyRewards(const ResourcesAnimationManager::Start& from, const Rewards& rewards,
                std::function<void()> onLanded = nullptr);

// The same for rewards that the server has given and that fly only later, such as when the player takes them
// out of a window. The balance is right in any case: a profile that comes meanwhile has the coins already.
class GivenRewards {
 public:
  explicit GivenRewards(Rewards rewards);  // at the latest when the server's answer is there
  const Rewards& All() const { return _rewards; }
  void Fly(const ResourcesAnimationManager::Start& from, std::function<void()> onLanded = nullptr) const;
  void Arrive() const;  // at once, unless they have flown
  void Leave() const;   // nobody is there any more to let them fly

 private:
  Rewards _rewards;
  std::shared_ptr<std::function<void()>> _arrive;
};

// The same for who may be gone before they fly: the balance has them at the latest when nobody holds them any
// more.
using SureRewards = std::shared_ptr<const GivenRewards>;
SureRewards GiveForSure(Rewards rewards);

// For coins that nobody saw arrive. A profile that has overtaken the server's answer may have them already,
// so they aren't added.
void RefreshBalance();

// Claims a reward; one of the two callbacks tells how it went.
using Claim = std::function<void(std::function<void(const Rewards&)> onSuccess, app::CommandReply::OnError)>;

// Lets the player take a reward by a button: asks the server, and then lets it fly, or tells why it doesn't
// come. All of it goes on if the window closes meanwhile; the end finds out by IfAlive:
//
//   const auto claim = [](auto onSuccess, auto onError) {
//     CommandReply::Tell(*serverConnection, Change("loginBonus.get"), {}, [=] { onSuccess({{Coins, 500}}); },
//     onError);
//   };
//   CollectReward(button->Owner(), claim, [close = ClosesThis()](bool isCollected) { close(); });
//
// The failure is the text for one that doesn't say why.
void CollectReward(const ResourcesAnimationManager::Start& from, const Claim& claim,
                   std::function<void(bool isCollected)> onEnd = nullptr,
                   std::string_view failure = "command_error");

}  // namespace ui
