#pragma once

#include <cstdint>
#include <optional>
#include <string>

#include "app/accounts/SocialNetworkArgs.h"
#include "framework/values/DateTime.h"

namespace app {

enum class SocialNetwork { None, VKontakte, Facebook, OK, Apple };
DESCRIBE_ENUM(SocialNetwork, None, VKontakte, Facebook, OK, Apple)

SocialNetwork ToSocialNetwork(std::optional<SocialNetworkNames> name);

// What an account is worth to its player, who may have to choose between two.
struct ProgressInfo {
  // To which the account belongs; none for the device's own.
  SocialNetwork socialNetwork = SocialNetwork::None;
  std::string userId = {};
  int64_t money = 0;
  int level = 0;
  framework::DateTime lastVisit = {};
  int64_t exp = 0;
  float donate = 0;  // what its player has paid

  bool IsWorthKeeping() const { return exp > 0 || donate > 0; }
  bool operator==(const ProgressInfo&) const = default;
  std::string ToString() const;
};

}  // namespace app
