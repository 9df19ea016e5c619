/*
 * Keeps one SDK per network in each world. Where none was set, Current creates a plain ISocialSdk,
 * so callers get a reference in any case, and its Ask replies with an error.
 */
#include "ISocialSdk.h"

#include "engine/World.h"

namespace social {

using namespace engine;

static const PerWorld<std::map<app::SocialNetworkNames, std::shared_ptr<ISocialSdk>>> current;

ISocialSdk& ISocialSdk::Current(app::SocialNetworkNames network) {
  // The lookup itself adds an empty entry for a new network, which the next line fills.
  auto& sdk = (*current)[network];
  if (!sdk) sdk = std::make_shared<ISocialSdk>();
  return *sdk;
}
void ISocialSdk::SetCurrent(app::SocialNetworkNames network, std::shared_ptr<ISocialSdk> sdk) {
  (*current)[network] = std::move(sdk);
}

Task<ISocialSdk::Reply> ISocialSdk::Ask(Request) { co_return Reply{.error = "There is no such network"}; }

}  // namespace social
