#pragma once

#include <string_view>

#include "framework/json/Json.h"

namespace app {

// A record with data that only the theme or feature it is meant for understands.
struct IExtraContainer {
  virtual ~IExtraContainer() = default;
  framework::JsonObject extra = nullptr;
};

// Something that came with news for the player: objects whose "type" tells who understands them.
class INotificationsContainer {
 public:
  virtual ~INotificationsContainer() = default;
  virtual framework::JsonArray Notifications() const = 0;
};

namespace ExtraContainerExtension {

inline bool ContainsField(const IExtraContainer* container, std::string_view field) {
  return container && container->extra && container->extra.Contains(field);
}

}  // namespace ExtraContainerExtension

}  // namespace app
