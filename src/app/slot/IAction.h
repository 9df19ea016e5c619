#pragma once

#include <memory>

#include "engine/Ref.h"

namespace app {

// One visible step of a spin. An action is started once and then asked, as a rule once a frame, whether it is
// still going on.
class IAction {
 public:
  virtual ~IAction() = default;
  virtual void Play() = 0;
  // May do the action's work: a sequence moves on when it is asked.
  virtual bool InProgress() = 0;
};

class IStoppableAction : public virtual IAction {
 public:
  virtual void Stop() = 0;
};

// A request to spin. Such requests wait in a queue of their own until all that was queued before has played.
class ISpinAction : public virtual IAction {
 public:
  virtual bool IsPended() const = 0;  // queued and not started yet
};

// Where plug-ins put the actions they build.
class IExtraSpinActionsContext {
 public:
  virtual ~IExtraSpinActionsContext() = default;
  virtual void AppendAction(std::shared_ptr<IAction> action) = 0;
};

// Makes an action that lives in the scene a member of a sequence or group; the member counts as done once its
// object is gone.
std::shared_ptr<IAction> Linked(engine::Ref<IAction> action);

// For whoever plays others' actions: asks an action whether it is still going on. An action that fails at the
// answer is reported and dropped, so that nothing waits for it for ever.
bool StillPlays(std::shared_ptr<IAction>& action);

}  // namespace app
