/*
 * Turns the server's reply about video ads into an AdConfig and answers how far the player has
 * climbed its ladder of rewards. A reply without a config gives null, while a config without one
 * of its three lists throws.
 */
#include "AdConfig.h"

#include <fmt/format.h>

#include <algorithm>

#include "framework/values/Errors.h"

namespace commerce {

using framework::JsonObject;

static void RequireLists(const JsonObject& config) {
  for (const auto* name : {"points", "providers", "providersInterstitial"})
    if (!config.GetArray(name)) throw framework::ArgumentNullError(name);
}

std::shared_ptr<AdConfig> AdConfig::ParseAdConfig(const JsonObject& data) {
  const JsonObject config = data.GetObject("config");
  if (!config) return nullptr;
  RequireLists(config);
  auto ads = config.ToObject<AdConfig>();
  // The id lies beside the config in the reply, not inside it, so ToObject can't fill it.
  ads.id = data.GetString("id");
  return std::make_shared<AdConfig>(std::move(ads));
}

// Needs checkPoints in ascending order of show. With steps at 2, 5 and 9 videos, 5 watched give 2,
// and 1 watched gives 0.
size_t AdConfig::StepsReached() const {
  const auto next = std::ranges::upper_bound(checkPoints, unusedShow, {}, &AdViewCheckPoint::show);
  return size_t(next - checkPoints.begin());
}

std::string AdConfig::ToString() const {
  std::string text = fmt::format("unusedShow:{}\npoints:\n", unusedShow);
  for (size_t i = 0; i < checkPoints.size(); ++i)
    text += fmt::format("i={}, show={}, money={}\n", i, checkPoints[i].show, checkPoints[i].money);
  text += "providers: ";
  for (const std::string& provider : providers) text += provider + " ";
  return text + " id:" + id;
}

}  // namespace commerce
