/*
 * Registers the paid challenge with its bundle, views and reminders, and holds the rules of its
 * map of steps. A reply is read into a configuration, where each step has a reward for everybody
 * and one of gold. The current step is derived from the map, and the sums of rewards follow from
 * that step. News of a spin is merged into the known state or leads to a new request.
 */
#include "PaidChallengeEvent.h"

#include <algorithm>

#include "PaidChallengeEventWindow.h"
#include "app/connection/RequireMembers.h"
#include "app/services/Projects.h"

namespace events::paid_challenge {

using framework::JsonObject;

static const app::OnlyIn projects{app::ProjectType::VelmoraSlots, app::ProjectType::CobbletonSlots};

static const AddEvent<PaidChallengeEvent> paidChallenge(5,
                                                        {.configuration = "eventChallengePaid.configuration",
                                                         .bundle = "paid_challenge_events/",
                                                         .window = "PaidMapMain",
                                                         .upperBanner = "PaidLobbyBanner",
                                                         .hint = "PaidHintContentView",
                                                         .openWindow = PaidChallengeEventWindow::Open,
                                                         .news = "eventChallengePaid",
                                                         .isInEverySpin = true,
                                                         .reminder = "challenge_endingsoon_reminder",
                                                         .dailyReminder = "challenge_everyday_reminder"});

ui::Rewards PaidChallengeEventQuestReward::All() const {
  using enum app::ResourceType;
  // The eightfold experience shares its resource type with the double one and differs by the 8
  // alone, so the two stay separate entries and are never added up.
  ui::Rewards rewards{{Coins, money},
                      {CollectionPacks, collections},
                      {X2Exp, x2Exp},
                      {X2Exp, x8Exp, 8},
                      {X2HourlyBonus, x2HourlyBonus}};
  // Nothing below 1 is listed, so an empty list means that there is no reward at all. The view of
  // the key relies on this.
  std::erase_if(rewards, [](const auto& reward) { return reward.value < 1; });
  return rewards;
}

PaidChallengeEventQuestReward& PaidChallengeEventQuestReward::operator+=(
    const PaidChallengeEventQuestReward& other) {
  money += other.money;
  x2HourlyBonus += other.x2HourlyBonus;
  x2Exp += other.x2Exp;
  x8Exp += other.x8Exp;
  collections += other.collections;
  return *this;
}

void PaidChallengeEventQuest::OnRead(const JsonObject& reply) {
  SlotXDailyMission::OnRead(reply);
  // The entries are told apart by "paid", not by their order: 0 is for everybody, another number
  // is gold. Of two entries of one kind the later replaces the earlier.
  for (const JsonObject& entry : reply.GetArray("reward", {}).AsObjects())
    (entry.GetInt("paid") == 0 ? reward : paidReward) = entry.ToObject<PaidChallengeEventQuestReward>();
}

void PaidChallengeEventConfig::OnRead(const JsonObject& reply) {
  app::RequireMembers(reply, {"map"});
  // CurrentStep() answers 0 for an empty map, and Quest() would then read past its end.
  if (map.empty()) throw framework::ArgumentError("There are no steps", "map");
}

size_t PaidChallengeEventConfig::CurrentStep() const {
  // Searched from the end, so the last active step counts. Where only the third of three is
  // active, the distance to rend() is 3, and the index 2.
  const auto last = std::ranges::find(map.rbegin(), map.rend(), true, &PaidChallengeEventQuest::isActive);
  return last == map.rend() ? 0 : size_t(map.rend() - last) - 1;
}

PaidChallengeEventQuestReward PaidChallengeEventConfig::StepReward() const {
  PaidChallengeEventQuestReward sum = Quest().reward;
  if (isPaid) sum += Quest().paidReward;
  return sum;
}

PaidChallengeEventQuestReward PaidChallengeEventConfig::GetPrevGoldRewards() const {
  PaidChallengeEventQuestReward sum;
  // The current step is left out until all is complete, because its gold belongs to StepReward().
  const size_t behind = isComplete ? map.size() : CurrentStep();
  for (size_t step = 0; step < behind; ++step) sum += map[step].paidReward;
  return sum;
}

bool PaidChallengeEvent::NeedsPlayer() const {
  // A task that is under way needs nobody: the player is called to take a reward or to begin.
  return !Now().isComplete && (Now().Quest().finished || !Now().Quest().started);
}

// A spin may tell of nothing but the step that is played. Where the others are old, all is asked for.
void PaidChallengeEvent::TakeNews(const JsonObject& news, uint64_t number) {
  const State now = GetState(), newer = Read(news);
  // Maps of equal length are taken as complete, and without a known state there is nothing to
  // merge into.
  if (!now || !newer || newer->map.size() == now->map.size()) return SetState(newer, number);
  if (IsOld()) return RequestConfig();
  PaidChallengeEventConfig merged = *newer;
  merged.map = now->map;
  // The place comes from the known state, since a map of one step would give 0. All but the map is
  // taken from the news.
  merged.map[now->CurrentStep()] = newer->Quest();
  SetState(std::make_shared<const PaidChallengeEventConfig>(std::move(merged)), number);
}

}  // namespace events::paid_challenge
