/*
 * Announces a slot that a new level has made ready to open. A service registers itself with the
 * level-up processing, looks for such a slot at each level-up it is given, and answers with a
 * delayed action that shows the window. Fill then words the message by whether a task asks for
 * that slot now.
 */
#include "DwNewSlotWindow.h"

#include <algorithm>

#include "app/player/User.h"
#include "app/rewards/ILevelUpProcessing.h"
#include "app/services/ServiceInitializer.h"
#include "app/slot/Actions.h"
#include "sibling/canal/DwSlots.h"
#include "sibling/canal/tasks/DwTasks.h"
#include "ui/texts/TextWith.h"

namespace sibling::canal {

REGISTER_WINDOW(DwNewSlotWindow, DwNewSlotWindow::ShowWindow("Pirates"))
REGISTER_WINDOW(DwComingSoonWindow, DwComingSoonWindow::ShowWindow(nullptr))

void DwNewSlotWindow::Fill(const std::string& slotCode) {
  // Without an entry in the slot list, the code itself serves as the title.
  const app::SlotInfo* const slot = app::SlotGameSlotsInfo::Current().GetInfo(slotCode);
  const std::string name = slot ? slot->SlotName() : slotCode;
  hero->ShowNamed("heroes/" + slotCode + "/hero");
  slotTitle->SetText(name);
  const DwSlot* const closed = DwSlots::Current().Find(slotCode);
  // A code that DwSlots doesn't know counts as not wanted and gets the "later" text.
  const bool isWanted = closed && closed->id == DwTasks::Current().WantedSlot();
  message->SetText(ui::TextWith(isWanted ? "park_new_slot" : "park_new_slot_later", {{"slot", name}}));
}

namespace {

// Its window comes when the new level itself has been seen.
class DwNewSlotAvailableInSlotService : public engine::Object, public app::ILevelUpProcessor {
 public:
  // Returns null if the new level opens nothing. If several slots could open, only the first in
  // the order of All() is announced.
  std::shared_ptr<app::IAction> TryProcessLevelUp(const app::LevelUpToProcess& levelUp) override {
    const auto& slots = DwSlots::Current().All();
    const auto reached = std::ranges::find_if(
        slots, [level = levelUp.levelUpData->level](const DwSlot& slot) { return slot.CanOpen(level); });
    if (reached == slots.end()) return nullptr;
    // The action runs later, so it holds its own copy of the name instead of a reference into the
    // list. The cast gives null if the slot machine is no Component.
    return std::make_shared<app::DelayedAction>([name = reached->name] { DwNewSlotWindow::ShowWindow(name); },
                                                2,
                                                dynamic_cast<engine::Component*>(levelUp.slotMachine.Get()));
  }
};

}  // namespace

static constexpr app::Service<DwNewSlotAvailableInSlotService> newSlotWindowInSlot{"dwNewSlotWindowInSlot"};
static const app::ServiceInitializer newSlotWindowInSlotInitializer(
    newSlotWindowInSlot, app::Needs(app::ServiceProvider::levelUpProcessing),
    [](engine::Ref<app::ILevelUpProcessing> levelUps) {
      const auto service = std::make_shared<DwNewSlotAvailableInSlotService>();
      levelUps->RegisterLevelUpProcessor(service);
      return service;
    });

}  // namespace sibling::canal
