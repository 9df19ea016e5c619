/*
 * Brings rewards from the server's answer to the player's counters. GivenRewards announces the
 * coins as expected money and keeps the callback that releases them; flying, arriving or leaving
 * takes that callback, so it is used once at most. CollectReward puts the claim in front of this
 * and ends with a single yes or no for its caller.
 */
#include "CollectReward.h"

#include <memory>

#include "app/player/CurrentPlayer.h"
#include "app/rewards/IRewardsUI.h"
#include "engine/World.h"

namespace ui {

using app::ResourceType;

void RefreshBalance() {
  if (engine::World::Current().IsQuitting()) return;
  engine::World::Current().Guard([] {
    const auto user = app::ServiceProvider::userServices.Find();  // none while the game begins anew
    if (user) user->RequestUserData();
  });
}

// The last to land tells. Only then the display may learn of boosters and packs by a new profile: one that
// came earlier would bring the coins, too, and they would be there before they are.
static void Fly(const ResourcesAnimationManager::Start& from, const Rewards& rewards,
                std::function<void()> arrive, std::function<void()> onLanded) {
  // The pointer is null, but its deleter still runs when the last copy goes. Each flight's
  // callback holds one; if nothing flies, the end comes before this function returns.
  const auto end = std::shared_ptr<void>(nullptr, [onLanded = std::move(onLanded)](void*) {
    RefreshBalance();
    engine::World::Current().Guard([&] { engine::Fire(onLanded); });
  });
  const auto coins = std::make_shared<std::function<void()>>(std::move(arrive));
  for (const app::ResourcesBonusReward& reward : rewards) {
    if (reward.value < 1) continue;
    const auto land = [end, type = reward.type, coins] {
      // The first coins to land release the whole sum; later ones find the callback taken.
      if (type == ResourceType::Coins) engine::Fire(std::exchange(*coins, nullptr));
      app::IRewardsUI::Current().Refresh(type);
    };
    ResourcesAnimationManager::PlayAnimation(
        ResourcesAnimationManager::ResourceTypeToAnimResources(reward.type), from, land, reward.kind);
  }
}

void FlyRewards(const ResourcesAnimationManager::Start& from, const Rewards& rewards,
                std::function<void()> onLanded) {
  // The temporary may go at once, since Fly has taken the callback out of it.
  GivenRewards(rewards).Fly(from, std::move(onLanded));
}

GivenRewards::GivenRewards(Rewards rewards)
    : _rewards(std::move(rewards)), _arrive(std::make_shared<std::function<void()>>()) {
  int64_t coins = 0;
  for (const app::ResourcesBonusReward& reward : _rewards)
    if (reward.type == ResourceType::Coins) coins += reward.value;
  // Coins of 300 and 200 are expected as one sum of 500. Without coins the callback stays empty,
  // and Arrive and Leave do nothing.
  if (coins > 0) *_arrive = app::ServiceProvider::userServices->ExpectMoney(coins);
}

void GivenRewards::Fly(const ResourcesAnimationManager::Start& from, std::function<void()> onLanded) const {
  ui::Fly(from, _rewards, std::exchange(*_arrive, nullptr), std::move(onLanded));
}
void GivenRewards::Arrive() const { engine::Fire(std::exchange(*_arrive, nullptr)); }

void GivenRewards::Leave() const {
  // Copies share _arrive, so after any of them has flown or arrived there is nothing left to
  // refresh here.
  if (std::exchange(*_arrive, nullptr)) RefreshBalance();
}

SureRewards GiveForSure(Rewards rewards) {
  // The deleter runs when the last holder lets go, and Leave then acts only if the coins are still
  // pending.
  return {new GivenRewards(std::move(rewards)), [](const GivenRewards* given) {
            given->Leave();
            delete given;
          }};
}

void CollectReward(const ResourcesAnimationManager::Start& from, const Claim& claim,
                   std::function<void(bool isCollected)> onEnd, std::string_view failure) {
  // Noted before the request, so that an answer for a player who has gone neither flies nor
  // explains itself, though onEnd still hears false.
  const app::CurrentPlayer player;
  const auto onError = [player, onEnd, failure = std::string(failure)](const std::string& error) {
    if (player.IsHere()) app::IRewardsUI::ExplainFailure(error, failure);
    engine::Fire(onEnd, false);
  };
  const auto onSuccess = [player, from, onEnd](const Rewards& rewards) {
    if (!player.IsHere()) return engine::Fire(onEnd, false);
    FlyRewards(from, rewards, [onEnd] { engine::Fire(onEnd, true); });
  };
  app::CommandReply::Succeeds([&] { claim(onSuccess, onError); }, onError);
}

}  // namespace ui
