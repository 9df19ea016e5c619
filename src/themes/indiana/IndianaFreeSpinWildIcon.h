#pragma once

#include "engine/Event.h"
#include "engine/SceneObject.h"
#include "engine/picture/TextMesh.h"

namespace themes::indiana {

// Shows the mask that the player has chosen for his free spins: on wild icons, and beside the reels.
class IndianaFreeSpinWildIcon : public engine::Component {
 public:
  // Of the running game. Outside of free spins there is no colour.
  static void Setup(const std::string& color, int multiplier);
  static int Multiplier();

  struct State {
    std::string color;
    engine::Ref<engine::SceneObject> icon;
    DESCRIBE(State, (), color, icon)
  };
  std::vector<State> states;
  engine::Ref<engine::TextMesh> multiplier;  // "x3"; none is possible

  void OnEnable() override;
  void OnDisable() override { _change = {}; }
  DESCRIBE(IndianaFreeSpinWildIcon, (Component), states, multiplier)

 private:
  void UpdateState() const;
  engine::Connection _change;
};

}  // namespace themes::indiana
