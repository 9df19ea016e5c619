#pragma once

#include "engine/picture/TextMesh.h"

namespace lobby {

// Stands in the scene that the player sees while the lobby loads.
class LoadingScene : public engine::Component {
 public:
  void OnCreate() override;
  void OnStart() override;
  void OnDestroy() override;
  DESCRIBE(LoadingScene, (Component))
};

// Tells players something useful while they wait, now and then something else.
class LoadingHint : public engine::Component {
 public:
  engine::Ref<engine::TextMesh> text;
  // Patterns of the texts' keys. The second one is for the first hint of the first start.
  std::string localeKeyMask, localeKeyFirstStartMask;
  float hintChangeTime = 5;  // seconds
  bool forceCaps = true;

  void OnStart() override { Run(ShowHints()); }
  void OnDestroy() override;
  DESCRIBE(LoadingHint, (Component), text, localeKeyMask, localeKeyFirstStartMask, hintChangeTime, forceCaps)

 private:
  engine::Task<> ShowHints();

  int64_t _loadCounter = 0;
};

}  // namespace lobby
