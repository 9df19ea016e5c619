#include "debug/OfflineServer.h"
#include "engine/World.h"

namespace debug {

using framework::JsonArray;
using framework::JsonObject;

namespace {

// It is closed at first, and open from the second look on.
struct VipRoom {
  bool isOpen = false;
};
const engine::PerWorld<VipRoom> room;

JsonObject Configure(const JsonObject&) {
  return {{"config", JsonObject{{"jackPot", JsonArray{JsonObject{{"amount", 1'000'000}}}},
                                {"activeRoom", std::exchange(room->isOpen, true)},
                                {"moneyActive", 500'000},
                                {"showWindow", false}}}};
}

const OfflineFeature feature("vip_room", {{"vipRoom.configuration", Configure}});

}  // namespace

}  // namespace debug
