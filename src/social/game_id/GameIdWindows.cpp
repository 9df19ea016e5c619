#include "GameIdWindows.h"

#include <algorithm>
#include <cctype>

#include "GameIdGenerator.h"
#include "GameIdService.h"
#include "engine/platform/Device.h"
#include "framework/log/Log.h"
#include "framework/texts/LocaleExtension.h"
#include "ui/windows/WindowManager.h"

namespace social {

using namespace engine;
using app::GameIdResult;

static GameIdResult MakeForTrial() {
  return {.success = true, .gameId = "ABCDEFG9", .timeLeft = 3600, .reward = 5000, .message = {}};
}
REGISTER_WINDOW(GameIdInputWindow, GameIdInputWindow::Show(GameIdService::Find()))
REGISTER_WINDOW(GameIdPopup, GameIdPopup::Show(MakeForTrial()))
REGISTER_WINDOW(GameIdPromoWindow, GameIdPromoWindow::Show(MakeForTrial()))
REGISTER(GameIdView)

// --- Entering a code

void GameIdInputWindow::Fill(const Ref<app::IGameIdService>&) {
  _typing.Clear();
  _typing += textInput->Changed.Connect([this](const std::string&) { CheckValidity(); });
  _typing += textInput->Submitted.Connect([this](const std::string&) { UseGameId(); });
  textInput->SetText("");
  CheckValidity();
}

void GameIdInputWindow::CheckValidity() {
  confirm->SetUsable(!textInput->Text().empty());
  ShowOnly(hint);
}

void GameIdInputWindow::ShowOnly(const Ref<SceneObject>& message) {
  for (const auto& other : {hint, progress, idIsNotAccepted}) other->SetActive(other == message);
}

void GameIdInputWindow::UseGameId() {
  std::string gameId = textInput->Text();
  std::ranges::transform(gameId, gameId.begin(),
                         [](unsigned char letter) { return char(std::toupper(letter)); });
  if (!GameIdGenerator::IsValid(gameId)) return ShowOnly(idIsNotAccepted);
  if (!_use.IsRunning()) _use = Run(Use(gameId));
}

// The window closes once the player has been thanked; while the game starts, that waits for the lobby.
Task<> GameIdInputWindow::Use(std::string gameId) {
  auto* service = GameIdService::Find();
  bool isUsed = false;
  ShowOnly(progress);
  try {
    co_await service->UseGameIdAsync(gameId);
    isUsed = true;
  } catch (const std::exception& error) {
    framework::Log::Warning("[GameId] {0}", error.what());
  }
  framework::Log::Trace("GameId used: {0}", isUsed ? "with success" : "with error");
  if (!isUsed) co_return ShowOnly(idIsNotAccepted);
  if (ui::WindowManager::Current().CanOpenWindows()) co_await Run(service->PayWaitingReward());
  Close();
}

// --- The own code

void GameIdView::Show(const GameIdResult& gameId, std::function<void()> onExpired) {
  _gameId = gameId.gameId;
  gameIdLabel->SetText(_gameId);
  if (gameId.timeLeft)
    timerView->StartTimer(gameId.timeLeft, std::move(onExpired));
  else
    timerView->DisableTimer();
  copyButton->SetActive(Device::Facts().platform != Platform::Web);
}
void GameIdView::CopyIdToClipboard() { Device::SetClipboard(_gameId); }

void GameIdPopup::Fill(const GameIdResult& gameId) {
  code->Show(gameId, [this] { Close(); });
}

void GameIdPromoWindow::Fill(const GameIdResult& gameId) {
  code->Show(gameId, [this] { Close(); });
  reward->SetActive(gameId.reward > 0);
  rewardLabel->SetText(
      framework::LocaleExtension::GetNumberToText(framework::Locale::CurrentLocale(), gameId.reward));
}

}  // namespace social
