/*
 * Reads the parts of a profile that need more than a plain copy from JSON: the date, the social
 * networks and the experience boosters, whose remaining seconds become end times on the device's
 * clock.
 */
#include "SlotUserProfile.h"

#include "engine/World.h"
#include "framework/log/Log.h"
#include "framework/values/StringConverter.h"

namespace app {

using framework::JsonObject;
using framework::EnumUtils::TryGetValueByLowerCaseString;

static SocialNetworkArgs ReadSocialNetworks(const JsonObject& data) {
  SocialNetworkArgs args;
  // A network whose name isn't in the enum is skipped.
  for (const JsonObject& social : data.GetArray("socials", {}).AsObjects())
    if (const auto name = TryGetValueByLowerCaseString<SocialNetworkNames>(social.GetString("network")))
      args.isLoggedIn[*name] = social.GetBoolean("isLoggedIn");
  args.recommendedNetwork =
      TryGetValueByLowerCaseString<SocialNetworkNames>(data.GetString("recommendedNetwork"));
  return args;
}

void SlotUserProfile::OnRead(const JsonObject& reply) {
  lastActivityAt = framework::StringConverter::ServerDateFromString(reply.GetString("lastActivityAt"));
  socialNetworkArgs = ReadSocialNetworks(reply);
  for (const JsonObject& booster : reply.GetArray("xExp").AsObjects()) ReadBooster(booster);
}

void SlotUserProfile::ReadBooster(const JsonObject& booster) {
  const std::string type = booster.GetString("type");
  const auto multiplier = TryGetValueByLowerCaseString<BoosterTypes>(type);
  if (!multiplier) return framework::Log::Warning("[ParseBooster]unsupported type {0}", type);
  // The enum's value is the multiplier itself, so x5 is kept under 5.
  auto& end = _boosterEnds[int(*multiplier)];
  const int64_t remaining = booster.GetInt64("remaining");
  // Cleared first, so that a booster with less than 2 seconds left wipes an earlier end. With 10
  // left it ends 9 seconds from now.
  end.reset();
  if (remaining >= 2) end = engine::World::Current().Now().utc + double(remaining - 1);
}

std::optional<double> SlotUserProfile::WhenExpBonusExpired(int multiplier) const {
  const auto found = _boosterEnds.find(multiplier);
  return found == _boosterEnds.end() ? std::nullopt : found->second;
}

}  // namespace app
