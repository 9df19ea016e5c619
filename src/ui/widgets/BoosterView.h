#pragma once

#include <string>
#include <vector>

#include "ui/texts/MultiLabelText.h"

namespace ui {

// A gift that multiplies the player's experience for a while.
struct IBooster {
  int duration = 0;  // seconds
  int xp = 0;        // by how much it multiplies
  DESCRIBE(IBooster, (), duration, xp)
};

// Shows such a gift among others, unless it has no length. The rewards of treasure hunts, sales and small
// games will use it.
class BoosterView : public engine::Component {
 public:
  void ShowData(const IBooster& booster);

  // What is there for one strength only.
  struct BoosterViewNodesData {
    int multiplier = 0;
    std::vector<engine::Ref<engine::SceneObject>> objects;
    DESCRIBE(BoosterViewNodesData, (), multiplier, objects)
  };
  engine::Ref<MultiLabelText> duration;  // there may be none
  std::string prefixKey;                 // of a text before the time; may be empty
  bool useDurationWithWords = false;     // "2h 30m" in place of "2:30:00"
  bool addSpaceBeforeLetters = false;    // "2 h 30 m"
  std::vector<BoosterViewNodesData> viewNodes;
  DESCRIBE(BoosterView, (Component), duration, prefixKey, useDurationWithWords, addSpaceBeforeLetters,
           viewNodes)
};

}  // namespace ui
