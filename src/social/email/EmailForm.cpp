/*
 * Draws the e-mail reward and runs the address form that the e-mail windows share. OnEnable finds
 * the running presenter, empties the input and listens to both; Update then redraws the form from
 * the presenter's state and two flags. _isChanging brings the input back for a player who is
 * already subscribed, and _isBusy holds while an address is on its way to the server.
 */
#include "EmailForm.h"

#include "framework/log/Log.h"
#include "framework/texts/Locale.h"
#include "framework/texts/LocaleExtension.h"
#include "ui/texts/Number.h"
#include "ui/windows/BaseWindow.h"

namespace social {

REGISTER(EmailRewardView)
REGISTER(EmailForm)

using namespace engine;
using framework::Locale;
using framework::LocaleExtension::GetText;

void EmailRewardView::ShowReward(const std::optional<EmailReward>& reward) {
  Owner().SetActive(reward.has_value());
  if (!reward) return;
  coinsNode->SetActive(reward->money > 0);
  coinsLabel->SetText(ui::Number(reward->money));
  boosterNode->SetActive(reward->exp.has_value());
  if (reward->exp) {
    boosterType->SetText(reward->exp->type);
    // Whole minutes, rounded down: 1800 seconds give 30, 90 give 1.
    boosterLabel->SetText(GetText(Locale::CurrentLocale(), "email_booster_descr",
                                  {{"minutes", int64_t(reward->exp->seconds / 60)}}));
  }
  // Comes last, since the row has to be laid out by the parts that are still visible.
  if (const auto row = Owner().Get<ui::AlignObjects>()) row->ForceAlign();
}

void EmailForm::OnEnable() {
  _presenter = EmailPresenter::FindRunning();
  if (!_presenter) return;
  _isChanging = _isBusy = false;
  emailLabel->SetPlaceholder(Locale::GetText("your_email"));
  emailLabel->SetText("");
  ShowTrouble("");
  _connections += _presenter->OnStateChanged.Connect([this](const auto&) { Update(); });
  _connections += emailLabel->Changed.Connect([this](const std::string&) { Update(); });
  _connections += emailLabel->Submitted.Connect([this](const std::string&) { SetEmail(); });
  if (timer && _presenter->GetState()->promo)
    timer->StartTimer(_presenter->GetState()->promo->endIn, [this] {
      // The offer is over when the clock stops, so the state is asked for anew and the window
      // around the form closes.
      _presenter->RequestConfig();
      Owner().FindAbove<ui::BaseWindow>()->Close();
    });
  Update();
}

// What the player is to do, or has done.
const char* EmailForm::TextOf(const EmailConfig& config) const {
  // Who has unsubscribed before is promised no reward in the text, even if the config carries one.
  const bool hasReward = config.reward && !config.wasUnsubscribed;
  if (!config.isSubscribed || _isChanging)
    return isPromo ? "email_timed_why" : hasReward ? "email_why" : "email_why_else";
  if (config.isConfirmed) return "email_confirmed";
  return hasReward ? "email_confirm_reward" : "email_confirm";
}

void EmailForm::Update() {
  const EmailPresenter::State config = _presenter->GetState();
  if (!config) return;
  // The same condition as in TextOf. The two must agree, or the text would belong to the view that
  // is hidden.
  const bool isEntering = !config->isSubscribed || _isChanging;
  enterEmailView->SetActive(isEntering);
  confirmEmailView->SetActive(!isEntering);
  stateLabel->SetText(GetText(Locale::CurrentLocale(), TextOf(*config), {{"email", config->email}}));
  sendButton->SetUsable(!emailLabel->Text().empty() && !_isBusy);
  // A promo form falls back to the plain reward once the state has no promo.
  if (rewardView) rewardView->ShowReward(isPromo && config->promo ? config->promo->reward : config->reward);
  if (timer && !config->promo) timer->DisableTimer();
  parts->Reposition();
}

void EmailForm::ShowTrouble(const std::string& text) { wrongEmailLabel->SetText(text); }

void EmailForm::ChangeEmail() {
  _isChanging = true;
  Update();
}

void EmailForm::SetEmail() {
  // Submitting from the input comes here without the button, so an unusable button alone wouldn't
  // stop an empty or second request.
  if (_isBusy || emailLabel->Text().empty()) return;
  _isBusy = true;
  ShowTrouble("");
  const auto onSuccess = [this](const EmailPresenter::State& config) {
    // A refused address also arrives as a success, with the reason in error. _isChanging then
    // stays set, so the input remains open even if an earlier address is subscribed.
    const bool isWrong = config && !config->error.empty();
    _isBusy = false;
    _isChanging = isWrong;
    if (isWrong) ShowTrouble(Locale::GetText("email_wrong"));
    Update();
  };
  const auto onError = [this](const std::string& error) {
    framework::Log::Error(error);
    _isBusy = false;
    ShowTrouble(app::CommandReply::Explain(error));
    Update();
  };
  // The form may be gone before the answer comes; IfAlive drops the call then.
  _presenter->SetEmail(emailLabel->Text(), isPromo, IfAlive(this, onSuccess), IfAlive(this, onError));
  Update();
}

}  // namespace social
