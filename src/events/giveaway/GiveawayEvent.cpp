/*
 * Reads the state of a raffle and derives from it which countdown, tasks and reminder the player
 * gets. OnRead settles endIn from the tasks and the result, and the other methods build on that
 * state, whether it came by itself or as news.
 */
#include "GiveawayEvent.h"

#include "GiveawayWindows.h"
#include "app/connection/RequireMembers.h"
#include "framework/values/StringConverter.h"
#include "notifications/reminders/EventReminders.h"

namespace events::giveaway {

static const AddEvent<GiveawayEvent> giveaway(app::PresenterInitializer::behindAll,
                                              {.configuration = "eventGiveaway.configuration",
                                               .saysWhoAsks = false,
                                               .bundle = "giveaway",
                                               .upperBanner = "CoinGiveAwayBanner",
                                               .hint = "HintContentView",
                                               .openWindow = GiveawayWindow::OpenWhatIsNext,
                                               .news = "eventGiveaway"});

// It ends for the player with what they can do next. What has come of it waits for them.
void GiveawayConfig::OnRead(const framework::JsonObject& reply) {
  app::RequireMembers(reply, {"quests"});
  const auto tasks = reply.GetArray("quests").AsObjects();
  // Fewer than two tasks make the reading fail; those beyond the second are ignored.
  if (tasks.size() < quests.size()) throw framework::ArgumentError("There are two tasks", "quests");
  for (size_t i = 0; i < quests.size(); ++i) quests[i] = tasks[i].ToObject<SlotXDailyMission>();
  if (const std::string date = reply.GetString("endDateEvent"); !date.empty())
    endDate = framework::StringConverter::ServerDateFromString(date);
  if (const framework::JsonObject items = reply.GetObject("reward"))
    reward = app::ResourcesBonusReward::ParseReward(items);
  // Needs the quests read above. With 3600 seconds left for the tasks and 90000 until the raffle,
  // endIn is 3600 until both tasks are finished and 90000 from then on; a result takes precedence
  // over both.
  endIn = HasResult() ? app::Countdown(always) : AreTasksDone() ? endInRaffle : endInEvent;
}

std::vector<const SlotXDailyMission*> GiveawayEvent::CurrentTasks() const {
  if (!HasButton()) return {};
  // These point into the present state, so they mustn't be kept beyond it.
  return {&Now().quests[0], &Now().quests[1]};
}

GiveawayEvent::State GiveawayEvent::ReadNews(const framework::JsonObject& news) const {
  const State state = Read(news);
  if (!state) return nullptr;
  // The state stays as it was read and a copy is marked. With isNews the hint can show even when
  // both tasks are finished.
  auto next = std::make_shared<GiveawayConfig>(*state);
  next->isNews = true;
  return State(std::move(next));
}

// Only who still has something to do is called back.
void GiveawayEvent::OnStateReceived(const State& state) {
  // While this holds, endIn is the time left for the tasks, so the three hours are counted back
  // from their end.
  const bool isOpen = state && !state->HasResult() && !state->AreTasksDone();
  using namespace notifications::EventReminders;
  InstallExpireReminder("giveaway_endingsoon_reminder", isOpen ? state->endIn.WholeLeft() : 0,
                        std::chrono::hours(3), Timing::Exact);
  EventOf::OnStateReceived(state);
}

}  // namespace events::giveaway
