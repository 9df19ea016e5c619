#include "app/player/UserServices.h"
#include "commerce/vip/VipStatusPresenter.h"
#include "commerce/vip_room/VipRoomPresenter.h"
#include "engine/Answer.h"
#include "open_to_all/OpenToAllXPresenter.h"
#include "slot_machine/display/BackButtonHandler.h"
#include "slot_machine/machine/SlotScreenEvents.h"
#include "ui/FeaturePlace.h"

namespace sibling::quest_map {

// Brings players back to the map from a slot that they haven't got: they have logged in to another account on
// the way there, or come back to the VIP slot long after their status has ended.
class ClosedSlot : public engine::Component {
 public:
  void OnStart() override {
    _unopened =
        slot_machine::SlotScreenEvents::Current().Unopened.Connect([this](const app::ISlotMachine& slot) {
          LeaveIfClosed(slot);
          if (slot.Name() == commerce::VipRoomPresenter::SLOT_ID) Run(LeaveIfStatusIsOver());
        });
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
  // A server that tells of the status, but not of the slot, has no trouble.
  static engine::Task<> LeaveIfStatusIsOver() {
    const engine::Answer<commerce::VipStatusPresenter::State> status;
    commerce::VipStatusPresenter::Current().RequestConfig(status.Success(), status.Failure());
    if (co_await status && !commerce::VipRoomPresenter::Current().IsAvailable())
      slot_machine::BackButtonHandler::TryGoToLobby();
  }

  engine::Connection _unopened;
};

REGISTER(ClosedSlot)
static const ui::PartOfPlace inSlot("Slot", "quests/closed-slot");

}  // namespace sibling::quest_map
