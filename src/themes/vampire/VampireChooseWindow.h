#pragma once

#include "engine/SceneObject.h"
#include "engine/picture/TextMesh.h"
#include "engine/sound/AudioClip.h"

namespace themes::vampire {

// Asks whom the player trusts, the bat or the wolf, and shows what that has brought.
class VampireChooseWindow : public engine::Component {
 public:
  // Below zero is what could have been won. Ends when the player has seen it.
  engine::Task<> Show(int64_t reward);
  void Choose(bool vampire);

  struct Side {
    std::vector<engine::Ref<engine::TextMesh>> rewardLabels;
    engine::Ref<engine::SceneObject> winView, loseView;
    DESCRIBE(Side, (), rewardLabels, winView, loseView)
  };
  Side vampireSide, werewolfSide;
  engine::Ref<engine::SceneObject> chooseView;
  engine::Ref<engine::AudioClip> winSound, loseSound;
  DESCRIBE(VampireChooseWindow, (Component), vampireSide, werewolfSide, chooseView, winSound, loseSound,
           Choose)

 private:
  std::optional<bool> _choice;
};

}  // namespace themes::vampire
