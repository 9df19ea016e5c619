#pragma once

#include <memory>

#include "ResourcesBonus.h"

namespace app {

// A gift to the player, with what is said about it.
struct Bonus : ResourcesBonus {
  using Link = std::shared_ptr<const Bonus>;

  // From the game's operators. No object gives no bonus, here and below.
  static Link ParseAdminBonus(const framework::JsonObject& json);
  // For opening the game by a link.
  static Link ParseDeepLinkBonus(const framework::JsonObject& json);
  static Link CreateWithErrorMessage(const std::string& error);

  std::string message;
  std::string error;  // why there is nothing; empty when there is
  bool canAutoShowWindow = false;
};
using IBonus = const Bonus;

}  // namespace app
