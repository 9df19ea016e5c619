#pragma once

#include <deque>

#include "app/slot/IAction.h"

namespace slot_machine {

// Plays actions strictly one after another and starts one a pump at most.
class ActionProcesor {
 public:
  void Enqueue(std::shared_ptr<app::IAction> action);
  // Goes on by one step. True while something plays or waits.
  bool Update();
  bool IsBusy() const;
  int Count() const { return int(_queue.size()); }  // of actions that wait
  // Changes whenever an action is started and when the last one is dropped.
  int Version() const { return _ver; }
  // The action that is playing goes on.
  void Clear() { _queue.clear(); }

 private:
  std::shared_ptr<app::IAction> _current;
  int _ver = 0;
  std::deque<std::shared_ptr<app::IAction>> _queue;
};

}  // namespace slot_machine
