/*
 * Shows the matches that can be bet on, and the results of those that are over with their rewards.
 * A slot keeps a copy of its match and passes a vote up to the window, which places the bet with
 * the server and then starts the purchase. Results take another path: the controller opens a
 * reward window for each one not yet claimed, and its Claim goes through the event. Both windows
 * share the country view for flags and names.
 */
#include "FootballWindow.h"

#include <fmt/format.h>

#include "app/shop/IPurchases.h"
#include "engine/World.h"
#include "engine/platform/Preferences.h"
#include "framework/texts/Locale.h"
#include "ui/FeaturePlace.h"
#include "ui/texts/Number.h"
#include "ui/texts/TextWith.h"
#include "ui/widgets/Rows.h"

namespace events::football {

using framework::Locale;

REGISTER(FootballCountryView)
REGISTER(FootballWindowTeamView)
REGISTER(FootballWindowSlot)
REGISTER(FootballEventController)
REGISTER_EVENT_WINDOW(FootballWindow, "football", FootballWindow::Open())
REGISTER_EVENT_WINDOW(FootballRewardWindow, "football", FootballRewardWindow::ShowTrial())
static const ui::PartOfPlace inLobby("Lobby", "football/lobby");

// --- A match

void FootballCountryView::Show(const FootballTeamInfo& team, bool enabled) {
  // For "Japan" this finds "football:flags/Japan", and the label below the text "country_Japan".
  flag->sprite = GetWorld().assets.Find<engine::Sprite>("football:flags/" + team.country);
  flag->grey = enabled ? 0 : 0.8f;
  countryNameLabel->SetText(Locale::GetText("country_" + team.country));
}

void FootballWindowTeamView::ShowData(const FootballTeamInfo& team, ViewState state,
                                      const std::string& price) {
  using enum ViewState;
  Show(team, state == ReadyToVote || state == Voted);
  // The rate is in percent and the bar takes a share: 62.5 becomes 0.625.
  teamProgressBar->SetValue(team.voteRate / 100);
  teamProgressLabel->SetText(ui::Decimal(team.voteRate) + "%");
  progressHintLabel->SetText(ui::TextWith("football_bet_hint", {{"bet", ui::Decimal(team.voteRate)}}));
  priceLabel->SetText(price);
  check->SetActive(state == Voted);
  deferredPayHint->SetActive(state == Deferred);
  // Voted and Deferred hide the button, while Disabled leaves it in sight but unusable.
  button->Owner().SetActive(state == ReadyToVote || state == Disabled);
  button->SetUsable(state == ReadyToVote);
}

void FootballWindowSlot::ShowTeams() {
  using enum FootballWindowTeamView::ViewState;
  // May be empty, which disables voting; OnPrices comes back here to draw the teams anew.
  const std::string price = app::IPurchases::Current().PriceOf(_match.votePurchaseId);
  const auto stateOf = [&](const FootballTeamInfo& team) {
    // Checked first, so a payment still under way marks both teams as deferred, even the one that
    // was backed.
    if (_match.status == MatchData::Status::Buy && _match.isDeferred) return Deferred;
    if (_match.yourBet == team.country) return Voted;
    return _match.IsOpen() && !price.empty() ? ReadyToVote : Disabled;
  };
  team1View->ShowData(_match.team1, stateOf(_match.team1), price);
  team2View->ShowData(_match.team2, stateOf(_match.team2), price);
}

void FootballWindowSlot::ShowData(const MatchData& match) {
  // The copy serves later redraws, by the timer and by new prices, and is what Vote passes on.
  _match = match;
  ShowTeams();
  // Less than a whole second counts as over, as in IsOpen. Just one of the three titles below is
  // active.
  const bool isOver = match.endIn.WholeLeft() < 1;
  makeBetTitle->SetActive(!match.HasBet() && !isOver);
  betWasNotMadeTitle->SetActive(!match.HasBet() && isOver);
  betWasMadeTitle->SetActive(match.HasBet());
  winRewardLabel->SetText(ui::Number(match.rewardWin));
  loseRewardLabel->SetText(ui::Number(match.rewardUsual));
  const auto close = [this] {
    ShowData(_match);
    Owner().FindAbove<FootballWindow>()->UpdateConfig();
  };
  // A match that is over gets no callback, or close would call ShowData, which would start the
  // timer with close again.
  timer->StartTimer(match.endIn, isOver ? std::function<void()>() : close);
}

void FootballWindowSlot::Vote(const FootballTeamInfo& team) const {
  Owner().FindAbove<FootballWindow>()->Vote(_match, team);
}

// --- The window

void FootballWindow::OnOpen() {
  engine::Preferences::SetInteger(seenKey, 1);
  UpdateConfig();
}

void FootballWindow::Update(const FootballEventConfig& now) {
  // The event may still run for its results alone, but then there is nothing to show here.
  if (now.matches.empty()) return Close();
  ui::ShowRows(grid->Owner(), *slotPrefab, now.matches,
               [](FootballWindowSlot& slot, const MatchData& match) { slot.ShowData(match); });
  // OnUpdate and ScrollBy measure by this length, so it has to follow the number of matches.
  scroll->contentLength = grid->cellWidth * float(now.matches.size());
}

void FootballWindow::OnPrices() {
  // Only the teams depend on prices, so titles and timers are left as they are.
  for (const auto& match : grid->Owner().FindAll<FootballWindowSlot>()) match->ShowTeams();
}

void FootballWindow::OnUpdate() {
  constexpr float nearlyThere = 0.01f;
  const bool isLonger = scroll->contentLength > scroll->visibleLength + nearlyThere;
  // The value goes from 0 at the left end to 1 at the right; the margin hides an arrow when the
  // scroll has all but reached its end.
  arrowLeft->SetActive(isLonger && scroll->Value() > nearlyThere);
  arrowRight->SetActive(isLonger && scroll->Value() < 1 - nearlyThere);
}

void FootballWindow::ScrollBy(int matches) {
  constexpr double duration = 0.3;
  const float range = scroll->contentLength - scroll->visibleLength;
  // Turns cells into a share of the hidden length: with 1000 of content, 600 visible and cells of
  // 200, one match moves the value by 200 / 400 = 0.5.
  if (range > 0) scroll->ScrollTo(scroll->Value() + float(matches) * grid->cellWidth / range, duration);
}

void FootballWindow::Vote(const MatchData& match, const FootballTeamInfo& team) {
  // Asked again at the tap, since the time for bets may have run out after the slot was drawn.
  if (match.IsOpen()) Run(PlaceBet(match.id, team.country, match.votePurchaseId));
}

// The arguments are copies because the task outlives the call. The server must accept the bet
// before the purchase starts, so a refused bet costs nothing.
engine::Task<> FootballWindow::PlaceBet(int id, std::string country, std::string productId) {
  if (co_await TheEvent().Do("makeBet", {{"id", id}, {"country", country}}))
    co_await Buy(productId, "BuySpinsWindow", "FootballEvent");
}

// --- What has come of it

// Each time another match, for a reward is taken once.
void FootballRewardWindow::ShowTrial() {
  const int id = int(engine::World::Current().Now().real * 1000);
  Show({id, {"France", 2}, {"Japan", 1}, 150'000, true});
}

void FootballRewardWindow::Fill(const MatchResultData& result) {
  // The reward may have been claimed between the request for this window and its filling.
  if (TheEvent().IsClaimed(result)) return Close();
  // The loser's flag is grey: at 2:1 only the first keeps its colour, and at 1:1 both do.
  team1View->Show(result.team1, result.team1.score >= result.team2.score);
  team2View->Show(result.team2, result.team2.score >= result.team1.score);
  rewardLabel->SetText(ui::Number(result.reward));
  scoreResultLabel->SetText(fmt::format("{}:{}", result.team1.score, result.team2.score));
  winView->SetActive(result.isWin);
  loseView->SetActive(!result.isWin);
  claimBtn->SetUsable(true);
}

void FootballRewardWindow::Claim() {
  // Stops a second claim while the first is under way; Fill makes the button usable again.
  claimBtn->SetUsable(false);
  TheEvent().ClaimReward(&claimBtn->Owner(), Opened(), ClosesThis());
  Run(LetGo());
}

// Whoever leaves has the reward all the same, or sees it again at the next visit.
engine::Task<> FootballRewardWindow::LetGo() {
  constexpr double untilOneWantsToLeave = 1;
  co_await engine::Seconds(untilOneWantsToLeave);
  // Offers a way out only if the event is still busy after that second; a quick answer needs none.
  if (TheEvent().IsBusy()) ShowWayOut(true);
}

void FootballEventController::OnStart() {
  _offer = FootballWindow::TheEvent().OfferBy([this] { ShowResults(); });
}

void FootballEventController::ShowResults() {
  const FootballEvent& event = FootballWindow::TheEvent();
  if (!event.Running()) return;
  for (const MatchResultData& result : event.Now().results)
    if (!event.IsClaimed(result) && _shown.insert(result.id).second) FootballRewardWindow::Show(result);
}

}  // namespace events::football
