#include "Player.h"

#include <stdexcept>

namespace backend {

int64_t ExperienceAt(int level) {
  const int64_t steps = level - 1;
  return 100 * steps * steps * steps;
}

int64_t RewardOf(int level) { return 500 * int64_t(level); }
int64_t HourlyCoinsAt(int64_t stars) { return 500 + 100 * (stars / starsForHourlyBonus); }

int Player::Level() const {
  int level = 1;
  while (ExperienceAt(level + 1) <= record["exp"].Integer()) ++level;
  return level;
}

void Player::Set(std::string_view path, std::string_view text) {
  if (path.empty()) throw std::invalid_argument("Names no value");
  Json value;
  try {
    value = Json::Parse(text);
  } catch (const std::invalid_argument&) {
    value = text;
  }
  if (path == "level") {
    constexpr int maxLevel = 10'000;
    if (value.Integer() < 1 || value.Integer() > maxLevel) throw std::invalid_argument("No level");
    value = ExperienceAt(int(value.Integer()));
    path = "exp";
  }

  Json* place = &record;
  for (size_t dot; (dot = path.find('.')) != path.npos; path.remove_prefix(dot + 1))
    place = &(*place)[path.substr(0, dot)];
  Json& old = (*place)[path];
  if (!old.IsNull() && !old.IsSameKind(value))
    throw std::invalid_argument("Is no value for it: " + value.Write() + " instead of " + old.Write());
  old = std::move(value);
}

}  // namespace backend
