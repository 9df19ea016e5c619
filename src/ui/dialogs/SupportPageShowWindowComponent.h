#pragma once

#include "engine/Component.h"

namespace ui {

// Announces the support page on its screen, once a run, when the server wants players to know of it.
class SupportPageShowWindowComponent : public engine::Component {
 public:
  void OnEnable() override;
  DESCRIBE(SupportPageShowWindowComponent, (Component))
};

}  // namespace ui
