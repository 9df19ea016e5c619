#pragma once

#include "engine/Component.h"
#include "framework/texts/LocaleProviderResource.h"

namespace lobby {

// Stands in a lobby whose bundle brings texts of its own, newer than those of the app.
class LobbyLocaleFromBundleInitializer : public engine::Component {
 public:
  engine::Ref<framework::LocaleProviderResource> locale;
  void OnCreate() override;
  DESCRIBE(LobbyLocaleFromBundleInitializer, (Component), locale)
};

}  // namespace lobby
