/*
 * Puts a drawer with the cashback card into a window and keeps it up to date. The controller
 * creates the place once the window sells something with cashback and the event runs, loads the
 * panel into it and hands it the current state on each refresh; when either condition fails, it
 * destroys the place and forgets the panel. The drawer shows stamps and time left, and opens by
 * itself to warn of a near end, once until it is disabled.
 */
#include "CashbackHintInWindows.h"

#include <algorithm>

#include "CashbackWindows.h"
#include "ui/FeaturePlace.h"
#include "ui/PieceOfBundle.h"
#include "ui/texts/Number.h"

namespace events::cashback {

using namespace engine;

REGISTER(CashbackHintInWindows)
REGISTER(CashbackHintController)
static const ui::PartOfPlace inBank("Bank", "cashback/hint"), inOffers("Offer", "cashback/offer");

// --- The drawer

void CashbackHintInWindows::ShowData(const CashbackConfig& now, bool showTutorial) {
  constexpr int64_t soon = 3 * 24 * 3600;
  // Comes before the stamps are set, since it hides them all.
  ResetView();
  estimatedRewardLabel->SetText(ui::Number(now.estimatedReward));
  for (size_t i = 0; i < stamps.size(); ++i) stamps[i]->SetActive(int(i) < now.stampsCount);
  if (!now.HasTimeLeft()) return;
  timerView->SetActive(true);
  noTimerView->SetActive(false);
  timer->StartTimer(now.endIn, IfAlive(this, &CashbackHintInWindows::ResetView));
  if (showTutorial)
    ShowHint(tutorHint);
  else if (now.stampsCount + 1 == int(stamps.size()))
    ShowHint(lastStampHint);
  const bool hasStamps = now.stampsCount > 0;  // an empty card has nothing to lose
  // The exchange stands last, so that the warning is used up only when it really starts.
  if (hasStamps && now.endIn.WholeLeft() < soon && !std::exchange(_wasWarned, true))
    _warning = Run(WarnOfEnd());
}

void CashbackHintInWindows::ResetView() {
  timerView->SetActive(false);
  noTimerView->SetActive(true);
  for (const auto& stamp : stamps) stamp->SetActive(false);
}

void CashbackHintInWindows::Slide(bool open) {
  if (open)
    popupAnimation->Open();
  else
    popupAnimation->Close();
  openBtn->SetActive(!open);
  closeBtn->SetActive(open);
}

void CashbackHintInWindows::SwitchHint() {
  // A warning still under way would otherwise close the drawer that the player has just opened.
  _warning.Stop();
  HideHints();
  Slide(!popupAnimation->DesiredStateOpen());
}

void CashbackHintInWindows::ShowInfoWindow() { CashbackInfoWindow::Open(); }

void CashbackHintInWindows::HideHints() {
  _hint.Stop();
  for (const auto& hint : {tutorHint, lastStampHint, timeoutHint}) hint->SetActive(false);
}

void CashbackHintInWindows::ShowHint(const Ref<SceneObject>& hint) {
  HideHints();
  hint->SetActive(true);
  _hint = Run(HideHintLater());
}
Task<> CashbackHintInWindows::HideHintLater() {
  co_await Seconds(hintTime);
  HideHints();
}

// It doesn't stay open: what the window sells lies below it.
Task<> CashbackHintInWindows::WarnOfEnd() {
  Slide(true);
  // The hint waits until the drawer has stopped moving.
  co_await Until([this] { return !popupAnimation->InProgress(); });
  ShowHint(timeoutHint);
  co_await Seconds(hintTime);
  Slide(false);
}

void CashbackHintInWindows::OnDisable() {
  _wasWarned = false;
  HideHints();
  if (popupAnimation->DesiredStateOpen()) Slide(false);
}

// --- Its place in a window

void CashbackHintController::OnStart() {
  _change = TheEvent().OnChange.Connect([this] { Refresh(); });
  Refresh();
}

void CashbackHintController::OnDisable() {
  // Without cashback, Refresh removes the place, so SetPurchases has to be called again before the
  // hint returns.
  _hasCashback = false;
  _isActive = true;
  Refresh();
}

void CashbackHintController::SetPurchases(const std::vector<app::BankCard>& purchases) {
  _hasCashback = std::ranges::any_of(purchases, &app::BankCard::hasCashback);
  Refresh();
}

void CashbackHintController::Activate() {
  _isActive = true;
  if (IsActiveAndEnabled()) Refresh();  // what lay over the window may close after it
}

void CashbackHintController::Refresh() {
  if (!_hasCashback || !TheEvent().Running()) {
    if (_place) _place->Destroy();
    _place = nullptr;
    _panel = nullptr;
    return;
  }
  if (!_isActive) return;
  if (!_place) {
    _place = &Owner().AddChild("Panel");
    Run(LoadPanel());
  }
  // Still loading: the existing place keeps a second load from starting, and LoadPanel refreshes
  // once the panel is there.
  if (!_panel) return;
  const CashbackConfig& now = TheEvent().Now();
  // The tutorial hint needs an empty card, but the tutorial is finished even if the card already
  // has stamps.
  const bool isNew = showTutorial && now.showTutor;
  _panel->ShowData(now, isNew && now.stampsCount == 0);
  if (isNew) TheEvent().FinishTutor();
}

Task<> CashbackHintController::LoadPanel() {
  const auto panel = co_await ui::LoadPiece(_place, "cashback:Hint");
  if (!panel) co_return;
  _panel = panel->Get<CashbackHintInWindows>();
  Refresh();
}

}  // namespace events::cashback
