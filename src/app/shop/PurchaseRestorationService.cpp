/*
 * Spreads the news that purchases were restored. Listeners of the event come first, then the
 * user's data is requested, the features are told and two kinds of rewards are refreshed on
 * screen. The service is built from the feature container and the user services, which it needs
 * from the start.
 */
#include "PurchaseRestorationService.h"

#include "app/player/UserServices.h"
#include "app/rewards/IRewardsUI.h"
#include "app/services/ServiceInitializer.h"
#include "engine/World.h"

namespace app {

using engine::Ref;

PurchaseRestorationService::PurchaseRestorationService(Ref<FeatureManagersContainer> featureManagersContainer,
                                                       Ref<UserServices> userServices)
    : _featureManagersContainer(std::move(featureManagersContainer)), _userServices(std::move(userServices)) {
  // OnPurchaseRestore uses both links unchecked, so neither may be missing here.
  if (!_featureManagersContainer) throw framework::ArgumentNullError("featureManagersContainer");
  if (!_userServices) throw framework::ArgumentNullError("userServices");
}

void PurchaseRestorationService::OnPurchaseRestore() {
  // A listener runs before the user's data is requested, so it can't count on new data yet.
  engine::World::Current().Raise(OnPurchaseRestoreEvent);
  _userServices->RequestUserData();
  _featureManagersContainer->OnPurchaseRestored();
  IRewardsUI::Current().Refresh(ResourceType::CollectionPacks);
  IRewardsUI::Current().Refresh(ResourceType::X2Exp);
}

static const ServiceInitializer purchaseRestorationInitializer(
    ServiceProvider::purchaseRestoration,
    Needs(ServiceProvider::featureManagersContainer, ServiceProvider::userServices),
    [](const Ref<FeatureManagersContainer>& features, const Ref<UserServices>& userServices) {
      return std::make_shared<PurchaseRestorationService>(features, userServices);
    });

}  // namespace app
