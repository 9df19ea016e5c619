/*
 * Handles what surrounds a pick in a bonus game. ProcessQuest applies the quest progress of a
 * reply and passes its notifications first to the spin handler and then to the machine's parsers;
 * LoadAnew reports a failed pick and reloads the slot's configuration and the player's data.
 */
#include "ChooserUtils.h"

#include "app/player/UserServices.h"
#include "app/slot/SlotSpinServices.h"
#include "slot_machine/machine/SlotMachineDriver.h"
#include "slot_machine/machine/SlotScreenEvents.h"

namespace slot_machine {

namespace {

struct News : app::INotificationsContainer {
  explicit News(const framework::JsonObject& reply) : notifications(reply.GetArray("notifications")) {}
  framework::JsonArray Notifications() const override { return notifications; }
  framework::JsonArray notifications;
};

}  // namespace

void ChooserUtils::ProcessQuest(engine::Ref<app::ISlotMachine> machine, const framework::JsonObject& reply,
                                std::shared_ptr<app::ISlotMachineSpinParameters> parameters) {
  // Throws std::bad_cast for a machine that is no SlotMachineDriver.
  auto& driver = dynamic_cast<SlotMachineDriver&>(*machine);
  if (const auto quest = machine->CurrentQuest()) {
    // Applied before the update below, so that the screen shows the new progress.
    if (const auto commands = parameters->GetSpinDataProvider())
      commands->ParseAndApplyQuestProgressIfNeeded(reply);
    driver.GetUI().UpdateCurrentQuest(quest);
  }
  const News news(reply);
  if (auto* handler = app::ServiceProvider::slotSpinHandler.Find()) handler->ProcessSpin(news, *machine);
  driver.ParseNotifications(news);
}

void ChooserUtils::LoadAnew(app::ISlotMachine& machine, const std::string& error) {
  engine::World::Current().Raise(SlotScreenEvents::Current().SpinFailed, machine, error);
  machine.UpdateConfiguration();
  app::ServiceProvider::userServices->RefreshUserData();
}

}  // namespace slot_machine
