#pragma once

#include "engine/Event.h"
#include "engine/Ref.h"

namespace framework {

// A piece of loading work. A loader is started once; dropping it ends the work.
class ILoader : public engine::Object {
 public:
  virtual void StartLoad() = 0;
  virtual bool IsDone() const = 0;
  virtual float Progress() const = 0;  // 0 to 1

  engine::Event<ILoader&> OnLoaded;  // raised once
};

}  // namespace framework
