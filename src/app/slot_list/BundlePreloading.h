#pragma once

#include <memory>
#include <string>

#include "framework/bundles/AssetBundlePreloader.h"

// Brings what the player will need soon into the cache, in the background.
namespace app::BundlePreloading {

// Of a bundle and all that it needs. The asset bundle manager has to be ready.
std::shared_ptr<framework::IAssetBundlePreloader> MakePreloader(const std::string& bundleName);

// Goes on whatever scenes come and go. Nothing happens without a name.
void Preload(const std::string& bundleName);

}  // namespace app::BundlePreloading
