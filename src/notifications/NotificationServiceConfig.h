#pragma once

#include <string>

#include "engine/Describe.h"
#include "engine/Ref.h"

namespace notifications {

// Settings: an address of the notification service, for each game and for builds of testers and players.
// One that begins with a slash is on the game's server.
class NotificationServiceConfig : public engine::Object {
 public:
  static std::string UrlOf(const std::string& settings);  // empty when there is none

  const std::string& Url() const;

  std::string devUrlDuskwaterSlots, devUrlVelmoraSlots, devUrlCobbletonSlots;
  std::string releaseUrlDuskwaterSlots, releaseUrlVelmoraSlots, releaseUrlCobbletonSlots;
  DESCRIBE(NotificationServiceConfig, (), devUrlDuskwaterSlots, devUrlVelmoraSlots, devUrlCobbletonSlots,
           releaseUrlDuskwaterSlots, releaseUrlVelmoraSlots, releaseUrlCobbletonSlots)
};

}  // namespace notifications
