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

// Hands it over. The server has booked the coins.
class CommunityJoinRewardWindow
    : public ui::WindowOf<ui::WindowType::CommunityJoinRewardWindow, int64_t /*coins*/> {
 public:
  void CollectReward();
  bool TryClose() override;

  engine::Ref<engine::TextMesh> rewardLabel;
  engine::Ref<engine::SceneObject> collectButton;  // from which the coins fly
  DESCRIBE(CommunityJoinRewardWindow, (WindowOf), rewardLabel, collectButton, CollectReward)

 protected:
  void Fill(const int64_t& coins) override;
  void OnClosed() override;

 private:
  bool _isBusy = false;
  std::function<void()> _arrive;
};

}  // namespace social
