#pragma once

#include "FeatureManagersContainer.h"
#include "engine/Component.h"

namespace app {

// Lets a scene begin with fresh states of the timed features, if much may have happened since the last one.
class FeatureManagersStateRequestor : public engine::Component {
 public:
  void OnStart() override { Run(RequestWhenReady()); }
  void OnDestroy() override;
  DESCRIBE(FeatureManagersStateRequestor, (Component))

 private:
  engine::Task<> RequestWhenReady();

  engine::Ref<FeatureManagersContainer> _fm;
};

}  // namespace app
