/*
 * Asks the server for the daily calendar, checks the answer and finds out whether today has paid.
 * IsDue says when a question is worthwhile, and UpdateStatus asks it or joins the one under way. A
 * reward is set or cleared by publishing a changed copy of the state.
 */
#include "DwDailyBonus.h"

#include <algorithm>

#include "app/connection/RequireMembers.h"
#include "app/player/UserServices.h"
#include "engine/Answer.h"
#include "sibling/canal/quests/DwBoosters.h"

namespace sibling::canal {

using app::ServiceProvider::userServices;
using engine::Task;

static const events::AddEvent<DwDailyBonus> calendar(app::PresenterInitializer::behindAll,
                                                     {.configuration = "calendar.config"});

void DailyBonusStatus::OnRead(const framework::JsonObject& reply) {
  app::RequireMembers(reply, {"days"});
  std::ranges::sort(days, {}, &DailyBonusDayData::position);
  // Positions must run 1, 2, 3 without gaps or doubles: 1, 2, 4 fails at i = 2, as 4 is not 3.
  for (size_t i = 0; i < days.size(); ++i)
    if (days[i].position != int(i) + 1) throw framework::ArgumentError("invalid daily bonus json");
  // The end that was read becomes the day's end, which IsDue watches, while the state itself is
  // set to run on and keeps an unseen reward readable.
  validTill = endIn;
  endIn = always;
}

const DailyBonusDayData* DailyBonusStatus::ActiveDay() const {
  const auto today = std::ranges::find_if(days, [](const DailyBonusDayData& day) { return day.active != 0; });
  return today == days.end() ? nullptr : &*today;
}

bool DwDailyBonus::IsDue() const {
  return !_isAsked || (Running() ? Now().validTill : _noneTill).Left() <= 0;
}

Task<> DwDailyBonus::UpdateStatus() {
  if (!_asking.IsRunning()) _asking = _tasks.Run(AskForStatus());
  co_await _asking;
}

Task<> DwDailyBonus::AskForStatus() {
  const int64_t coinsBefore = userServices->Money();
  const engine::Answer<State> answer;
  RequestConfig(answer.Success(), answer.Failure());
  if (!co_await answer) {
    co_await Refresh();
    const engine::TaskHandle profile = userServices->RefreshUserData();
    co_await engine::Until([profile] { return !profile.IsRunning(); });
    const DailyBonusDayData* const today = Running() ? Now().ActiveDay() : nullptr;
    // With 100 coins before and 50 for today, 150 or more now means that today was paid.
    const bool isPaid = today && today->coins > 0 && userServices->Money() >= coinsBefore + today->coins;
    if (isPaid) SetReward(today->coins);
  }
  constexpr double hour = 3600;
  _isAsked = true;
  // Without a calendar, the next question is due after an hour.
  _noneTill = hour;
  DwBoosters::Current().Update();
}

void DwDailyBonus::MarkAsSeen() {
  if (Running() && Now().reward > 0) SetReward(0);
}

void DwDailyBonus::SetReward(int64_t reward) {
  const auto status = std::make_shared<DailyBonusStatus>(Now());
  status->reward = reward;
  SetState(std::shared_ptr<const DailyBonusStatus>(status));
}

void DwDailyBonus::OnPlayerChanged() {
  _isAsked = false;
  EventOf::OnPlayerChanged();
}

}  // namespace sibling::canal
