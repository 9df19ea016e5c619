#include "RewardsUI.h"

#include "lobby/tiles/PlayLockAnimationData.h"

namespace game {

void RewardsUI::UnlockInLobby(const std::string& slot) { lobby::PlayLockAnimationData::Add(slot); }

}  // namespace game
