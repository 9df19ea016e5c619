#pragma once

#include "framework/values/Errors.h"

namespace app {

// Counts who wants a machine to stand still.
class ILock {
 public:
  void Lock() { ++_locks; }
  void Unlock() {
    if (_locks == 0) throw framework::InvalidOperationError("Lock/Unlock not paired.");
    --_locks;
  }
  bool IsLocked() const { return _locks != 0; }

 private:
  int _locks = 0;
};

}  // namespace app
