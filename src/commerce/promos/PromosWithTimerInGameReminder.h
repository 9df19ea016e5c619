#pragma once

#include "engine/Component.h"

namespace commerce {

// Reminds a player who sits in a slot that an offer for new players ends within five minutes; once a visit,
// and only while nothing else goes on.
class PromosWithTimerInGameReminder : public engine::Component {
 public:
  void OnStart() override { Run(Remind()); }
  DESCRIBE(PromosWithTimerInGameReminder, (Component))

 private:
  engine::Task<> Remind();
  bool CanShowWindowInSlot() const;
};

}  // namespace commerce
