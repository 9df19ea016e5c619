/*
 * Lets a player take over an account by typing its code, and shows the player's own code with its
 * remaining time. Typing and submitting drive GameIdInputWindow through its text input's events:
 * UseGameId checks the code, then the Use task asks GameIdService and either closes the window or
 * shows the refusal. GameIdPopup and GameIdPromoWindow both hand their result to a GameIdView and
 * close when its timer runs out.
 */
#include "GameIdWindows.h"

#include <algorithm>
#include <cctype>

#include "GameIdGenerator.h"
#include "GameIdService.h"
#include "app/connection/CommandReply.h"
#include "app/player/User.h"
#include "engine/platform/Device.h"
#include "framework/frame/CoroutineHelper.h"
#include "framework/log/Log.h"
#include "framework/texts/LocaleExtension.h"
#include "ui/texts/CopyText.h"
#include "ui/texts/Number.h"

namespace social {

using namespace engine;
using app::GameIdResult;

// A timeLeft above zero takes the timer branch in GameIdView, and a reward above zero makes the
// promo window show its reward.
static GameIdResult MakeForTrial() {
  return {.success = true, .gameId = "ABCDEFG9", .timeLeft = 3600, .reward = 5000, .message = {}};
}
REGISTER_WINDOW(GameIdInputWindow, GameIdInputWindow::Show())
REGISTER_WINDOW(GameIdPopup, GameIdPopup::Show(MakeForTrial()))
REGISTER_WINDOW(GameIdPromoWindow, GameIdPromoWindow::Show(MakeForTrial()))
REGISTER(GameIdView)

// --- Entering a code

// Nothing but this device knows the way to a player who is in no network.
static bool LeavesSomethingBehind() {
  // Without a profile there is nothing to warn about; nor is there when the player has neither
  // spun nor paid.
  const app::SlotUserProfile* player = app::User::UserData();
  return player && (app::User::HasSpun() || player->donate > 0) &&
         player->socialNetworkArgs.isLoggedIn.empty();
}

void GameIdInputWindow::Fill(const ui::Nothing&) {
  warning->SetActive(LeavesSomethingBehind());
  // A window that is filled again would otherwise answer each key press once for every earlier
  // filling.
  _typing.Clear();
  _typing += textInput->Changed.Connect([this](const std::string&) { ShowOnly(hint); });
  _typing += textInput->Submitted.Connect([this](const std::string&) { UseGameId(); });
  textInput->SetText("");
  // Comes after SetText, so that the message fits the state even if emptying the text has raised
  // Changed. A code may still be in use from before, and then the progress is shown again.
  ShowOnly(_use.IsRunning() ? progress : hint);
}

void GameIdInputWindow::ShowOnly(const Ref<SceneObject>& message) {
  for (const auto& other : {hint, progress, idIsNotAccepted}) other->SetActive(other == message);
  // Reads the text at this moment, so it has to be called again whenever the text changes.
  confirm->SetUsable(message != progress && !textInput->Text().empty());
}
void GameIdInputWindow::Refuse(const std::string& reason) {
  ShowOnly(idIsNotAccepted);
  idIsNotAccepted->Get<TextMesh>()->SetText(reason);
}

void GameIdInputWindow::UseGameId() {
  // Submitting from the keyboard doesn't pass through the confirm button, so a disabled button
  // alone wouldn't stop a second request.
  if (_use.IsRunning()) return;
  std::string gameId = textInput->Text();
  // Codes may be typed in small letters: "abcdefg9" becomes "ABCDEFG9". The letter is taken as
  // unsigned because toupper is undefined for negative values.
  std::ranges::transform(gameId, gameId.begin(),
                         [](unsigned char letter) { return char(std::toupper(letter)); });
  // A code of the wrong form is refused here and never reaches the service.
  if (!GameIdGenerator::IsValid(gameId)) return Refuse(framework::Locale::GetText("game_id_wrong"));
  ShowOnly(progress);
  _use = framework::CoroutineHelper::Start(Use(this, gameId));
}

// Players may close the window meanwhile: their account still changes as a whole, and they are thanked.
Task<> GameIdInputWindow::Use(Ref<GameIdInputWindow> window, std::string gameId) {
  const Ref<GameIdService> service = GameIdService::Find();
  std::string error;
  try {
    co_await service->UseGameIdAsync(gameId);
  } catch (const std::exception& failure) {
    error = failure.what();
    framework::Log::Warning("[GameId] {0}", error);
  }
  framework::Log::Trace("GameId used: {0}", error.empty() ? "with success" : "with error");
  // The window is looked at again after the wait, since it may be gone by now. The reward below is
  // paid either way.
  if (window && error.empty()) window->Close();
  if (window && !error.empty()) window->Refuse(app::CommandReply::Explain(error, "game_id_wrong"));
  if (error.empty()) co_await service->PayWaitingReward();
}

// --- The own code

void GameIdView::Show(const GameIdResult& gameId, std::function<void()> onExpired) {
  _gameId = gameId.gameId;
  gameIdLabel->SetText(_gameId);
  // With 0 left there is no countdown, and onExpired is never called from here.
  if (gameId.timeLeft)
    timerView->StartTimer(gameId.timeLeft, std::move(onExpired));
  else
    timerView->DisableTimer();
  copyButton->SetActive(Device::Facts().platform != Platform::Web);
}
void GameIdView::CopyIdToClipboard() {
  // Ends a copy that still runs from an earlier press, so that two don't work on the same label.
  StopTasks();
  Run(ui::CopyText(gameIdLabel, _gameId, _gameId));
}

void GameIdPopup::Fill(const GameIdResult& gameId) {
  code->Show(gameId, [this] { Close(); });
}

void GameIdPromoWindow::Fill(const GameIdResult& gameId) {
  code->Show(gameId, [this] { Close(); });
  reward->SetActive(gameId.reward > 0);
  rewardLabel->SetText(ui::Number(gameId.reward));
}

}  // namespace social
