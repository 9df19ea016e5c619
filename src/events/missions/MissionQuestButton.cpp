#include "MissionQuestButton.h"

#include <fmt/format.h>

#include "ui/FeaturePlace.h"

namespace events::missions {

REGISTER(MissionQuestButton)
REGISTER(MissionsLobbyButton)
static const ui::PartOfPlace inLobby("LobbyFeatures", "lobby/missions");

void MissionQuestButton::Update(const MissionsConfig& now) {
  hasReady->SetActive(!now.Ready().empty() || now.HasPrize());
  completedLabel->SetText(now.isClaimed ? ""
                                        : fmt::format("{}/{}", now.CountComplete(), now.missions.size()));
  if (now.isClaimed)
    untilNextDay->StartTimer(now.untilNextDay);
  else
    untilNextDay->DisableTimer();
}

void MissionsLobbyButton::OnStart() {
  auto& missions = TheEvent();
  const auto showOrHide = [this, &missions] { Owner().SetActive(missions.Running()); };
  _change = missions.OnChange.Connect(showOrHide);
  showOrHide();
  Show(missions);
}

}  // namespace events::missions
