#pragma once

#include "framework/bundles/BundleCategoriesManager.h"

namespace app {

// The categories into which the notes in the manifest sort the game's bundles.
class SlotGameBundleMeta : public framework::IBundleMetaCategories {
 public:
  static constexpr auto PROMO_BUNDLES = "PromoBundles";  // loaded while the game starts

  std::vector<std::string> Categories() const override { return {PROMO_BUNDLES}; }
  std::string GetCategoryFromMeta(const std::string& json) const override;
  static std::string ToJSON(const std::string& type);
};

}  // namespace app
