/*
 * Declares the key under which other code asks for the asset bundle manager.
 */
#pragma once

#include "app/services/ServiceProvider.h"
#include "framework/bundles/IAssetBundleManager.h"

namespace app::ServiceProvider {

inline constexpr Service<framework::IAssetBundleManager> assetBundleManager{"assetBundleManager"};

}  // namespace app::ServiceProvider
