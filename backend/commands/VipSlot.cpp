#include "../slots/SlotPass.h"

namespace backend {

static const OnlyIn projects{Project::Cobbleton};

// Whoever has the VIP status plays the VIP slot with it, however many coins they have. Who is there when the
// status ends may play on for a day.
static const SlotPass pass([](Call& call, const Slot& slot) {
  const Moment until = std::as_const(call.player.record)["vip"]["until"].Integer();
  return slot.vip && until > 0 && until + day > call.now;
});

}  // namespace backend
