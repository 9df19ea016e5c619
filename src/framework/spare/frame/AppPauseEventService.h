#pragma once

#include "Singleton.h"
#include "engine/Event.h"

namespace framework {

// For those who prepare what must happen while the app is away. Quitting counts as a pause and is told
// twice.
class AppPauseEventService : public Singleton<AppPauseEventService> {
 public:
  AppPauseEventService();

  engine::Event<bool> Paused;

 private:
  engine::Connections _connections;
};

}  // namespace framework
