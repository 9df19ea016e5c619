/*
 * Supplies a small slot machine with rules made on the spot, and turns the answer to a claim into
 * a spin. GetSlotConfiguration builds the strips and the first picture from the icons, while
 * SlotMakeSpin asks the server and reads one reward for each reel. Reels have a single visible
 * row, so a reward's icon is all that its reel shows.
 */
#include "MiniSlotGameCommands.h"

#include "framework/values/Errors.h"

namespace events::mini_slot {

using namespace app;
using framework::JsonObject;

// The body reads _rewards because the parameter has been moved from. Rewards with icons 2, 1, 0
// give the rows {2}, {1}, {0}. More rewards than reels make at() throw.
MiniSlotSpin::MiniSlotSpin(int reelsCount, std::vector<Reward> rewards) : _rewards(std::move(rewards)) {
  extra = JsonObject();
  offsets.resize(size_t(reelsCount));
  visibleState.resize(size_t(reelsCount));
  for (size_t reel = 0; reel < _rewards.size(); ++reel) visibleState.at(reel) = {_rewards[reel].icon};
}

std::vector<int64_t> MiniSlotSpin::GetReelWindowValues(int reel) const {
  if (_rewards.empty()) return {};
  return {_rewards.at(size_t(reel)).amount};
}

// Without an array the list stays empty, which the spin accepts. An unknown type throws instead of
// being skipped, since a reward's index is its reel and a gap would shift the others.
static std::vector<MiniSlotSpin::Reward> ReadRewards(const JsonObject& reply, int reelsCount) {
  std::vector<MiniSlotSpin::Reward> rewards;
  const framework::JsonArray array = reply.GetArray("rewards");
  for (int reel = 0; array && reel < reelsCount; ++reel) {
    const JsonObject reward = array.GetObject(reel);
    const std::string type = reward.GetString("type");
    const auto icon = framework::EnumUtils::TryGetValueByLowerCaseString<ERewardTypes>(type);
    if (!icon) throw framework::ArgumentError("Undefined type " + type);
    rewards.emplace_back(int(*icon), reward.GetInt64("amount"));
  }
  return rewards;
}

// Drawn anew on each call, so reels differ from one another and from one configuration to the
// next. An empty list of icons makes at() throw.
static std::vector<int> CreateStrip(const std::vector<int>& icons) {
  std::vector<int> strip(100);
  for (int& icon : strip)
    icon = icons.at(size_t(engine::World::Current().random.Range(0, int(icons.size()))));
  return strip;
}

static std::shared_ptr<SlotConfiguration> CreateConfiguration(int reelsCount, const std::vector<int>& icons) {
  std::vector<std::shared_ptr<IReel>> reels;
  for (int reel = 0; reel < reelsCount; ++reel)
    reels.push_back(std::make_shared<SlotReels::Reel>(CreateStrip(icons)));

  auto configuration = std::make_shared<SlotConfiguration>();
  configuration->slotName = "MiniSlot";
  configuration->serverAvailableBets = configuration->serverBetsWindowBets = {1};
  configuration->lastBet = 1;
  // One line through row 0 of each reel: {0, 0, 0} for three.
  configuration->payLines = configuration->payLinesFreeSpin = {std::vector(size_t(reelsCount), 0)};
  configuration->reels = configuration->reelsFreeSpin = std::make_shared<SlotReels>(std::move(reels));
  // Both ids lie outside the numbers of ERewardTypes, so no reward is taken for a bonus or a
  // scatter.
  configuration->bonusItemId = 100;
  configuration->scatterItemId = 200;
  return configuration;
}

// From the first icon to the last.
static std::shared_ptr<ISlotState> CreateState(int reelsCount, const std::vector<int>& icons) {
  // Integer division spreads the icons over the reels and keeps the index in range. Three reels
  // with icons {0, 2} get indexes 0, 0, 1 and so show 0, 0, 2.
  auto state = std::make_shared<SlotState>();
  for (int reel = 0; reel < reelsCount; ++reel) {
    state->offsets.push_back(0);
    state->visibleState.push_back({icons.at(size_t(reel) * icons.size() / size_t(reelsCount))});
  }
  return state;
}

void MiniSlotGameCommands::GetSlotConfiguration(const std::string&, std::shared_ptr<ISlotXQuest>,
                                                bool initialRequest, OnConfiguration onSuccess, OnError) {
  auto result = std::make_shared<SlotConfigurationResult>();
  result->configuration = CreateConfiguration(_reelsCount, _icons);
  result->state = CreateState(_reelsCount, _icons);
  result->choices = std::make_shared<ISlotSpinChoice>();
  engine::Fire(onSuccess, initialRequest, result);
}

void MiniSlotGameCommands::SlotMakeSpin(const Spin&, OnSpin onSuccess, OnError onError) {
  // Captures copies and not this, so reading the answer doesn't depend on this object still being
  // there. The user is fetched when the answer is read, not when it is asked for.
  const auto read = [getUser = _getUser, reelsCount = _reelsCount](const JsonObject& reply) {
    const auto spin = std::make_shared<const MiniSlotSpin>(reelsCount, ReadRewards(reply, reelsCount));
    return CreateResponse(spin, getUser());
  };
  CommandReply::Ask(_serverConnection, Change("mission.claim"),
                    {{"id", 0}, {"noExp", true}, {"enableCollections", true}}, read, std::move(onSuccess),
                    std::move(onError));
}

std::shared_ptr<ISlotSpinResponse> MiniSlotGameCommands::CreateResponse(
    std::shared_ptr<const MiniSlotSpin> spin, std::shared_ptr<SlotUserProfile> user) {
  auto response = std::make_shared<SlotSpinResponse>();
  response->spins = {std::move(spin)};
  response->user = std::move(user);
  response->notifications = framework::JsonArray();
  response->choices = std::make_shared<ISlotSpinChoice>();
  return response;
}

void MiniSlotGameCommands::SlotChoose(const Choice&, OnChoice, OnError) {
  throw framework::NotSupportedError("The mini slot has nothing to choose");
}

}  // namespace events::mini_slot
