#pragma once

#include <algorithm>
#include <filesystem>
#include <string>
#include <vector>

#include "app/services/Game.h"
#include "app/services/Projects.h"
#include "engine/World.h"
#include "engine/touch/TouchItem.h"
#include "events/duel/OneVSOneSearch.h"
#include "framework/bundles/AssetBundleSceneManager.h"
#include "framework/texts/Culture.h"
#include "game/phone/PhoneCard.h"
#include "slot_machine/bonus/BonusGame.h"
#include "slot_machine/celebrations/JackpotEmotion.h"
#include "slot_machine/machine/SlotMachineDriver.h"
#include "themes/indians/IndiansWolfWilds.h"
#include "themes/vampire/VampireChooseWindow.h"
#include "ui/windows/WindowManager.h"

// How the programs that play by themselves find slots, open them and play on whatever these ask.
namespace play {

using namespace engine;

// By the names of their scenes.
inline std::vector<std::string> FindSlots() {
  std::vector<std::string> names;
  for (const auto& bundle : std::filesystem::directory_iterator("content/bundles"))
    if (std::filesystem::is_directory(bundle.path() / "scenes"))
      for (const auto& scene : std::filesystem::directory_iterator(bundle.path() / "scenes"))
        if (exists("content/slots" / scene.path().filename())) names.push_back(scene.path().stem());
  std::ranges::sort(names);
  return names;
}

// "Lobby" is the one of the game that is played.
inline void LoadScene(const std::string& name) {
  const app::LobbyScene place = name == "Lobby"
                                    ? app::LobbyOf(app::CurrentProject())
                                    : app::LobbyScene{name, framework::Culture::Named("en").ToLower(name)};
  if (framework::AssetBundleSceneManager::IsInitialized())
    app::Game::LoadSlotScene(place.name, place.bundle, nullptr);
}

// Some slots let the player choose one before anything else.
inline void TakeOfferedBet() {
  if (const SceneObject* first = World::Current().Root().FindNamed("Bet1")) first->Get<TouchItem>()->Click();
}

// Cancels a purchase, closes a window, chooses in a bonus game and ends a celebration. True when nothing of
// that is left and the slot waits for its next spin.
inline bool PlayOn() {
  World& world = World::Current();
  const auto machine = world.Root().Find<slot_machine::SlotMachineDriver>();
  ui::WindowManager& windows = ui::WindowManager::Current();
  bool isCalm = machine && machine->IsReady() && machine->GameState() == app::StateSwitcherState::Slot &&
                !windows.IsAnyWindowOpened() && !windows.WillOpenAnyWindow();
  windows.TryCloseActiveWindow();
  TakeOfferedBet();
  // A slot's own choices stand at its machine, or beside what all slots have.
  if (!isCalm)
    for (SceneObject* own : world.scenes.Active().Children())
      if (const SceneObject* place = own->name == "Slot" ? own->FindChild("Machine") : own)
        for (const auto& thing : place->FindAll<TouchItem>())
          if (thing) thing->Click();
  for (const auto& favour : world.Root().FindAll<themes::vampire::VampireChooseWindow>())
    favour->Choose(true);
  for (const auto& wolf : world.Root().FindAll<themes::indians::IndiansWildIcon>()) wolf->ClickOnWild();
  for (const auto& jackpot : world.Root().FindAll<slot_machine::JackpotEmotion>()) jackpot->Collect();
  // They lie over the reels, and are no windows.
  for (const auto& board : world.Root().FindAll<events::duel::OneVSOneBoard>()) {
    board->Cancel();
    isCalm = false;
  }
  if (world.Root().FindNamed("AdVideo")) isCalm = false;
  if (const auto card = world.Root().Find<game::PhoneCard>()) {
    card->Owner().FindAll<TouchItem>().back()->Click();
    isCalm = false;
  }
  return isCalm;
}

}  // namespace play
