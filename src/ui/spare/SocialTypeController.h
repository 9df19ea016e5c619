#pragma once

#include <vector>

#include "app/accounts/SocialNetworkArgs.h"
#include "engine/SceneObject.h"

namespace ui {

// Shows objects only to players whose social network is this one.
class SocialTypeController : public engine::Component {
 public:
  app::SocialNetworkNames socialType = app::SocialNetworkNames::FB;
  std::vector<engine::Ref<engine::SceneObject>> objects;

  void OnStart() override { Run(ShowObjects()); }
  DESCRIBE(SocialTypeController, (Component), socialType, objects)

 private:
  engine::Task<> ShowObjects();
};

}  // namespace ui
