/*
 * Runs the event that opens one slot, and answers for the lobby and the hint whether a slot is
 * open by it. The answers come from the current state and its countdown; a new state renews the
 * reminder and then tells listeners that the opened slot may have changed.
 */
#include "OpenToAllEvent.h"

#include "OpenToAllWindow.h"
#include "app/player/UserServices.h"
#include "app/services/Projects.h"
#include "notifications/reminders/EventReminders.h"
#include "slot_machine/machine/PlayedSlot.h"

namespace events::open_to_all {

using namespace engine;

static const app::OnlyIn projects{app::ProjectType::VelmoraSlots, app::ProjectType::DuskwaterSlots};

static const AddEvent<OpenToAllEvent> openToAll(app::PresenterInitializer::behindAll,
                                                {.configuration = "eventOpenSlot.configuration",
                                                 .saysWhoAsks = false,
                                                 .bundle = "open_to_all",
                                                 .window = "OpenToAllWindow",
                                                 .upperBanner = "OpenToAllBanner",
                                                 .hint = "HintContentViewOpenToAll",
                                                 .openWindow = OpenToAllWindow::Open,
                                                 .news = "eventOpenSlotConf"});

bool OpenToAllEvent::IsOpened(const std::string& slotId) const {
  // The state is checked before Now() is used. The countdown closes the slot on time, even if no
  // newer state has come.
  return GetState() && Now().slotId == slotId && Now().endIn.Left() > 0;
}

bool OpenToAllEvent::HasHint() const {
  const auto slot = slot_machine::FindPlayedSlot();
  return slot && IsOpened(slot->Name());
}

// Who has played there is told before it closes.
void OpenToAllEvent::OnStateReceived(const State& state) {
  using namespace notifications::EventReminders;
  // Two hours left pass 7200 seconds, but 0 goes in without a state or if the player hasn't spun
  // there.
  InstallExpireReminder("event_open2all_endingsoon_reminder",
                        state && state->wasSpin ? state->endIn.WholeLeft() : 0, std::chrono::minutes(30),
                        Timing::InTime);
  EventOf::OnStateReceived(state);
  // Raised last, so that listeners who call IsOpened() do so after the base class has dealt with
  // the state.
  World::Current().Raise(OnOpenedSlotChanged);
}

}  // namespace events::open_to_all
