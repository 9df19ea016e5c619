#pragma once

#include <cstdint>
#include <string_view>

#include "engine/Component.h"

namespace framework {

// Shows how far an operation is. Whoever runs the operation asks it each frame whether the player wants it
// to stop.
class IProgressBar {
 public:
  virtual ~IProgressBar() = default;
  virtual bool IsOperationCancelled() const = 0;
  // The part that is done, 0 to 1, and the same in bytes: so many of the whole amount.
  virtual void SetProgress(float progress, int64_t count, int64_t amount, std::string_view operationName) = 0;
};

// Base of the progress bars that stand in a scene.
class AbstractProgressBar : public engine::Component, public IProgressBar {
 public:
  bool IsOperationCancelled() const override { return false; }
  DESCRIBE(AbstractProgressBar, (Component))
};

}  // namespace framework
