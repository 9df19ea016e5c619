#pragma once

#include "app/features/FeatureManagersContainer.h"
#include "engine/Event.h"

namespace app {

// Brings the game up to date after the store has given back what the player had bought before.
class PurchaseRestorationService : public engine::Object {
 public:
  PurchaseRestorationService(engine::Ref<FeatureManagersContainer> featureManagersContainer,
                             engine::Ref<UserServices> userServices);

  void OnPurchaseRestore();
  engine::Event<> OnPurchaseRestoreEvent;  // for features that keep a state of their own

 private:
  engine::Ref<FeatureManagersContainer> _featureManagersContainer;
  engine::Ref<UserServices> _userServices;
};

namespace ServiceProvider {
inline constexpr Service<PurchaseRestorationService> purchaseRestoration{"purchaseRestoration"};
}

}  // namespace app
