#pragma once

#include <vector>

#include "app/connection/CommandReply.h"
#include "app/rewards/ResourcesBonus.h"
#include "ui/flights/ResourcesAnimationManager.h"

namespace ui {

using Rewards = std::vector<app::ResourcesBonusReward>;

// Lets what the server has just given fly to its counters. The coins are in the balance once they have
// landed, which is told, or at once where no counter shows them. Whoever waits for more of something hears of
// it. Coins that were given earlier and have waited for the player arrive by what ExpectMoney gave.
void FlyRewards(const ResourcesAnimationManager::Start& from, const Rewards& rewards,
                std::function<void()> onLanded = nullptr, std::function<void()> arrive = nullptr);

// Claims a reward; one of the two callbacks tells how it went.
using Claim = std::function<void(std::function<void(const Rewards&)> onSuccess, app::CommandReply::OnError)>;

// Lets the player take a reward by a button: asks the server, and then lets it fly, or tells why it doesn't
// come. All of it goes on if the window closes meanwhile; the end finds out by IfAlive:
//
//   const auto claim = [](auto onSuccess, auto onError) {
//     CommandReply::Tell(*serverConnection, "loginBonus.get", {}, [=] { onSuccess({{Coins, 500}}); },
//     onError);
//   };
//   CollectReward(button->Owner(), claim, [close = ClosesThis()](bool isCollected) { close(); });
void CollectReward(const ResourcesAnimationManager::Start& from, const Claim& claim,
                   std::function<void(bool isCollected)> onEnd = nullptr);

}  // namespace ui
