#pragma once

#include <map>
#include <string>

#include "engine/Component.h"
#include "engine/Event.h"
#include "engine/picture/Sprite.h"

namespace lobby {

// A slot's own make of the display: which pictures take the place of the common ones. It stands beside the
// aggregator that brings the display.
class DisplayLook : public engine::Component {
 public:
  std::map<std::string, engine::Ref<engine::Sprite>>
      pictures;  // by the common ones, as in "slot/display/panel"

  void OnCreate() override;
  DESCRIBE(DisplayLook, (Component), pictures)

 private:
  void Apply(engine::SceneObject& display) const;

  engine::Connection _created;
};

}  // namespace lobby
