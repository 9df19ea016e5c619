/*
 * Fetches the list of slot machines and keeps the last one that arrived. A reply is parsed into
 * AvailableSlotsData, stored, then handed to the caller, so a failed request leaves the earlier
 * list in place. The connection's cache holds replies too, apart from the stored list.
 */
#include "GetAvailableSlotsExCommand.h"

#include <algorithm>

#include "app/connection/CommandReply.h"
#include "app/services/ISlotGameInterface.h"
#include "framework/values/Errors.h"

namespace app {

using framework::JsonArray;
using framework::JsonObject;

static const SharedCommands<IGetAvailableSlotsEx> availableSlotsEx(MakeCommands<GetAvailableSlotsExCommand>);

static SlotAvailabilityInfo ReadSlot(const JsonObject& json, bool isVip) {
  auto slot = json.ToObject<SlotAvailabilityInfo>();
  slot.vipSlot = isVip;
  return slot;
}

AvailableSlotsData::AvailableSlotsData(const JsonObject& data) {
  const JsonArray ordinary = data.GetArray("slots");
  // A reply must have "slots", even if empty, while a missing "vipSlots" counts as an empty list.
  if (!ordinary) throw framework::KeyNotFoundError("Field not found");
  for (const JsonObject& slot : ordinary.AsObjects()) slots.push_back(ReadSlot(slot, false));
  for (const JsonObject& slot : data.GetArray("vipSlots", {}).AsObjects())
    slots.push_back(ReadSlot(slot, true));
  // Stable, so at equal positions an ordinary slot stays before a VIP one.
  std::ranges::stable_sort(slots, {}, &SlotAvailabilityInfo::position);
  if (data.ContainsNonNullValue("nextSlot")) nextAvailableSlot = data.GetString("nextSlot");
}

GetAvailableSlotsExCommand::GetAvailableSlotsExCommand(IServerConnection& serverConnection)
    : _serverConnection(serverConnection) {
  serverConnection.Cache().GetOrCreateEntryForCommand(_command).clearOnCommands.insert(SlotCommand("spin"));
}

void GetAvailableSlotsExCommand::GetAvailableSlots(std::function<void(Data)> onSuccess,
                                                   std::function<void(const std::string& error)> onError) {
  const std::function<void(Data)> keep = engine::IfAlive(this, [=, this](const Data& data) {
    // Stored before the callback runs, because callers read CachedAvailableSlotsData from inside
    // it.
    _cachedAvailableSlotsData = data;
    engine::Fire(onSuccess, data);
  });
  CommandReply::Ask(_serverConnection, _command, {}, CommandReply::Read<AvailableSlotsData>, keep, onError);
}

// Both copies go: with the connection's entry left, the next request could be answered from it.
void GetAvailableSlotsExCommand::ClearData() {
  _cachedAvailableSlotsData.reset();
  _serverConnection.Cache().Forget(_command);
}

}  // namespace app
