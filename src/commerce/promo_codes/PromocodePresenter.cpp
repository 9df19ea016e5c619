/*
 * Turns server replies about promo codes into rewards and sends the player's codes and claims.
 * Three exchanges run over one connection: the configuration becomes the presenter's state, an
 * applied code answers its caller only, and a claim empties the state's rewards. Both kinds of
 * reply read their rewards through ReadRewards().
 */
#include "PromocodePresenter.h"

#include "PromocodeWindow.h"
#include "app/features/FeatureManagersContainer.h"
#include "framework/log/Log.h"

namespace commerce {

using app::CommandReply::Failure;
using framework::JsonObject;

static const app::PresenterInitializer promocodePresenter(23, [] {
  return std::make_shared<PromocodePresenter>(*app::ServiceProvider::serverConnection);
});

PromocodePresenter& PromocodePresenter::Current() { return app::PresenterOf<PromocodePresenter>(); }

// The type of a booster is the number by which it multiplies.
static PromocodeRewards ReadRewards(const JsonObject& reply) {
  PromocodeRewards rewards;
  for (const framework::Json& item : reply.GetArray("rewards", {})) {
    const JsonObject reward = item.AsObject();
    // A null entry, or one that isn't an object, is skipped without a warning.
    if (!reward) continue;
    const std::string type = reward.GetString("type");
    const int64_t value = reward.GetInt64("value");
    // {"type": "coins", "value": 5000} gives 5000 coins, and {"type": "3", "value": 60} a
    // threefold booster for 60 seconds. For a word such as "surprise" atoi gives 0, so it is
    // logged and left out, as "0" and "1" are.
    if (type == "coins")
      rewards.push_back({.coins = value});
    else if (const int multiplier = std::atoi(type.c_str()); multiplier > 1)
      rewards.push_back({.multiplier = multiplier, .seconds = value});
    else
      framework::Log::Warning("[PromocodePresenter] Unknown reward {0}", type);
  }
  return rewards;
}

// The rewards aren't among the described fields, because the type of each decides which field its
// value fills.
void PromocodeConfig::OnRead(const JsonObject& reply) { rewards = ReadRewards(reply); }
void PromocodeUseConfig::OnRead(const JsonObject& reply) { rewards = ReadRewards(reply); }

void PromocodePresenter::GetConfigApi(OnConfig onSuccess, OnFailure onError) {
  const auto read = [](const JsonObject& data) -> State {
    const JsonObject config = data.GetObject("config");
    // A reply without "config" is a valid answer: the state becomes null and HasState() turns
    // false.
    return config ? app::CommandReply::Read<PromocodeConfig>(config) : nullptr;
  };
  // Both handlers need onError, so only onSuccess may be moved.
  _configuration.GetConstantData(app::CommandReply::Success(read, std::move(onSuccess), onError),
                                 Failure(onError));
}

void PromocodePresenter::ApplyPromocode(
    const std::string& code, std::function<void(std::shared_ptr<const PromocodeUseConfig>)> onSuccess,
    OnFailure onError) {
  app::CommandReply::Ask(_connection, app::Change("gift.useCode"), {{"code", code}},
                         app::CommandReply::Read<PromocodeUseConfig>, std::move(onSuccess),
                         std::move(onError));
}

// What is claimed doesn't wait any more. After a failure the next lobby asks whether it does.
void PromocodePresenter::ClaimReward(std::function<void()> onSuccess, OnFailure onError) {
  const auto onClaim = engine::IfAlive(this, [=, this] {
    // The state is replaced by an empty one, not by null, so HasState() stays true. Where there
    // was no state, none is made up.
    if (GetState()) SetState(std::make_shared<const PromocodeConfig>());
    engine::Fire(onSuccess);
  });
  const auto onFailure = engine::IfAlive(this, [=, this](const std::string& error) {
    MarkAsOld();
    engine::Fire(onError, error);
  });
  app::CommandReply::Tell(_connection, app::Change("gift.claimReward"), {}, onClaim, onFailure);
}

void PromocodePresenter::ShowWindow() { PromocodeWindow::Show(""); }

}  // namespace commerce
