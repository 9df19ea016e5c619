#pragma once

#include "engine/picture/TextMesh.h"
#include "ui/community/JoinCommunityController.h"
#include "ui/windows/WindowOf.h"

namespace social {

// Invites the player to the game's community, and tells what they get for it.
class CommunityJoinWindow : public ui::CommunityJoinWindow {
 public:
  void OnJoinButtonClicked();

  engine::Ref<engine::TextMesh> rewardLabel;
  DESCRIBE(CommunityJoinWindow, (WindowOf), rewardLabel, OnJoinButtonClicked)

 protected:
  void Fill(const engine::Ref<ui::IJoinCommunityController>& controller) override;

 private:
  bool _isJoining = false;
};

}  // namespace social
