#include "app/player/UserServices.h"
#include "open_to_all/OpenToAllXPresenter.h"
#include "slot_machine/display/BackButtonHandler.h"
#include "slot_machine/machine/SlotScreenEvents.h"
#include "ui/FeaturePlace.h"

namespace sibling::quest_map {

// Brings players back to the map from a slot that they haven't got: they have logged in to another account on
// the way there.
class ClosedSlot : public engine::Component {
 public:
  void OnStart() override {
    _unopened = slot_machine::SlotScreenEvents::Current().Unopened.Connect(
        [](const app::ISlotMachine& slot) { LeaveIfClosed(slot); });
  }
  DESCRIBE(ClosedSlot, (Component))

 private:
  static void LeaveIfClosed(const app::ISlotMachine& slot) {
    app::UserServices& user = *app::ServiceProvider::userServices;
    const auto* const known = user.Slots() ? user.Slots()->GetSlotInfo(slot.Name()) : nullptr;
    const auto quest = slot.CurrentQuest();
    const bool isOpenToAll = quest && app::PresenterOf<OpenToAllXPresenter>().IsQuestOfEvent(*quest);
    if (known && user.CurrentProfile().level < known->level && !isOpenToAll)
      slot_machine::BackButtonHandler::TryGoToLobby();
  }

  engine::Connection _unopened;
};

REGISTER(ClosedSlot)
static const ui::PartOfPlace inSlot("Slot", "quests/closed-slot");

}  // namespace sibling::quest_map
