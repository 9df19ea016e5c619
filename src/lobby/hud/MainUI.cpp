/*
 * Sets up the display for a slot or the lobby and links it to the rest of the game. Init clears
 * away what belongs to the other place, gives the machine to the presenter, starts the widgets and
 * then follows the player. Profile changes go to the presenter, from which the widgets read; game
 * events open popups or go to the features through IDisplayFeatures.
 */
#include "MainUI.h"

#include "IDisplayFeatures.h"
#include "app/player/UserServices.h"
#include "engine/World.h"
#include "framework/analytics/TrackGameEvent.h"
#include "framework/texts/Locale.h"
#include "slot_machine/pay_table/PayTableWindow.h"
#include "ui/windows/WindowManager.h"
#include "ui/windows/WindowService.h"

namespace lobby {

REGISTER(MainUI)

void MainUI::Init(Machine machine) {
  // Has to come before InitWidgets, which passes over widgets whose objects are destroyed here.
  for (const auto& object : machine ? inLobby : inSlot) object->Destroy();
  for (const auto& object : machine ? inSlot : inLobby) object->SetActive(true);
  FollowGame();
  // The machine is moved away here, so the choices above must be made before. The widgets come
  // after it and find it in the presenter from the start.
  _presenter.SetupSlotMachine(std::move(machine));
  InitWidgets();
  FollowPlayer();
}

// Its own ones, and then those that features have put into its places.
void MainUI::InitWidgets() {
  auto widgets = uIComponents;
  for (const auto& widget : Owner().FindAll<BaseUIComponent>(engine::SceneObject::Among::All))
    if (std::ranges::count(uIComponents, widget) == 0) widgets.push_back(widget);
  // The guard keeps a widget that fails from stopping those after it.
  for (const auto& widget : widgets)
    if (!widget->Owner().IsDestroyed()) GetWorld().Guard([&] { widget->Init(&_presenter); });
}

void MainUI::FollowPlayer() {
  app::UserServices& user = *app::ServiceProvider::userServices;
  // A reset takes the service from its provider before the last coins arrive.
  const auto update = [this, &user](const app::SlotUserProfile&) { _presenter.SetupUser(user.UserData()); };
  // The user may be known already or arrive later through the events below. The widgets have been
  // started by now, so they can hear of this first profile too.
  if (user.UserData()) _presenter.SetupUser(user.UserData());
  _connections += user.OnUserChanged.Connect(update);
  _connections += user.OnUserInitialized.Connect(update);
  _connections += user.OnUserDataChanged.Connect(update);
}

void MainUI::FollowGame() {
  // Without a popup manager none of these events is followed, and ShowJackpots, which dereferences
  // it, isn't reached from here.
  if (!popupManager) return;
  const auto& events = app::ServiceProvider::globalEvents;
  _connections += events->OnLevelUp.Connect([this](const auto& data, const auto& machine, bool showHint) {
    if (showHint) popupManager->GetLevelUpPopup(data, machine).Show();
  });
  _connections += events->OnAchievementGet.Connect(
      [this](const auto& data) { popupManager->GetAchievementPopup(data).Show(); });
  _connections += events->OnMissionComplete.Connect(
      [] { IDisplayFeatures::TellAll(&IDisplayFeatures::RefreshMissions); });
  _connections += events->OnDaillyChallengeComplete.Connect([this](const auto& data) {
    IDisplayFeatures::TellAll(&IDisplayFeatures::ShowChallenge, *popupManager, data);
  });
  _connections += events->OnJackpotWin.Connect([this] { OnJackpotWin(); });
  OnJackpotWin();  // one that was won before the display was there
}

void MainUI::OnJackpotWin() {
  const bool isTaught = tutorialElement && tutorialElement->CanStartTutorial();
  // A jackpot won while the task still waits needs no second one: the features show all that were
  // won since the last call.
  if (!isTaught && !_jackpots.IsRunning()) _jackpots = Run(ShowJackpots());
}

engine::Task<> MainUI::ShowJackpots() {
  // Another window may be open at the time of the win, so the popups wait for their turn.
  co_await engine::Until([] { return ui::WindowManager::Current().CanOpenWindows(); });
  IDisplayFeatures::TellAll(&IDisplayFeatures::ShowJackpots, *popupManager);
}

// --- The machine's word

void MainUI::SetFreeSpins(int freeSpinsLeft, const std::string& specialTextKey) {
  // Zero clears both the text and the number. Otherwise one of them is set: 5 without a key shows
  // 5 as the number left, while 5 with a key sets the translated text and leaves the number as it
  // was.
  if (freeSpinsLeft == 0) {
    _presenter.SetFreeSpinsSpecialText("");
    _presenter.SetFreeSpinsLeft(0);
  } else if (specialTextKey.empty()) {
    _presenter.SetFreeSpinsLeft(freeSpinsLeft);
  } else {
    _presenter.SetFreeSpinsSpecialText(framework::Locale::GetText(specialTextKey));
  }
}

void MainUI::StopTutorialOnSpin() {
  if (!tutorialElement) return;
  // Asked before the tutorial is stopped, since stopping it may change the answer. The completion
  // is logged only if it could have started.
  const bool isLearnt = tutorialElement->CanStartTutorial();
  tutorialElement->StopTutorial();
  if (isLearnt) framework::TrackGameEvent::LogTutorialComplete();
}

bool MainUI::IsTutorialBusy() const {
  // Also true for a tutorial that isn't ready yet or could start now, so a caller doesn't get
  // ahead of it.
  return tutorialElement && (tutorialElement->InProgress() || !tutorialElement->IsReady() ||
                             tutorialElement->CanStartTutorial());
}

void MainUI::StartTutorialOnSpin() {
  for (const auto& tutorial : tutorialsToStart)
    if (tutorial->CanStartTutorial()) tutorial->StartTutorial();
}

// --- Buttons

void MainUI::OpenPayTable() {
  const auto& machine = _presenter.SlotMachine();
  // The lobby has no machine, and so no pay table.
  if (!machine) throw framework::InvalidOperationError("Machine is not assigned");
  slot_machine::PayTableWindow::Show(slot_machine::PayTableWindowInfo(*machine));
}

// The name tells from where the bank was opened: a scene called Lobby gives "bank.Lobby.UI".
void MainUI::OpenBank() { ui::WindowService::ShowBank("bank." + GetWorld().scenes.Active().name + ".UI"); }

void MainUI::OpenWOF() { IDisplayFeatures::TellAll(&IDisplayFeatures::OpenWheelOfFortune); }

}  // namespace lobby
