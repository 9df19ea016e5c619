#pragma once

#include "JoinCommunityController.h"
#include "engine/picture/TextMesh.h"
#include "ui/windows/WindowOf.h"

namespace ui {

// Invites the player to the game's community, and tells what they get for it.
class CommunityJoinWindow
    : public WindowOf<WindowType::CommunityJoinWindow, engine::Ref<IJoinCommunityController>> {
 public:
  void OnJoinButtonClicked();

  engine::Ref<engine::TextMesh> rewardLabel;
  DESCRIBE(CommunityJoinWindow, (WindowOf), rewardLabel, OnJoinButtonClicked)

 protected:
  void Fill(const engine::Ref<IJoinCommunityController>& controller) override;

 private:
  bool _isJoining = false;
};

}  // namespace ui
