#pragma once

#include "AchievementsCommands.h"
#include "app/features/FeatureManagersContainer.h"
#include "app/slot/NotificationsActionsAbstractParser.h"
#include "engine/SceneObject.h"
#include "engine/picture/ITextView.h"
#include "ui/flights/ResourcesAnimationManager.h"

namespace events::achievements {

// Knows how the player's achievements stand.
class UserAchievements : public app::EventPresenter<AchievementsConfigurationResult> {
 public:
  static UserAchievements& Current() { return app::PresenterOf<UserAchievements>(); }

  bool AreShown() const;                                 // in the lobby, to players of a certain level
  int CountToClaim(const std::string& slot = "") const;  // rewards that wait there
  bool CanClaim(const AchievementData& achievement) const;

  // Takes an achievement's reward, whose coins fly from there. By the end the state is new.
  void Claim(const AchievementData& achievement, const ui::ResourcesAnimationManager::Start& from,
             std::function<void(bool isClaimed)> onEnd);

 protected:
  void GetConfigApi(OnConfig onSuccess, OnFailure onError) override;
  void OnStateReceived(const State& state) override;
};

// The lobby's way to the achievements. A mark tells how many rewards wait there.
class LobbyAchievementsController : public engine::Component {
 public:
  void OpenAchievementsWindow();

  engine::Ref<engine::ITextView> countLabel;
  engine::Ref<engine::SceneObject> countRoot;
  void OnStart() override;
  DESCRIBE(LobbyAchievementsController, (Component), countLabel, countRoot, OpenAchievementsWindow)

 private:
  void Update();

  engine::Connections _changes;
};

// Stands in each slot, and lets the display tell of what a spin has achieved.
class AchievementNotificationParser : public app::NotificationsActionsAbstractParser {
 public:
  std::shared_ptr<app::IAction> TryParse(const app::INotificationsContainer& notifications,
                                         engine::Ref<app::ISlotMachine> slotMachine) override;
  void OnCreate() override;
  DESCRIBE(AchievementNotificationParser, (NotificationsActionsAbstractParser))
};

}  // namespace events::achievements
