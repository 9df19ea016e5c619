/*
 * Lets a player type a promo code, sends it through PromocodePresenter and shows what comes back.
 * Each change of the text goes through UpdateButtons(), which compares it with _sentCode to decide
 * whether it can be sent. An accepted code leads to the claim window, and a refused one to a text
 * below the field's control.
 */
#include "PromocodeWindow.h"

#include <algorithm>

#include "PromocodeClaimWindow.h"
#include "app/features/FeatureManagersContainer.h"
#include "app/services/SettingsPrefab.h"
#include "framework/device/Launchers.h"
#include "framework/texts/Locale.h"
#include "framework/texts/StringUtils.h"
#include "ui/menu/UIMenuNewsMarkerController.h"

namespace commerce {

using framework::Locale;
using framework::Log::Error;

REGISTER_WINDOW(PromocodeWindow, PromocodeWindow::Show("GIFT"))
REGISTER_WINDOW(PromocodeWelcomeWindow, PromocodeWelcomeWindow::Show())

void OpenFunPage() {
  auto* community = app::FindPresenter<ui::JoinCommunityController>();
  // The page opens by its address only when the news marker's controller couldn't open it.
  if (!ui::UIMenuNewsMarkerController::TryOpenFanPageStatic(nullptr, community))
    framework::URLUtil::OpenURL(app::ServiceProvider::settings->gameUrls->FunPageUrl());
}

void PromocodeWelcomeWindow::OnOkClick() {
  PromocodeWindow::Show("GIFT");
  Close();
}

void PromocodeWindow::OnCreate() {
  _input += promocodeInput->Changed.Connect([this](const std::string&) { UpdateButtons(); });
  _input += promocodeInput->Submitted.Connect([this](const std::string&) {
    // Submitting from the keyboard obeys the same rule as the button, so a code under way isn't
    // sent again.
    if (greenBtn->IsActive()) OnApplyButtonClicked();
  });
}

void PromocodeWindow::Fill(const std::string& code) {
  // This has to come before UpdateButtons(), or a code sent in an earlier opening would still be
  // greyed out.
  _sentCode.clear();
  errorLabel->Owner().SetActive(false);
  promocodeInput->placeholder = Locale::GetText("enter_promocode");
  promocodeInput->SetText(code);
  UpdateButtons();
}

void PromocodeWindow::UpdateButtons() const {
  const std::string& code = promocodeInput->Text();
  // Once "GIFT" is sent, the same text shows the grey button; changing it to "GIFT2" brings the
  // green one back.
  const bool canSend = !framework::StringUtils::IsEmptyOrZero(code) && code != _sentCode;
  greenBtn->SetActive(canSend);
  greyBtn->SetActive(!canSend);
}

void PromocodeWindow::OnApplyButtonClicked() {
  constexpr int emptyField = 1;
  if (promocodeInput->Text().empty()) return ShowError(emptyField);
  // The code is remembered before the request leaves, so the button is grey while the answer is
  // awaited.
  _sentCode = promocodeInput->Text();
  UpdateButtons();
  const auto onAnswer = [this](const auto& answer) { OnAnswer(*answer); };
  const auto onError = [this](const std::string& error) {
    Error("PromocodeWindow: Error applying promocode: " + error);
    _sentCode.clear();  // it may be sent once more
    UpdateButtons();
    ShowError(app::CommandReply::Explain(error));
    PromocodePresenter::Current().RequestConfig();  // the code may have been taken all the same
  };
  PromocodePresenter::Current().ApplyPromocode(_sentCode, engine::IfAlive(this, onAnswer),
                                               engine::IfAlive(this, onError));
}

// The rewards are there also for who has closed the window meanwhile.
void PromocodeWindow::OnAnswer(const PromocodeUseConfig& answer) {
  // After a refusal _sentCode stays, so the same code can't go again until another is sent or the
  // window is filled anew. Only a failed request clears it.
  if (!answer.success) return ShowError(answer.errorCode);
  PromocodeClaimWindow::Show(answer.rewards);
  Close();
}

void PromocodeWindow::ShowError(int code) {
  // A code that errorsInfo doesn't list gives an empty text, which hides the label.
  const auto known = std::ranges::find(errorsInfo, code, &ErrorInfo::errorCode);
  ShowError(known == errorsInfo.end() ? "" : Locale::GetText(known->errorText));
}

void PromocodeWindow::ShowError(const std::string& text) {
  errorLabel->SetText(text);
  errorLabel->Owner().SetActive(!text.empty());
}

}  // namespace commerce
