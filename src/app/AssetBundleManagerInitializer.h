/*
 * Ties the name "assetBundleManager" to the interface under which that service is looked up.
 */
#pragma once

#include "ServiceProvider.h"
#include "framework/IAssetBundleManager.h"

namespace app::ServiceProvider {

inline constexpr Service<framework::IAssetBundleManager> assetBundleManager{"assetBundleManager"};

}  // namespace app::ServiceProvider
