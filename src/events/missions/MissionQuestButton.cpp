/*
 * Draws the button from the state of the day and gives the lobby its own kind of it.
 */
#include "MissionQuestButton.h"

#include <fmt/format.h>

#include "ui/FeaturePlace.h"

namespace events::missions {

REGISTER(MissionQuestButton)
REGISTER(MissionsLobbyButton)
static const ui::PartOfPlace inLobby("LobbyFeatures", "lobby/missions");

void MissionQuestButton::Update(const MissionsConfig& now) {
  // With all 3 missions done and the day unclaimed Ready() is empty, but HasPrize() keeps the
  // mark.
  hasReady->SetActive(!now.Ready().empty() || now.HasPrize());
  completedLabel->SetText(now.isClaimed ? ""
                                        : fmt::format("{}/{}", now.CountComplete(), now.missions.size()));
  if (now.isClaimed)
    untilNextDay->StartTimer(now.untilNextDay);
  else
    untilNextDay->DisableTimer();
}

}  // namespace events::missions
