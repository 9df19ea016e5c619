/*
 * Runs a plain lobby in which testers open slots and start quests. Open waits for the user, the
 * services, the interface and the canal's features in turn, and then FillSlots clones one button
 * for each slot. A button keeps only the id of its slot and finds the slot anew each time it draws
 * itself or is pressed, so that it follows changes in the slots and in the user.
 */
#include "TestDwSlots.h"

#include <algorithm>

#include "app/player/User.h"
#include "app/services/Projects.h"
#include "engine/World.h"
#include "sibling/canal/collections/DwCollectionsWindow.h"
#include "sibling/canal/quests/QuestStartWindowLauncher.h"
#include "sibling/canal/tasks/DwTasks.h"
#include "sibling/canal/tasks/DwTasksWindow.h"
#include "slot_machine/display/BackButtonHandler.h"
#include "ui/windows/WindowManager.h"

namespace debug {

using namespace engine;
using namespace sibling::canal;

REGISTER(SlotZoneButton)
REGISTER(TestDwSlots)
static const app::OnlyIn projects{app::ProjectType::DuskwaterSlots};

// To be called once for each button, as another call would add the connections again. The id is
// set first because Show finds the slot by it.
void SlotZoneButton::Setup(int slotId) {
  _slotId = slotId;
  _changes += DwSlots::Current().OnStateChanged.Connect([this](const auto&) { Show(); });
  _changes += app::User::OnUserChanged().Connect([this](const auto&) { Show(); });
  Show();
}

void SlotZoneButton::Show() {
  const DwSlot* const slot = DwSlots::Current().Find(_slotId);
  if (!slot) return;
  const auto* const user = app::User::UserData();
  // An available slot shows its name. A locked one of level 8 shows "Level: 8" to a user of level
  // 5 or when there is no user yet, and its price in keys from level 8 on.
  slotName->SetText(slot->isAvailable ? slot->displayName
                    : !user || user->level < slot->level
                        ? "Level: " + std::to_string(slot->level)
                        : "Open for: silver:" + std::to_string(slot->keysSilver) +
                              " gold:" + std::to_string(slot->keysGold));
}

static Task<> OpenSlot(int id) { co_await DwSlots::Current().OpenSlot(id); }

void SlotZoneButton::OnButtonPreset() {
  const DwSlot* const slot = DwSlots::Current().Find(_slotId);
  if (!slot) return;
  // A press on a locked slot does nothing while it can't be opened or while an opening is still
  // under way, so quick presses don't start a second one.
  if (slot->isAvailable)
    QuestStartWindowLauncher::ShowQuestStart(_slotId);
  else if (slot->CanOpen() && !DwSlots::Current().IsOpening())
    Run(OpenSlot(_slotId));
}

Task<> TestDwSlots::Open() {
  co_await app::User::WaitForInitialization();
  co_await app::ServiceProvider::WaitForInitialization();
  uiAggregator->SetQuest(nullptr);
  co_await uiAggregator->WaitWhileLoadingCompletes();
  uiAggregator->GetUI().Init(nullptr);
  slot_machine::BackButtonHandler::OverrideGoToLobby([] { World::Current().scenes.Load("TestLobby"); });
  ui::WindowManager::Current().AllowOpenWindows(true);
  // FillSlots reads the slots and the line after it reads the tasks, so both must be running by
  // then.
  co_await Until([] { return DwSlots::Current().Running() && DwTasks::Current().Running(); });
  FillSlots();
  if (DwTasks::Current().HasCompleted()) DwTasksWindow::Open();
}

void TestDwSlots::FillSlots() {
  for (const DwSlot& slot : DwSlots::Current().All()) {
    SlotZoneButton& button = SceneObject::Clone(*slotZoneButtonPrototype, slotsGrid->Owner());
    button.Owner().name = slot.name;
    button.Setup(slot.id);
  }
  // The grid is arranged once, after all the buttons are in it.
  slotsGrid->Reposition();
}

void TestDwSlots::OnShowCollections() { DwCollectionsWindow::Open(); }
void TestDwSlots::OnShowQuests() { DwTasksWindow::Open(); }

}  // namespace debug
