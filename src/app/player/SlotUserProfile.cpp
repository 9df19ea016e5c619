#include "SlotUserProfile.h"

#include "engine/World.h"
#include "framework/log/Log.h"
#include "framework/values/Errors.h"
#include "framework/values/StringConverter.h"

namespace app {

using framework::JsonObject;
using framework::EnumUtils::TryGetValueByLowerCaseString;

static SocialNetworkArgs ReadSocialNetworks(const JsonObject& data) {
  SocialNetworkArgs args;
  for (const JsonObject& social : data.GetArray("socials", {}).AsObjects())
    if (const auto name = TryGetValueByLowerCaseString<SocialNetworkNames>(social.GetString("network")))
      args.isLoggedIn[*name] = social.GetBoolean("isLoggedIn");
  args.recommendedNetwork =
      TryGetValueByLowerCaseString<SocialNetworkNames>(data.GetString("recommendedNetwork"));
  return args;
}

SlotUserProfile::SlotUserProfile(const JsonObject& data) {
  if (!data) throw framework::ArgumentNullError("data");
  id = data.GetInt64("id");
  uid = data.GetString("uid");
  exp = data.GetInt64("exp");
  level = data.GetInt64("level");
  money = data.GetInt64("money");
  keysSilver = data.GetInt64("keysSilver");
  keysGold = data.GetInt64("keysGold");
  nextLevelExp = data.GetInt64("nextLevelExp");
  currentLevelExp = data.GetInt64("currentLevelExp");
  donate = data.GetFloat("donate");
  nextLevelReward = data.GetInt64("nextLevelReward");
  nextLevelMaxBet = data.GetInt64("nextLevelMaxBet");
  nextLevelCollectionPacks = data.GetInt("nextLevelCollectionPacks");
  nextLevelWofUpgrades = data.GetInt("nextLevelRewardFW");
  lastActivityAt = framework::StringConverter::ServerDateFromString(data.GetString("lastActivityAt"));
  lastPlayedSlot = data.GetString("lastSlot");
  isTester = data.GetBoolean("isTester");
  appsflyerId = data.GetString("appsflyer_id");
  socialNetworkArgs = ReadSocialNetworks(data);
  token = data.GetString("token");
  flagsForABTesting = data.GetStringArray("flagsForABTesting");
  for (const JsonObject& booster : data.GetArray("xExp").AsObjects()) ReadBooster(booster);
}

void SlotUserProfile::ReadBooster(const JsonObject& booster) {
  const std::string type = booster.GetString("type");
  const auto multiplier = TryGetValueByLowerCaseString<BoosterTypes>(type);
  if (!multiplier) return framework::Log::Warning("[ParseBooster]unsupported type {0}", type);
  auto& end = _boosterEnds[int(*multiplier)];
  const int64_t remaining = booster.GetInt64("remaining");
  end.reset();
  if (remaining >= 2) end = engine::World::Current().Now().utc + double(remaining - 1);
}

std::optional<double> SlotUserProfile::WhenExpBonusExpired(int multiplier) const {
  const auto found = _boosterEnds.find(multiplier);
  return found == _boosterEnds.end() ? std::nullopt : found->second;
}

}  // namespace app
