#pragma once

#include <string>
#include <vector>

#include "engine/Describe.h"
#include "engine/Ref.h"

namespace commerce {

// Settings: which bundles in "promos/" show offers.
class PromosUIBundlesConfig : public engine::Object {
 public:
  const std::string& GetBundleForPromo(int id) const;  // empty where none is set

  struct ConfigInfo {
    int id = 0;
    std::string bundle;
    DESCRIBE(ConfigInfo, (), id, bundle)
  };
  // For offers without a view of their own.
  std::string defaultOneSlotView = "promooneslotview";
  std::string defaultThreeSlotView = "promothreeslotview";
  std::vector<ConfigInfo> config;
  DESCRIBE(PromosUIBundlesConfig, (), defaultOneSlotView, defaultThreeSlotView, config)
};

}  // namespace commerce
