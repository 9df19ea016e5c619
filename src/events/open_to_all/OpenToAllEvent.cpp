#include "OpenToAllEvent.h"

#include "OpenToAllWindow.h"
#include "app/player/UserServices.h"
#include "app/services/Projects.h"
#include "notifications/reminders/EventReminders.h"
#include "slot_machine/machine/SlotMachineDriver.h"

namespace events::open_to_all {

using namespace engine;

static const app::OnlyIn projects{app::ProjectType::VelmoraSlots};

static const AddEvent<OpenToAllEvent> openToAll(app::PresenterInitializer::behindAll,
                                                {.configuration = "eventOpenSlot.configuration",
                                                 .bundle = "open_to_all",
                                                 .window = "OpenToAllWindow",
                                                 .upperBanner = "OpenToAllBanner",
                                                 .hint = "HintContentViewOpenToAll",
                                                 .openWindow = OpenToAllWindow::Open,
                                                 .news = "eventOpenSlotConf"});

bool OpenToAllEvent::IsOpened(const std::string& slotId) const {
  return GetState() && Now().slotId == slotId && Now().endIn.Left() > 0;
}

bool OpenToAllEvent::HasHint() const {
  const auto slot = slot_machine::SlotMachineDriver::FindSlotMachineInScene(World::Current().scenes.Active());
  return slot && IsOpened(slot->Name());
}

void OpenToAllEvent::ShowSlot(lobby::LobbyItem& tile,
                              const std::shared_ptr<lobby::LobbyProgressManager>& progress) const {
  const auto* const slots = app::ServiceProvider::userServices->Slots();
  const auto* const known = slots ? slots->GetSlotInfo(Now().slotId) : nullptr;
  app::SlotAvailabilityInfo slot = known ? *known : app::SlotAvailabilityInfo();
  slot.name = Now().slotId;
  slot.isAvailable = true;
  tile.SetupNewInfo({.info = std::move(slot),
                     .progressManager = progress,
                     .hideHints = nullptr,
                     .comingSoonInfo = std::nullopt},
                    true);
}

// Who has played there is told before it closes.
void OpenToAllEvent::OnStateReceived(const State& state) {
  _isAnnounced = state && (_isAnnounced || state->canAutoShowWindow);
  notifications::EventReminders::InstallExpireReminder("event_open2all_endingsoon_reminder",
                                                       state && state->wasSpin ? state->endIn.WholeLeft() : 0,
                                                       std::chrono::minutes(30));
  EventOf::OnStateReceived(state);
  World::Current().Raise(OnOpenedSlotChanged);
}

}  // namespace events::open_to_all
