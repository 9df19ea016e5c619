#pragma once

#include <vector>

#include "engine/SceneObject.h"

namespace app {

using SceneObjects = std::vector<engine::Ref<engine::SceneObject>>;

// Shows only what belongs to this game.
class ProjectGraphicsSwitcher : public engine::Component {
 public:
  void OnCreate() override;

  SceneObjects velmoraObjects;
  SceneObjects cobbletonObjects;
  SceneObjects duskwaterObjects;
  DESCRIBE(ProjectGraphicsSwitcher, (Component), velmoraObjects, cobbletonObjects, duskwaterObjects)
};

// The game runs on phones only.
class PlatformGraphicsSwitcher : public engine::Component {
 public:
  void OnStart() override;

  SceneObjects mobileObjects;
  SceneObjects webglObjects;
  DESCRIBE(PlatformGraphicsSwitcher, (Component), mobileObjects, webglObjects)
};

// Hides what only players in a browser see; with `invert`, shows what they don't.
class EnableObjectByWebglSocial : public engine::Component {
 public:
  void OnStart() override;

  bool invert = false;
  engine::Ref<engine::SceneObject> objectToControl;
  DESCRIBE(EnableObjectByWebglSocial, (Component), invert, objectToControl)
};

class EnableObjectIfVKWebgl : public engine::Component {
 public:
  void OnStart() override;

  engine::Ref<engine::SceneObject> objectToControl;
  DESCRIBE(EnableObjectIfVKWebgl, (Component), objectToControl)
};

// Keeps what it links to in the scene file.
class StrongReference : public engine::Component {
 public:
  engine::Ref<engine::SceneObject> reference;
  DESCRIBE(StrongReference, (Component), reference)
};

}  // namespace app
