/*
 * Reads quests from the server's JSON and keeps each up to date while it is played. ApplyQuest
 * replaces all data of a quest. ApplyProgress changes its progress, goal, end, reward and state,
 * keeps the steps of the last spin in _progresses, and then sets or cancels the reminder. Part and
 * Description work out from these what the player is shown.
 */
#include "SlotXQuest.h"

#include <algorithm>

#include "engine/World.h"
#include "framework/texts/Locale.h"
#include "framework/texts/StringTemplate.h"
#include "framework/values/Errors.h"
#include "notifications/Notification.h"

namespace events::quests {

using app::SlotXQuestTypes;
using framework::JsonObject;

void SlotXChain::OnRead(const JsonObject& reply) {
  position = app::ItemLocation(reply.GetIntArray("position"));
}

void SlotXQuestState::OnRead(const JsonObject& reply) {
  for (const JsonObject& portal : reply.GetArray("portals", {}).AsObjects())
    portals.emplace_back(portal.GetIntArray("position"));
}

static std::string WithLineBreaks(std::string text) {
  std::ranges::replace(text, '|', '\n');
  return text;
}

void SlotXQuestData::OnRead(const JsonObject& reply) {
  const std::string name = reply.GetString("type");
  for (const auto& known : NamedValues(SlotXQuestTypes()))
    if (known.name == name) type = known.value;
  // No name matched, so type still has its default. The error also ends the constructor, so no
  // quest of an unknown kind comes to exist.
  if (type == SlotXQuestTypes::Undefined) throw framework::ArgumentError("Unknown type: " + name, "type");
  description = reply.GetString("description");
  hint = WithLineBreaks(reply.GetString("hint"));
}

std::vector<std::shared_ptr<SlotXQuest>> SlotXQuest::ParseArray(const framework::JsonArray& quests) {
  std::vector<std::shared_ptr<SlotXQuest>> known;
  for (const JsonObject& quest : quests.AsObjects())
    engine::World::Current().Guard([&] { known.push_back(std::make_shared<SlotXQuest>(quest)); });
  return known;
}

std::string SlotXQuest::Description() const {
  const SlotXQuestState& state = _now.state;
  framework::StringTemplate::Parameters numbers{{"objective_count", _now.goal}};
  if (state.spinsLimit > 0) numbers["spins_limit"] = int64_t(state.spinsLimit);
  if (state.betsCount > 0) numbers["bets_count"] = state.betsCount;
  if (state.coinsCount > 0) numbers["coinsCount"] = state.coinsCount;
  if (state.iconsCount > 0) numbers["icons_count"] = int64_t(state.iconsCount);
  const auto filled = framework::StringTemplate::From(_now.description);
  return filled ? WithLineBreaks(filled->ToString(numbers, framework::Locale::CurrentCulture())) : "";
}

int64_t SlotXQuest::GetProgressForRespin(int respinNumber) const {
  if (respinNumber < 0 || _progresses.empty()) return _now.progress;
  // With steps 3, 5 and 9, respin 1 gives 5 and respin 7 gives the last, 9.
  return _progresses[std::min(size_t(respinNumber), _progresses.size() - 1)];
}

float SlotXQuest::Part(int respinNumber) const {
  // Keeps the division below from a goal of 0; the finished flag alone then decides between empty
  // and full.
  if (_now.goal < 1) return _now.finished ? 1 : 0;
  return std::clamp(float(double(GetProgressForRespin(respinNumber)) / double(_now.goal)), 0.f, 1.f);
}

void SlotXQuest::ApplyQuest(const JsonObject& quest) {
  _now = quest.ToObject<SlotXQuestData>();
  // Steps of the former data would otherwise still answer for a respin number, in place of the
  // progress just read.
  _progresses.clear();
}

void SlotXQuest::ApplyQuest(const SlotXQuest& newer) {
  _now = newer._now;
  _progresses.clear();
}

// Of one that is done, or has no spins left, there is nothing to call back to.
static void Remind(const SlotXQuest& quest) {
  using notifications::Notification;
  const SlotXQuestState& state = quest.Now().state;
  // A spinsLimit of 0 means no limit, so spinsLeft counts only beside a positive one.
  const bool isOver = quest.IsFinished() || (state.spinsLimit > 0 && state.spinsLeft < 1);
  // 18 of 20 gives 0.9 and sets the reminder to 20 minutes from now; 16 of 20 gives 0.8 and
  // deletes it.
  if (!isOver && quest.Part() >= 0.85f)
    Notification::UpdateNotificationTime(SlotXQuest::reminder,
                                         {notifications::Now() + std::chrono::minutes(20)});
  else
    Notification::DeleteNotification(SlotXQuest::reminder);
}

void SlotXQuest::ApplyProgress(const JsonObject& progress) {
  _progresses = progress.GetInt64Array("progress");
  // Taking over the last step makes Part without a respin number agree with the last stop. An
  // empty array leaves the progress as it was.
  if (!_progresses.empty()) _now.progress = _progresses.back();
  _now.goal = progress.GetInt64("goal");
  _now.finished = progress.GetBoolean("finished");
  if (const auto reward = progress.GetObject("reward")) _now.reward = reward.ToObject<SlotXQuestReward>();
  if (const auto state = progress.GetObject("state")) _now.state = state.ToObject<SlotXQuestState>();
  Remind(*this);
}

}  // namespace events::quests
