#pragma once

#include "engine/Component.h"

namespace lobby {

// Tells players at the start of a newer version of the game. Some versions they have to get before they can
// play.
class UpdateGameCheck : public engine::Component {
 public:
  bool InProgress() const { return _inProgress; }

  void OnStart() override { Run(Check()); }
  DESCRIBE(UpdateGameCheck, (Component))

 private:
  engine::Task<> Check();

  bool _inProgress = true;
};

}  // namespace lobby
