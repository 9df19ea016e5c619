#pragma once

#include "FriendsProgressComponent.h"
#include "ui/PressedLook.h"
#include "ui/StackedParts.h"
#include "ui/texts/BaseTimer.h"
#include "ui/windows/WindowOf.h"

namespace social {

struct FriendsWindowInfo {
  std::function<void()> openInviteWindow;
};

// Shows what the player's friends in the game are worth, hands it over once a day, and calls back those who
// have stopped playing.
class FriendsWindow : public ui::WindowOf<ui::WindowType::FriendsWindow, FriendsWindowInfo> {
 public:
  void Collect();
  void WakeUpFriends();
  void OpenInviteWindow();

  engine::Ref<engine::SceneObject> windowBody, loadingAnimation;
  engine::Ref<engine::SceneObject> rewardView, wakeupView, noFriendsView;
  engine::Ref<ui::StackedParts> parts;
  engine::Ref<FriendsProgressComponent> progress;
  engine::Ref<engine::TextMesh> activeFriendsLabel, inactiveFriendsLabel, rewardLabel;
  engine::Ref<ui::PressedLook> collectButton, wakeUpButton;
  engine::Ref<ui::BaseTimer> timer;  // in the collect button's place while the player has to wait
  DESCRIBE(FriendsWindow, (WindowOf), windowBody, loadingAnimation, rewardView, wakeupView, noFriendsView,
           parts, progress, activeFriendsLabel, inactiveFriendsLabel, rewardLabel, collectButton,
           wakeUpButton, timer, Collect, WakeUpFriends, OpenInviteWindow)

 protected:
  void Fill(const FriendsWindowInfo& info) override;
  void OnClosed() override { _connections.Clear(); }

 private:
  void ShowData();

  engine::Connections _connections;
};

}  // namespace social
