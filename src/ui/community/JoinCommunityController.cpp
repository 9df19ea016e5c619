/*
 * Decides whether the player is offered a reward for joining the community, and opens the
 * invitation when they reach a certain level. The initializer makes the controller and registers a
 * parser for the notifications of spins, which asks that controller. The configuration comes
 * through GetConfigApi and is read with GetState(), which is null before the first one; OnJoined
 * marks its reward as taken.
 */
#include "JoinCommunityController.h"

#include "CommunityJoinWindow.h"
#include "app/connection/NetworkProblemByResponse.h"
#include "app/features/FeatureManagersContainer.h"
#include "app/player/User.h"
#include "app/rewards/LevelUpData.h"
#include "app/services/ISlotGameInterface.h"
#include "app/slot/SlotSpinServices.h"
#include "engine/World.h"
#include "ui/windows/OpenWindowAction.h"

namespace ui {

using app::ServiceProvider::slotSpinNotifications;

static const app::PresenterInitializer joinCommunityController(24, [] {
  auto& commands = app::ServiceProvider::slotGameInterface->Get<CommunityCommands>();
  const auto controller = std::make_shared<JoinCommunityController>(commands);
  // The parser gets a Ref and no share in the controller, and so checks it before each use.
  slotSpinNotifications->RegisterParser(std::make_shared<CommunityJoinNotificationParser>(controller.get()));
  return controller;
});

static constexpr auto reward = "reward";

bool JoinCommunityController::HasReward() const {
  const auto* player = app::User::UserData();
  // A player at exactly the configured level counts: a reward of 5 from level 9 is offered at 9,
  // but not at 8.
  return player && GetState() && GetState()->reward > 0 && player->level >= GetState()->level &&
         !IsTaken(reward);
}

void JoinCommunityController::OnJoined() { MarkAsTaken(reward); }

void JoinCommunityController::ShowCommunityReward() { CommunityJoinWindow::Show(this); }

void JoinCommunityController::GetConfigApi(OnConfig onSuccess, OnFailure onError) {
  _commands.GetConfiguration(std::move(onSuccess), std::move(onError));
}
void JoinCommunityController::ProcessError(const std::string& error) {
  app::NetworkProblemByResponse::LogError(error);
  engine::World::Current().Raise(OnError);
}

std::shared_ptr<app::IAction> CommunityJoinNotificationParser::TryParse(
    const app::INotificationsContainer& notifications, engine::Ref<app::ISlotMachine>) {
  // Null means that there is nothing to do. Who has joined already isn't invited again by a new
  // level.
  if (!_presenter || !_presenter->HasReward()) return nullptr;
  const auto open = [this](const framework::JsonObject& levelUp) -> std::shared_ptr<app::IAction> {
    // Equal, not at least: with 5 configured, reaching 6 doesn't open the window, so it doesn't
    // come back with each later level.
    if (levelUp.GetInt("level") != _presenter->ForceShowLevel()) return nullptr;
    return std::make_shared<OpenWindowAction>(std::vector<std::shared_ptr<BaseWindowInfo>>{
        std::make_shared<CommunityJoinWindow::Info>(_presenter)});
  };
  // With level ups to 4 and 5 in one reply and 5 configured, the first gives null and the second
  // the action.
  return app::NotificationsContainerExtensions::BuildSequentialHandler(&notifications, "levelUp", open);
}

}  // namespace ui
