/*
 * Fills the duel's windows from the event's state or from a finished duel, and takes that duel's
 * result. The claim button, the rematch button and closing all lead to one Collect task, whose
 * handle keeps a second press from starting another. Collect keeps the shield up while it waits
 * for the answer, and closes the window whether or not the result could be taken.
 */
#include "OneVSOneWindows.h"

#include "app/rewards/IRewardsUI.h"
#include "ui/texts/Number.h"

namespace events::duel {

using namespace engine;

REGISTER(OneVSOnePlayerView)
REGISTER_EVENT_WINDOW(OneVSOneStartWindow, "duel", OneVSOneStartWindow::Open())
REGISTER_EVENT_WINDOW(OneVsOneTutorialWindow, "duel", OneVsOneTutorialWindow::Show())

static OneVSOneTourney Example() {
  // 128,500 against 96,250 makes IsWon true, so this example shows the winning side.
  OneVSOneTourney tourney;
  tourney.slotName = "Starter";
  tourney.reward = 40'000;
  tourney.user = {"", "You", 128'500};
  tourney.opponent = {"", "Vera", 96'250};
  return tourney;
}
REGISTER_EVENT_WINDOW(OneVsOneResultWindow, "duel", OneVsOneResultWindow::Show({Example()}))

void OneVSOnePlayerView::Show(const OneVSOnePlayer& player, bool isAhead) {
  avatar->SetAddress(player.avatar);
  name->SetText(player.name);
  if (score) score->SetText(ui::Number(player.score));
  if (winnerSign) winnerSign->SetActive(isAhead);
}

void OneVSOneStartWindow::Update(const OneVSOneConfig& now) {
  // A new state can end the offer early; otherwise the timer closes the window when offeredFor
  // runs out.
  if (!now.IsOffered()) return Close();
  timer->StartTimer(now.offeredFor, [this] { Close(); });
}

void OneVSOneStartWindow::OpenTutorial() { OneVsOneTutorialWindow::Show(); }

// --- The result

void OneVsOneResultWindow::Fill(const OneVsOneResult& result) {
  const OneVSOneTourney& duel = result.tourney;
  const bool isWon = duel.IsWon();
  Shield(false);
  winRoot->SetActive(isWon);
  loseRoot->SetActive(!isWon);
  const bool canReplay = !isWon && !result.isLobby && TheEvent().IsOfferedIn(duel.slotName);
  const Vector3 place = replayButton->transform.Position();
  replayButton->SetActive(canReplay);
  // The close button mirrors the replay button: with that one at x = 120 it goes to -120, and
  // without it to the middle.
  closeButton->transform.SetPosition({canReplay ? -place.x : 0, place.y, place.z});
  userView->Show(duel.user, isWon);
  // Not simply !isWon: at a tie the lose side is shown, yet neither player gets the winner's sign.
  oponentView->Show(duel.opponent, duel.opponent.score > duel.user.score);
  rewardLabel->SetText(ui::Number(duel.reward));
  animator->SetTrigger(isWon ? "Win" : "Lose");
}

void OneVsOneResultWindow::TryCollect() {
  if (!_collecting.IsRunning()) _collecting = Run(Collect(false));
}
void OneVsOneResultWindow::Rematch() {
  if (!_collecting.IsRunning()) _collecting = Run(Collect(true));
}
bool OneVsOneResultWindow::TryClose() {
  TryCollect();
  return true;
}

Task<> OneVsOneResultWindow::Collect(bool wantsRematch) {
  // A copy, so that the id, the reward and onRematch last through the waits below.
  const OneVsOneResult result = Opened();
  const TimedEvent::Deed claim{.name = "result",
                               .arguments = {{"id", result.tourney.id}},
                               .failure = app::IRewardsUI::waitsForNextVisit,
                               .waitsForTurn = true};
  Shield(true);
  bool isTaken = false;
  if (result.tourney.IsWon())
    isTaken =
        co_await TheEvent().Collect(claimButton, {{app::ResourceType::Coins, result.tourney.reward}}, claim);
  else
    isTaken = bool(co_await TheEvent().Do(claim.name, claim.arguments));
  // A rematch needs the old result to be taken first; after a failure the window just closes.
  if (isTaken && wantsRematch) Fire(result.onRematch);
  Shield(false);
  Close();
}

}  // namespace events::duel
