#pragma once

#include "../Commands.h"

namespace backend {

// Lets a feature add to the gift that waits for the player, just before the lobby shows it: no window of a slot
// can be open then that hands over the same. Stands in the feature's own file:
//
//   static const GiftSource source(GiveLeftRewards);
class GiftSource {
 public:
  using Add = void (*)(Call& call);

  explicit GiftSource(Add add);
};

}  // namespace backend
