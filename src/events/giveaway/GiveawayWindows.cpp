/*
 * Shows each stage of the giveaway in a window of its own, which its Update fills from the current
 * config. OpenWhatIsNext picks the window from the state, and the lobby controller opens the
 * event's window when a result turns up. Leaving the winner's or the loser's window sends
 * claimReward, by its own method or by TryClose alike.
 */
#include "GiveawayWindows.h"

#include <fmt/ranges.h>

#include "app/rewards/IRewardsUI.h"
#include "app/slot/SlotGameStringUtils.h"
#include "ui/FeaturePlace.h"
#include "ui/texts/Number.h"
#include "ui/texts/TextWith.h"

namespace events::giveaway {

using framework::Locale;

REGISTER(GiveawayLobbyController)
REGISTER_EVENT_WINDOW(GiveawayWindow, "giveaway", GiveawayWindow::Open())
REGISTER_EVENT_WINDOW(GiveawayCompleteWindow, "giveaway", GiveawayCompleteWindow::Open())
REGISTER_EVENT_WINDOW(GiveawayRewardWindow, "giveaway", GiveawayRewardWindow::Open())
REGISTER_EVENT_WINDOW(GiveawayLoseWindow, "giveaway", GiveawayLoseWindow::Open())
static const ui::PartOfPlace inLobby("Lobby", "giveaway/lobby");

void GiveawayWindow::OpenWhatIsNext(std::function<void()> onClose) {
  const GiveawayConfig& now = TheEvent().Now();
  // The first match counts. A winner may have a result and done tasks as well, so isWin is asked
  // first; the other way round a winner could get the loser's window.
  const auto open = now.isWin            ? GiveawayRewardWindow::Open
                    : now.HasResult()    ? GiveawayLoseWindow::Open
                    : now.AreTasksDone() ? GiveawayCompleteWindow::Open
                                         : GiveawayWindow::Open;
  open(std::move(onClose));
}

void GiveawayWindow::Update(const GiveawayConfig& now) {
  timer->StartTimer(now.endInEvent);
  winnersLabel->SetText(ui::Number(now.winners));
  moneyLabel->SetText(ui::Number(now.rewardMoney));
  quest1->Show(now.quests[0]);
  quest2->Show(now.quests[1]);
  drum->Show(now);
  bottomDescriptionLabel->SetText(TextWithDates("giveaway_window_desc", now));
}

void GiveawayCompleteWindow::Update(const GiveawayConfig& now) {
  moneyLabel->SetText(ui::Number(now.rewardMoney));
  drum->Show(now);
  timer->StartTimer(now.endInRaffle, [this] { Close(); });
}

// What the pictures of the boosters mean, a line for each.
void GiveawayRewardWindow::Update(const GiveawayConfig& now) {
  rewards->Show(now.reward);
  const char* const boosterFor =
      app::ServiceProvider::ChooseForProject("exp_bonus_reward", "quests_for", "exp_bonus_reward");
  std::vector<std::string> lines;
  for (const app::ResourcesBonusReward& reward : now.reward) {
    // Each value is written as a time, but only the two boosters use that text; a reward of
    // neither kind adds no line.
    const std::string time = app::SlotGameStringUtils::TimeToFormatString(int(reward.value));
    if (reward.type == app::ResourceType::X2HourlyBonus)
      lines.push_back(ui::TextWith("hourly_bonus_reward", {{"HourlyBonusTime", time}}));
    if (reward.type == app::ResourceType::X2Exp)
      lines.push_back(ui::TextWith(boosterFor, {{"DoubleXpTime", time}}));
  }
  boostersLabel->SetText(fmt::format("{}", fmt::join(lines, "\n")));
}

void GiveawayRewardWindow::Collect() { Run(ClaimReward()); }
// Says yes at once while the claim may still be under way; ClaimReward closes the window when it
// ends.
bool GiveawayRewardWindow::TryClose() {
  Collect();
  return true;
}

// The event is over with the claim, and the window closes while the reward flies. Where it didn't come, the
// next lobby offers it again.
engine::Task<> GiveawayRewardWindow::ClaimReward() {
  // While the event is busy a further press or close ends here, without a second claim or an early
  // Close.
  if (TheEvent().IsBusy()) co_return;
  const TimedEvent::Deed claim{.name = "claimReward", .failure = app::IRewardsUI::waitsForNextVisit};
  co_await TheEvent().Collect(collectButton, Now().reward, claim);
  Close();
}

void GiveawayLoseWindow::Update(const GiveawayConfig& now) {
  winnersListLabel->SetText(fmt::format("{}", fmt::join(now.topWinners, "\n")));
  descriptionLabel->SetText(ui::TextWith(
      "bk_loser_descr2", {{"winnersCount", now.winners}, {"prizePool", ui::Number(now.rewardMoney)}}));
  endDateLabel->SetText(ui::TextWith(
      "bk_loser_descr1", {{"endDate", Locale::CurrentCulture().Format(now.endDate, "MMMM d, HH:mm")}}));
}

void GiveawayLoseWindow::CloseWindow() {
  // The answer isn't waited for, so the loser's window closes at once, where the winner's waits
  // for its claim.
  TheEvent().Do("claimReward", {}, nullptr);
  Close();
}
bool GiveawayLoseWindow::TryClose() {
  CloseWindow();
  return true;
}

void GiveawayLobbyController::OnStart() {
  _offer = GiveawayWindow::TheEvent().OfferBy([this] { ShowResult(); });
}

void GiveawayLobbyController::ShowResult() {
  GiveawayEvent& event = GiveawayWindow::TheEvent();
  const bool hasResult = event.Running() && event.Now().HasResult();
  // The exchange stands first so that each call stores the newest state. No result and then one
  // opens the window, a result seen twice doesn't, and a spell without one readies it for the
  // next.
  if (!std::exchange(_hadResult, hasResult) && hasResult) event.OpenWindow();
}

}  // namespace events::giveaway
