/*
 * Keeps the button's visibility in step with the user's slots: it shows when at least one of them
 * is a VIP slot.
 */
#include "VipRoomButton.h"

#include <algorithm>

#include "app/services/Projects.h"
#include "ui/FeaturePlace.h"

namespace lobby {

REGISTER(VipRoomButton)
static const app::OnlyIn projects{app::ProjectType::VelmoraSlots, app::ProjectType::CobbletonSlots};

static const ui::PartOfPlace inLobby("LobbyFeatures", "lobby/vip-room");

void VipRoomButton::OnStart() {
  app::UserServices& user = *app::ServiceProvider::userServices;
  _slots = user.OnUserSlots.Connect([this](const app::UserSlots& slots) { Update(slots); });
  // Hidden until a list is known. One that came before this start is read directly, as its event
  // has passed.
  Owner().SetActive(false);
  if (const auto* slots = user.Slots()) Update(*slots);
}

void VipRoomButton::Update(const app::UserSlots& slots) {
  Owner().SetActive(std::ranges::count(slots.GetAvailableSlots(), true, &app::SlotAvailabilityInfo::vipSlot) >
                    0);
}

}  // namespace lobby
