/*
 * Decides whether a slot's tile shows the crown and whether it is closed. A change of the room's
 * availability makes the tile update itself, so an open lobby follows the player's coins.
 */
#include "VipLobbyItem.h"

#include "IVipRoom.h"
#include "app/features/FeatureManagersContainer.h"
#include "framework/texts/Locale.h"
#include "framework/texts/LocaleExtension.h"
#include "framework/texts/StringUtils.h"

namespace lobby {

REGISTER(VipLobbyItem)

using framework::Locale;

void VipLobbyItem::OnStart() {
  LobbyItemElement::OnStart();
  if (auto* const room = app::FindPresenter<IVipRoom>())
    _availability = room->OnAvailabilityChanged.Connect([this] { item->UpdateItem(); });
}

void VipLobbyItem::Setup(const app::SlotAvailabilityInfo& info, bool isComingSoon, bool noInteractionState) {
  crown->SetActive(info.vipSlot);
  const auto* const room = app::FindPresenter<IVipRoom>();
  // Tiles that are coming soon or can't be used anyway keep their own looks.
  const bool isClosed = info.vipSlot && room && !room->IsAvailable() && !isComingSoon && !noInteractionState;
  slotClosed->SetActive(isClosed);
  // Beyond this line the room can't be null, since a closed tile implies one.
  if (!isClosed) return;
  item->SetUsable(false);
  closedMessage->Owner().Parent()->SetActive(room->MoneyToUnlock() > 0);  // else nobody knows yet
  const std::string coins = framework::StringUtils::ToShortNumberString(double(room->MoneyToUnlock()));
  closedMessage->SetText(
      framework::LocaleExtension::GetText(Locale::CurrentLocale(), "vip_slot_locked_hint", {{"0", coins}}));
}

}  // namespace lobby
