/*
 * Maps the accounts' network names to this enum and writes a progress record as text.
 */
#include "ProgressInfo.h"

#include <fmt/format.h>

#include "framework/values/Errors.h"
#include "framework/values/StringConverter.h"

namespace app {

SocialNetwork ToSocialNetwork(std::optional<SocialNetworkNames> name) {
  // No name is a valid case, an account outside the networks, and not an error.
  if (!name) return SocialNetwork::None;
  switch (*name) {
    case SocialNetworkNames::FB:
      return SocialNetwork::Facebook;
    case SocialNetworkNames::VK:
      return SocialNetwork::VKontakte;
    case SocialNetworkNames::OK:
      return SocialNetwork::OK;
    case SocialNetworkNames::Apple:
      return SocialNetwork::Apple;
  }
  // Reached by a value that has no case above. Without a default label, compilers can warn of a
  // forgotten name.
  throw framework::ArgumentError("Unknown network", "name");
}

std::string ProgressInfo::ToString() const {
  // Doubled braces print as single ones. The text leaves out donate, so unequal records can read
  // alike.
  return fmt::format(
      "ProgressInfo {{ socialNetwork = {}, userId = {}, money = {}, level = {}, lastVisit = {}, exp = {} }}",
      engine::NameOf(socialNetwork), userId, money, level, framework::StringConverter::ToString(lastVisit),
      exp);
}

}  // namespace app
