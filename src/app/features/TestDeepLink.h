#pragma once

#include <string>

#include "engine/Component.h"

namespace app {

// Lets testers see what a link brings: the scene acts as if one had opened the game.
class TestDeepLink : public engine::Component {
 public:
  void OnStart() override { Run(Follow()); }

  std::string promo = "gift";
  DESCRIBE(TestDeepLink, (Component), promo)

 private:
  engine::Task<> Follow();
};

}  // namespace app
