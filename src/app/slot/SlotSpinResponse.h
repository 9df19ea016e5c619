#pragma once

#include <memory>
#include <vector>

#include "SlotConfiguration.h"
#include "app/player/SlotUserProfile.h"

namespace app {

// The server's answer to a spin. The first result is the spin that was asked for; the further results are the
// respins that follow from it.
struct SlotSpinResponse : SlotResult {
  SlotSpinResponse() = default;
  explicit SlotSpinResponse(const framework::JsonObject& data);

  std::string ToString() const { return data.ToString(); }

  framework::JsonObject data = nullptr;  // the whole reply
  std::vector<std::shared_ptr<const SlotSpinResult>> spins;
  std::shared_ptr<SlotUserProfile> user;
  framework::JsonArray notifications = nullptr;
  std::shared_ptr<const SlotSpinChoice> choices;
};
using ISlotSpinResponse = const SlotSpinResponse;

}  // namespace app
