#pragma once

#include "engine/Geometry.h"

namespace engine {

// A picture that can be shown in part, from the left or round. A progress bar fills it.
class Fillable {
 public:
  virtual ~Fillable() = default;
  virtual void SetFill(float part) = 0;  // from 0 to 1
  virtual Rect Bounds() const = 0;       // of the filled part, in the world; true at once
};

}  // namespace engine
