/*
 * Builds shared, unchangeable bonuses from the JSON of an operators' gift or of a link, or from an
 * error text alone. Both parsers fill the ResourcesBonus part first and then add the text.
 */
#include "Bonus.h"

namespace app {

Bonus::Link Bonus::ParseAdminBonus(const framework::JsonObject& json) {
  if (!json) return nullptr;
  Bonus bonus;
  static_cast<ResourcesBonus&>(bonus) = json.ToObject<ResourcesBonus>();
  bonus.message = json.GetString("message");
  // The window opens unless the reply forbids it; a link's bonus keeps the default false.
  bonus.canAutoShowWindow = json.GetBoolean("showWindow", true);
  return std::make_shared<const Bonus>(std::move(bonus));
}

Bonus::Link Bonus::ParseDeepLinkBonus(const framework::JsonObject& json) {
  if (!json) return nullptr;
  Bonus bonus;
  static_cast<ResourcesBonus&>(bonus) = json.ToObject<ResourcesBonus>();
  bonus.message = json.GetString("description");
  return std::make_shared<const Bonus>(std::move(bonus));
}

Bonus::Link Bonus::CreateWithErrorMessage(const std::string& error) {
  Bonus bonus;
  bonus.error = error;
  return std::make_shared<const Bonus>(std::move(bonus));
}

}  // namespace app
