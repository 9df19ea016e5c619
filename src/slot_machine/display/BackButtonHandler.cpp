/*
 * Decides what a press of the back key does, from the nearest thing to the farthest: close a
 * celebration, stay in a bonus game, go to the lobby, ask whether to quit. OnBack runs through
 * these in order and stops at the first that applies. The static methods can also be called
 * without a handler, and they share one replacement for the way to the lobby in each world.
 */
#include "BackButtonHandler.h"

#include <algorithm>

#include "engine/World.h"
#include "engine/touch/TouchItem.h"
#include "engine/touch/Touches.h"
#include "framework/texts/Locale.h"
#include "slot_machine/machine/PlayedSlot.h"
#include "slot_machine/machine/SlotMachineDriver.h"
#include "ui/screen/ScreenLock.h"
#include "ui/windows/MessageBox.h"

namespace slot_machine {

REGISTER(BackButtonHandler)

using engine::Touches;
using engine::World;
using framework::Locale;

static const engine::PerWorld<std::function<void()>> overridenGoToLobby;

void BackButtonHandler::OnEnable() {
  _enabledAt = GetWorld().Now().real;
  _backKey = Touches::OnBack([this] { return OnBack(); });
}

bool BackButtonHandler::OnBack() {
  constexpr double inputDelay = 1;  // seconds
  // The later of the two moments counts. Enabled at 10 with the last press at 10.5, it declines
  // presses until 11.5.
  if (GetWorld().Now().real < std::max(_enabledAt, Touches::LastBack()) + inputDelay) return false;
  for (const auto& machine : GetWorld().Root().FindAll<SlotMachineDriver>()) {
    if (machine->emotionsController && machine->emotionsController->TryClose()) return true;
    // The press is taken without effect, so that the player doesn't leave the game by it.
    if (machine->GameState() == app::StateSwitcherState::BonusGame) return true;
  }
  GoToLobbyOrQuit();
  return true;
}

bool BackButtonHandler::TryGoToLobby() {
  if (*overridenGoToLobby) {
    (*overridenGoToLobby)();
    return true;
  }
  for (const engine::SceneObject* button : World::Current().Root().FindTagged("LobbyButton")) {
    const auto item = button->Get<engine::TouchItem>();
    // Buttons that are hidden or can't be touched are passed over, and the search goes on to the
    // next.
    if (!item || !button->IsActiveInHierarchy()) continue;
    item->Click();
    return true;
  }
  return false;
}

// While a screen is still loading, the question would come once the player has forgotten the key.
void BackButtonHandler::GoToLobbyOrQuit() {
  const auto slot = FindPlayedSlot();
  const bool isLoading =
      ui::ScreenLock::IsLocked() || (slot && slot->GameState() == app::StateSwitcherState::Loading);
  // Loading holds back the question alone; a lobby button that is there is pressed even then.
  if (!TryGoToLobby() && !isLoading) OpenQuitWindow();
}

void BackButtonHandler::OpenQuitWindow() {
  const auto quitIfSure = [](int answer) {
    // The answer is the index into the button texts below, where 0 is yes.
    if (answer == 0) World::Current().Quit();
  };
  ui::MessageBox::Show({Locale::GetText("quit_title"), Locale::GetText("quit_message"),
                        {Locale::GetText("yes"), Locale::GetText("no")}, quitIfSure});
}

void BackButtonHandler::OverrideGoToLobby(std::function<void()> goToLobby) {
  *overridenGoToLobby = std::move(goToLobby);
}

}  // namespace slot_machine
