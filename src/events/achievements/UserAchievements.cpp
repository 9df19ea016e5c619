/*
 * Keeps the state of the player's achievements, shows in the lobby how many rewards wait, takes
 * them, and turns news from a slot into popups. The server's answer becomes the presenter's state,
 * from which the reminders are set. The lobby's controller redraws from it at each change or
 * error, and the parser looks up in it what the news names by id. A claim first marks the reward
 * as taken or the state as old, and then asks for a new state.
 */
#include "UserAchievements.h"

#include <algorithm>

#include "AchievementsWindow.h"
#include "app/player/User.h"
#include "app/services/Projects.h"
#include "app/services/SlotGlobalEvents.h"
#include "app/slot/Actions.h"
#include "engine/World.h"
#include "lobby/gifts/TimeBonusPresenter.h"
#include "lobby/loading/StartBundles.h"
#include "notifications/Notification.h"
#include "slot_machine/machine/SlotMachineDriver.h"
#include "ui/FeaturePlace.h"
#include "ui/rewards/CollectReward.h"

namespace events::achievements {

REGISTER(LobbyAchievementsController)
REGISTER(AchievementNotificationParser)

static const app::OnlyIn projects{app::ProjectType::VelmoraSlots};

static const app::PresenterInitializer presenter(app::PresenterInitializer::behindAll,
                                                 [] { return std::make_shared<UserAchievements>(); });
static const ui::PartOfPlace inLobby("LobbyFeatures", "lobby/cups");
static const ui::PartOfPlace inSlot("Slot", "achievements/slot");
static const lobby::EventBundles bundles([]() static->engine::Task<lobby::StartBundles::Names> {
  lobby::StartBundles::Names names;
  if (UserAchievements::Current().AreShown()) names.push_back("achievements");
  co_return names;
});

// The order counts: the level and the number of achievements are read from Now() only once there
// are a state and a user.
bool UserAchievements::AreShown() const {
  const auto* user = app::User::UserData();
  return GetState() && user && user->level >= Now().levelDisplay && Now().GetAllAchievementsCount() > 0;
}

// Players who don't see the achievements have nothing to claim, which also keeps the lobby's mark
// and the reward reminder away from them. The check comes before Now() is read.
int UserAchievements::CountToClaim(const std::string& slot) const {
  if (!AreShown()) return 0;
  return int(std::ranges::count_if(Now().GetAchievementsForSlot(slot),
                                   [this](const AchievementData& each) { return CanClaim(each); }));
}

// The id as text is the key under which Claim marks a reward as taken. An old state blocks all
// claims, not just the one that failed.
bool UserAchievements::CanClaim(const AchievementData& achievement) const {
  return achievement.IsReady() && !IsOld() && !IsTaken(std::to_string(achievement.id));
}

void UserAchievements::GetConfigApi(OnConfig onSuccess, OnFailure onError) {
  GetAchievementsConfigurationCommand(*app::ServiceProvider::serverConnection)
      .GetAchievementsConfiguration(std::move(onSuccess), std::move(onError));
}

// The stars may have raised the coins of the hour, which the lobby shows.
void UserAchievements::Claim(const AchievementData& achievement,
                             const ui::ResourcesAnimationManager::Start& from,
                             std::function<void(bool isClaimed)> onEnd) {
  // Runs when the server has answered, so it owns copies of the id and of onEnd.
  const auto refresh = [this, id = achievement.id, onEnd = std::move(onEnd)](bool isClaimed) {
    if (isClaimed)
      MarkAsTaken(std::to_string(id));
    else
      MarkAsOld();
    // Both ways lead to onEnd with the result of the claim, not of this request: a reward that was
    // taken counts as claimed even if the new state fails to arrive.
    RequestConfig([=](const State&) { onEnd(isClaimed); }, [=](const std::string&) { onEnd(isClaimed); });
    app::PresenterOf<lobby::TimeBonusPresenter>().RequestConfig();
  };
  // The id and the coins are copied out, since the achievement is only a reference and the answer
  // comes later.
  const auto claim = [=, id = achievement.id, coins = achievement.rewardInCoins](const auto& onSuccess,
                                                                                 const auto& onError) {
    // The amount is that of the achievement as it was when the claim began; the server's result
    // isn't read.
    const auto onClaimed = [=](const std::shared_ptr<IClaimAchievementResult>&) {
      onSuccess({{app::ResourceType::Coins, coins}});
      refresh(true);
    };
    const auto onFailed = [=](const std::string& error) {
      onError(error);
      refresh(false);
    };
    AchievementClaimCommand(*app::ServiceProvider::serverConnection)
        .ClaimAchievement(id, onClaimed, onFailed);
  };
  ui::CollectReward(from, claim);
}

// In an hour, unless the player has come back by then.
static void Remind(const std::string& name, bool holds) {
  using notifications::Notification;
  // The earlier reminder goes first, so none remains from a state in which the condition still
  // held.
  Notification::DeleteNotification(name);
  if (holds) Notification::UpdateNotificationTime(name, {notifications::Now() + std::chrono::hours(1)});
}

// Each state sets both reminders anew. Without a state the second one is just deleted.
void UserAchievements::OnStateReceived(const State& state) {
  const auto isNear = [](const AchievementData& achievement) {
    constexpr double PERCENT_TO_SET = 85;
    // Part() is a fraction: 0.9 gives 90 and is near, 0.8 gives 80 and isn't. Finished ones are
    // left out, as there is nothing more to reach.
    return !achievement.isFinished && achievement.Part() * 100 > PERCENT_TO_SET;
  };
  Remind("achievements_reward_exist_reminder", CountToClaim() > 0);
  Remind("close_to_new_achievement_reminder",
         state && std::ranges::any_of(state->GetAchievementsForSlot(""), isNear));
}

// The first Update shows a state that came before the lobby did; later ones come through the
// connections, which are kept in _changes because their callbacks use this component.
void LobbyAchievementsController::OnStart() {
  UserAchievements& achievements = UserAchievements::Current();
  _changes += achievements.OnStateChanged.Connect([this](const auto&) { Update(); });
  _changes += achievements.OnError.Connect([this] { Update(); });  // what was taken calls nobody any more
  Update();
}

void LobbyAchievementsController::Update() {
  const UserAchievements& achievements = UserAchievements::Current();
  // This may switch off the controller's own object. The connections, not a frame update, call
  // Update again when the achievements are to show.
  Owner().SetActive(achievements.AreShown());
  countLabel->SetText(std::to_string(achievements.CountToClaim()));
  countRoot->SetActive(achievements.CountToClaim() > 0);
}

void LobbyAchievementsController::OpenAchievementsWindow() { AchievementsWindow::Show(); }

void AchievementNotificationParser::OnCreate() { slot_machine::SlotMachineDriver::Join(*this); }

static void Tell(const AchievementData& achievement) {
  engine::World::Current().Raise(
      app::ServiceProvider::globalEvents->OnAchievementGet,
      app::AchievementPopupData{
          .icon = achievement.Picture(), .title = achievement.title, .slotName = achievement.SlotName()});
}

std::shared_ptr<app::IAction> AchievementNotificationParser::TryParse(
    const app::INotificationsContainer& notifications, engine::Ref<app::ISlotMachine>) {
  using namespace app::NotificationsContainerExtensions;
  const auto state = UserAchievements::Current().GetState();
  return BuildSequentialHandler(
      &notifications, "achievement", [&](const framework::JsonObject& news) -> std::shared_ptr<app::IAction> {
        // News without an id looks for -1. Without a state, or when the id isn't found, there is
        // no action.
        const auto achievement = state ? state->GetAchievementById(news.GetInt("id", -1)) : std::nullopt;
        if (!achievement) return nullptr;
        // The action gets its own copy, since it may run after the state has been replaced.
        return std::make_shared<app::AnonymousAction>([achievement = *achievement] { Tell(achievement); });
      });
}

}  // namespace events::achievements
