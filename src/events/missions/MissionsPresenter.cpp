/*
 * Keeps the missions of the day, works out what views show of them, and claims their rewards.
 * RecordIn drops a reply without missions; a state that does come reaches OnStateReceived, which
 * renews the wait for the next day and the reminders before the base class goes on with it.
 * TakeReward sends a claim and lets the coins fly once a reply is there.
 */
#include "MissionsPresenter.h"

#include <algorithm>

#include "MissionsWindow.h"
#include "app/services/Projects.h"
#include "app/slot_list/SlotGameSlotsInfo.h"
#include "framework/texts/StringTemplate.h"
#include "lobby/hud/IDisplayFeatures.h"
#include "notifications/Notification.h"
#include "ui/texts/Number.h"
#include "ui/texts/Progress.h"

namespace events::missions {

using namespace engine;
using framework::JsonObject;

static const app::OnlyIn projects{app::ProjectType::VelmoraSlots};

static const AddEvent<MissionsPresenter> missions(app::PresenterInitializer::behindAll,
                                                  {.configuration = "mission.configuration",
                                                   .answer = "",
                                                   .bundle = "missions",
                                                   .window = "MissionsWindow",
                                                   .slotButton = "SlotButton",
                                                   .openWindow = MissionsWindow::Open});

static const struct : lobby::IDisplayFeatures {
  void RefreshMissions() const override { TheEvent().RequestConfig(); }
} display;

// --- Records

double MissionData::Part() const {
  // Progress 30 of 20 gives 1, not 1.5. A task of 0 can't be divided by, so isComplete alone
  // decides between 1 and 0.
  return task > 0 ? std::clamp(double(progress) / double(task), 0., 1.) : isComplete ? 1. : 0.;
}

std::string MissionData::Title() const {
  const framework::StringTemplate::Parameters values{{"objective_count", task}};
  const auto text = framework::StringTemplate::From(name);
  // A name that yields no template gives an empty title; one whose places don't fit the values is
  // shown raw behind "(!)". The '|' then becomes a line break.
  std::string title = !text || text->IsValid(values) ? text ? text->ToString(values) : "" : "(!)" + name;
  std::ranges::replace(title, '|', '\n');
  return title;
}

std::string MissionData::Amount() const {
  constexpr int64_t firstInLetters = 1'000'000;
  const auto write = [this](int64_t number) {
    // Each number is judged by itself: at 500,000 of 2,000,000 only the second is shortened.
    return number < firstInLetters ? ui::Number(number) : ui::ShortProgress(number, task);
  };
  return write(progress) + "/" + write(task);
}

bool MissionsConfig::HasPrize() const {
  // all_of is true for an empty list, so without the check for missions a day that has none would
  // offer a prize.
  return !isClaimed && !missions.empty() && std::ranges::all_of(missions, &MissionData::isDone);
}

std::vector<MissionData> MissionsConfig::Ready() const {
  std::vector<MissionData> ready;
  std::ranges::copy_if(missions, std::back_inserter(ready), &MissionData::IsReady);
  return ready;
}

size_t MissionsConfig::CountComplete() const {
  // A mission whose reward was taken counts even if isComplete isn't set with it.
  return size_t(
      std::ranges::count_if(missions, [](const auto& one) { return one.isComplete || one.isDone; }));
}

// A day that is over already isn't asked about in every frame.
void MissionsConfig::OnRead(const JsonObject&) {
  constexpr double shortestDay = 60;
  endIn = always;
  // A timeToNextDay of 0 becomes 60 seconds, so AskOnNextDay() waits at least a minute between two
  // questions.
  if (untilNextDay.Seconds() < shortestDay) untilNextDay = shortestDay;
}

// --- The presenter

// Who hasn't got missions yet gets an answer without any.
JsonObject MissionsPresenter::RecordIn(const JsonObject& reply) const {
  return reply.ContainsNonNullValue("missions") ? reply : nullptr;
}

JsonObject MissionsPresenter::Arguments() const {
  const std::vector<std::string> slots = app::SlotGameSlotsInfo::Current().GetKnownSlots();
  return {{"colored", true}, {"slots", slots.empty() ? framework::Json() : framework::Json(slots)}};
}

// Calls back to a reward that waits, or else to missions that were begun.
static void InstallReminders(const MissionsConfig& now) {
  using namespace std::chrono;
  using notifications::Notification;
  constexpr auto rewardReminder = "quest_reward_exist_reminder",
                 incompleteReminder = "incomplete_quests_reminder";
  // Both are withdrawn first, as the state may have changed which of them fits; at most one is set
  // again below.
  Notification::UnscheduleNotification(rewardReminder);
  Notification::UnscheduleNotification(incompleteReminder);
  const auto moment = notifications::Now(), end = moment + seconds(now.untilNextDay.WholeLeft()),
             late = end - 4h;
  // With 10 hours left the reminder comes in 6 hours and expires with the day. With 3 hours left,
  // late has passed, and a waiting reward falls to the branch below, since a ready mission is
  // complete but not done; that reminder comes in 5 minutes.
  if (!now.Ready().empty() && late >= moment) {
    Notification::UpdateNotificationExactTime(rewardReminder, {std::max(late, moment + 15min)});
    Notification::UpdateNotificationExpireTime(rewardReminder, end);
  } else if (now.CountComplete() > 0 && !std::ranges::all_of(now.missions, &MissionData::isDone)) {
    Notification::UpdateNotificationExactTime(incompleteReminder,
                                              {std::min(std::max(late, moment + 5min), end - 5min)});
  }
}

void MissionsPresenter::OnStateReceived(const State& state) {
  // The old wait goes first, or it would run on beside the one for the new state.
  _nextDay.Stop();
  if (state) {
    _nextDay = _tasks.Run(AskOnNextDay());
    InstallReminders(*state);
  }
  EventOf::OnStateReceived(state);
}

Task<> MissionsPresenter::AskOnNextDay() {
  co_await Until([this] { return Now().untilNextDay.Left() <= 0; });
  // Run as a task of its own: OnStateReceived stops _nextDay, which is this very task, and a
  // Refresh awaited here would be stopped with it.
  _tasks.Run(Refresh());
}

void MissionsPresenter::TakeReward(int id, const ui::ResourcesAnimationManager::Start& from) {
  const auto ready = Now().Ready();
  const auto mission = std::ranges::find(ready, id, &MissionData::id);
  // Only a ready mission is claimed; an unknown id, or one whose reward was taken, sends nothing.
  if (mission == ready.end()) return;
  // The coins are copied, because mission points into the local list, which is gone when the reply
  // comes.
  const auto fly = [from, coins = mission->coinsReward](const JsonObject& reply) {
    if (reply) ui::FlyRewards(from, {{app::ResourceType::Coins, coins}});
  };
  Do({.name = "mission.claim", .arguments = {{"id", id}, {"noExp", true}}, .bringsState = false}, fly);
}

}  // namespace events::missions
