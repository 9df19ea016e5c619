#include "../slots/SlotPass.h"

namespace backend {

static const OnlyIn projects{Project::Cobbleton};

// Whoever has the VIP status plays the VIP slot with it, however many coins they have.
static const SlotPass pass([](Call& call, const Slot& slot) {
  return slot.vip && std::as_const(call.player.record)["vip"]["until"].Integer() > call.now;
});

}  // namespace backend
