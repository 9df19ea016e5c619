/*
 * Unpacks the reply to a spin into typed records and keeps the whole reply beside them.
 */
#include "SlotSpinResponse.h"

#include "framework/values/Errors.h"

namespace app {

SlotSpinResponse::SlotSpinResponse(const framework::JsonObject& reply) : data(reply) {
  isFreeSpinResult = data.GetBoolean("isFreeSpinResult");
  freeSpinsLeft = data.GetInt("freeSpinsLeft");
  for (const auto& spin : data.GetArray("spins", {}).AsObjects())
    spins.push_back(std::make_shared<const SlotSpinResult>(spin));
  // Callers may count on a first result: a reply without one is refused before the rest is read.
  if (spins.empty()) throw framework::ArgumentError("Empty spins", "spins");
  user = std::make_shared<SlotUserProfile>(data.GetObject("user").ToObject<SlotUserProfile>());
  notifications = data.GetArray("notifications");
  choices = std::make_shared<const SlotSpinChoice>(data.GetObject("choices"));
}

}  // namespace app
