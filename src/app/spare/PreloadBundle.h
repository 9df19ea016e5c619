#pragma once

#include "engine/Component.h"

namespace app {

// Downloads the bundle that the player of this game needs first, while the game still starts.
class PreloadBundle : public engine::Component {
 public:
  std::string velmoraPrefab;
  std::string cobbletonPrefab;
  std::string duskwaterPrefab;
  void OnCreate() override { Run(PreloadFirst()); }
  DESCRIBE(PreloadBundle, (Component), velmoraPrefab, cobbletonPrefab, duskwaterPrefab)

 private:
  engine::Task<> PreloadFirst();
};

// Downloads the first slot machine that a new player will unlock.
class PreloadSecondSlot : public engine::Component {
 public:
  void OnStart() override { Run(PreloadWhenKnown()); }
  DESCRIBE(PreloadSecondSlot, (Component))

 private:
  engine::Task<> PreloadWhenKnown();
};

}  // namespace app
