/*
 * Keeps the tasks of the day up to date and tells the game when one was finished. Each state that
 * arrives is compared with the one before it, renews the wait for the next day and sets the
 * reminder anew. New states are asked for when that wait ends, when a reward of the wheel is taken
 * and when the news of a spin speaks of finished tasks. A claim is checked against the state as it
 * is after the waiting, not as it was at the tap.
 */
#include "SlotXDailyChallenge.h"

#include <algorithm>

#include "DailyChallengeWindow.h"
#include "app/services/SlotGlobalEvents.h"
#include "app/slot/Actions.h"
#include "engine/World.h"
#include "notifications/Notification.h"
#include "sibling/kit/wheel/WOFXPresenter.h"
#include "slot_machine/machine/SlotMachineDriver.h"

namespace sibling::quest_map {

using namespace engine;
using events::SlotXDailyMission, events::SlotXDailyMissionTypes;
using framework::JsonObject;

REGISTER(SlotXDailyChallengeNotificationParser)
static const events::AddEvent<SlotXDailyChallengePresenter> challenge(
    app::PresenterInitializer::behindAll, {.configuration = "x_slots.dailyMission.configuration",
                                           .answer = "",
                                           .bundle = "kites",
                                           .window = "DailyChallengeWindow",
                                           .openWindow = DailyChallengeWindow::Open});

// Kinds that are played alike share a picture. Without a default the compiler can warn of a kind
// that is missing here, and a value that no case names still gets the kite.
std::string PictureOf(SlotXDailyMissionTypes type) {
  using enum SlotXDailyMissionTypes;
  switch (type) {
    case HANDLER_SPIN:
      return "quests/make_n_spins";
    case HANDLER_SPIN_ON_MAX_BET:
      return "quests/make_n_spins_on_max_bet";
    case HANDLER_BONUS_GAME:
    case HANDLER_GET_BONUS_GAME:
    case HANDLER_WIN_COIN_IN_BONUS_GAME:
      return "quests/win_n_coins_in_bonus_game";
    case HANDLER_FREE_SPINS:
    case HANDLER_GET_FREE_SPINS:
    case HANDLER_WIN_COIN_IN_FREE_SPINS:
      return "quests/win_n_coins_in_freespins";
    case HANDLER_FORTUNE_WHEEL_SPIN:
      return "compass-icon/icon";
    case HANDLER_BUY_COINS:
      return "kit-icons/coins-chest";
    case HANDLER_LEVEL_UP:
      return "quests/rocket";
    case HANDLER_WIN_COIN:
      return "quests/win_n_coins";
    case HANDLER_GET_BIG_WIN:
    case HANDLER_WIN_COIN_FOR_SPIN:
      return "quests/win_n_coins_for_spin";
    case HANDLER_GET_5_OF_A_KIND:
      return "quests/get_5_of_a_kind_n_times";
  }
  return "kites-icon/kite";
}

// --- The record

int SlotXDailyMissionConfigResult::CompletedMissions() const {
  // Tasks of an unknown kind were dropped on reading, so they count neither here nor towards the
  // five.
  return int(std::ranges::count(missions, true, &SlotXDailyMission::finished));
}

ui::Rewards SlotXDailyMissionConfigResult::Rewards() const {
  return {{app::ResourceType::Coins, reward.coins}, {app::ResourceType::WOFUp, reward.fortuneWheelUpgrades}};
}

// A day that is over already isn't asked about in every frame.
void SlotXDailyMissionConfigResult::OnRead(const JsonObject& reply) {
  constexpr double shortestDay = 60;
  // The challenge itself has no end; only its day has, which timeToNextDay measures.
  endIn = always;
  // With 0 seconds left in the answer, the next question comes after 60 and not at once, again and
  // again if the server keeps answering 0.
  if (reward.timeToNextDay.Seconds() < shortestDay) reward.timeToNextDay = shortestDay;
  // The tasks are read by hand, as the description of the record names only the reward. Those of
  // an unknown kind are left out, so a place in missions need not be the place in the answer.
  for (const JsonObject& mission : reply.GetArray("missions", {}).AsObjects())
    if (framework::EnumUtils::TryGetValueByLowerCaseString<SlotXDailyMissionTypes>(mission.GetString("type")))
      missions.push_back(mission.ToObject<SlotXDailyMission>());
}

// --- The presenter

void SlotXDailyChallengePresenter::RequestInitialConfig() {
  // Spins of the wheel are among the tasks, so a reward taken there may have changed how they
  // stand.
  _wheel = WOFXPresenter::OnRewardTaken().Connect([this] { RequestConfig(); });
  EventOf::RequestInitialConfig();
}

void SlotXDailyChallengePresenter::OnPlayerChanged() {
  // Forgotten first, so that the next player's tasks are compared with nothing and none of them is
  // told as new.
  _last = nullptr;
  EventOf::OnPlayerChanged();
}

// Whoever has begun but isn't through is called back to it, before others come with the next day.
static void InstallReminder(const SlotXDailyMissionConfigResult& day) {
  using notifications::Notification;
  constexpr auto reminder = "incomplete_quests_reminder";
  // The old reminder goes in any case. Otherwise it would still come after the fifth task, or on a
  // new day with nothing done.
  Notification::DeleteNotification(reminder);
  const int completed = day.CompletedMissions();
  // From one to four done there is something to come back to.
  if (completed < 1 || completed >= day.enough) return;
  const std::chrono::seconds left(day.reward.timeToNextDay.WholeLeft());
  // The half hour counts from this answer, so each later one with unfinished tasks puts it off
  // again. The reminder expires with the day, whose tasks it is about.
  Notification::UpdateNotificationTime(reminder, {notifications::Now() + std::chrono::minutes(30)});
  Notification::UpdateNotificationExpireTime(reminder, notifications::Now() + left);
}

void SlotXDailyChallengePresenter::OnStateReceived(const State& state) {
  // The old state is held here while _last already keeps the new one for the next comparison.
  const State before = std::exchange(_last, state);
  // The wait belongs to the old state. Left running, it would ask a second time beside the new
  // one, and without a state there is no day to wait for.
  _nextDay.Stop();
  if (state) {
    _nextDay = _tasks.Run(AskOnNextDay());
    InstallReminder(*state);
    // The first state after the start or after a change of player has none before it, and what was
    // finished earlier isn't news.
    if (before) TellNewlyFinished(*before);
  }
  EventOf::OnStateReceived(state);
}

Task<> SlotXDailyChallengePresenter::AskOnNextDay() {
  co_await Until([this] { return Now().reward.timeToNextDay.Left() <= 0; });
  // Run on its own and not awaited: the answer leads to OnStateReceived, which stops _nextDay, and
  // that is this very task.
  _tasks.Run(Refresh());
}

// The start is taken by value, because the task outlives the call that brought the reference.
Task<> SlotXDailyChallengePresenter::Claim(ui::ResourcesAnimationManager::Start from) {
  // The state may change or end while CanOffer is awaited, so both are looked at only afterwards.
  if (co_await CanOffer() && Running() && Now().CanCollect())
    co_await Collect(from, Now().Rewards(), "claim");
}

// Of several at once the first one; after the fifth there is nothing more to tell.
void SlotXDailyChallengePresenter::TellNewlyFinished(const SlotXDailyMissionConfigResult& before) const {
  // Now() has to be the new state by this time, and the parameter the one that it replaced.
  const SlotXDailyMissionConfigResult& now = Now();
  if (before.CompletedMissions() >= now.enough) return;
  // Tasks are matched by their place, so this counts on both answers keeping the same order. The
  // shorter list sets the end, as a new day may bring fewer.
  for (size_t i = 0; i < std::min(before.missions.size(), now.missions.size()); ++i) {
    const SlotXDailyMission& mission = now.missions[i];
    if (before.missions[i].finished || !mission.finished) continue;
    const app::DailyChallengePopupData data{.icon = PictureOf(mission.type),
                                            .description = mission.Text(),
                                            .goal = mission.goal,
                                            .tasksComplete = now.CompletedMissions(),
                                            .canCollect = now.CanCollect(),
                                            .coinsReward = now.reward.coins,
                                            .upgradesReward = now.reward.fortuneWheelUpgrades};
    // Leaves the loop with the first one, but the message carries the full count: two finished
    // together after three are told once, as 5, and can be collected.
    return World::Current().Raise(app::ServiceProvider::globalEvents->OnDaillyChallengeComplete, data);
  }
}

// --- In a slot

void SlotXDailyChallengeNotificationParser::OnCreate() { slot_machine::SlotMachineDriver::Join(*this); }

std::shared_ptr<app::IAction> SlotXDailyChallengeNotificationParser::TryParse(
    const app::INotificationsContainer& notifications, Ref<app::ISlotMachine>) {
  // News with an empty list of quests, or with none, is no reason to ask.
  const auto isAny = [](const JsonObject& news) { return news.GetArray("quests", {}).Count() > 0; };
  const auto news =
      app::NotificationsContainerExtensions::GetNotifications(&notifications, "xDailyMissionCompleted");
  if (std::ranges::none_of(news, isAny)) return nullptr;
  // The question is put only when the action is played. The news itself isn't read any further,
  // since the answer brings the tasks as they stand.
  return std::make_shared<app::AnonymousAction>(
      [] { app::PresenterOf<SlotXDailyChallengePresenter>().AskForNews(); });
}

}  // namespace sibling::quest_map
