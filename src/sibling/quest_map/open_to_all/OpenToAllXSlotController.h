#pragma once

#include "OpenToAllXPresenter.h"
#include "engine/Component.h"

namespace sibling::quest_map {

// Tells whoever plays a quest that a slot has just opened to all, once their slot is at rest.
class OpenToAllXSlotController : public engine::Component {
 public:
  void OnStart() override;
  DESCRIBE(OpenToAllXSlotController, (Component))

 private:
  void OnStateChange();
  engine::Task<> Announce();

  bool _hadConfig = false;
  engine::TaskHandle _announcement;
  engine::Connection _change;
};

}  // namespace sibling::quest_map
