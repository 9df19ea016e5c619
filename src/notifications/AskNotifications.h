#pragma once

#include "engine/Component.h"

namespace notifications {

// Asks the player whether the game may remind them, at a good moment: they have just had a reward. Who
// doesn't want it now is asked again after some days.
class AskNotifications : public engine::Component {
 public:
  static void TryToAsk();

  void TryAskNow();
  DESCRIBE(AskNotifications, (Component), TryAskNow)
};

}  // namespace notifications
