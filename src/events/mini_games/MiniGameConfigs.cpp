/*
 * Checks what was read of a game before the windows use it as an index or a factor, and adds up
 * what the answer only lists.
 */
#include "MiniGameConfigs.h"

#include "framework/values/Errors.h"

namespace events::mini_games {

static void Check(bool isSound, const char* what) {
  if (!isSound) throw framework::ArgumentError(std::string("A game of the meadow has wrong ") + what);
}

void WOFMiniGameConfig::OnRead(const framework::JsonObject&) {
  Check(winSectorId >= 0 && size_t(winSectorId) < sectors.size(), "sectors");
}

void MysteryPicksMiniGameConfig::OnRead(const framework::JsonObject& reply) {
  for (const auto& item : reply.GetArray("opened", {}).AsObjects())
    reward += opened[item.GetInt("id")] = item.GetInt64("reward");
}

void ReachTheTopMiniGameConfig::OnRead(const framework::JsonObject&) {
  Check(!multipliers.empty() && currentPos >= 0, "places");
}
int ReachTheTopMiniGameConfig::MultiplierNow() const {
  // With multipliers 2, 3 and 5, place 2 gives 3, while the ground and a fall to 4 give 1, so the
  // first prize stays.
  return currentPos < 1 || currentPos > Top() ? 1 : multipliers[size_t(currentPos) - 1];
}

}  // namespace events::mini_games
