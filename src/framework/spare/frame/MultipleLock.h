/*
 * Joins several holders into one lock and fires events when the first key arrives and the last one
 * goes. With keys a and b, locking a fires OnLocked, and OnUnlocked waits until both are removed.
 */
#pragma once

#include <set>
#include <string>

#include "engine/Event.h"
#include "framework/log/DebugUtils.h"

namespace framework {

// Locked as long as anybody holds a key.
class MultipleLock {
 public:
  void Lock(const std::string& key, bool strict) {
    // Keys form a set, not a count: a key locked twice is freed by one Unlock.
    if (!_lockObjects.insert(key).second) {
      if (strict) DebugUtils::LogException("[MultipleLock] key not added: " + key);
    } else if (_lockObjects.size() == 1) {
      OnLocked.Fire();
    }
  }
  void Unlock(const std::string& key, bool strict) {
    if (!_lockObjects.erase(key)) {
      if (strict) DebugUtils::LogException("[MultipleLock] key not removed: " + key);
    } else if (_lockObjects.empty()) {
      OnUnlocked.Fire();
    }
  }
  bool IsLocked() const { return !_lockObjects.empty(); }
  void Reset() { _lockObjects.clear(); }  // tells nobody

  engine::Event<> OnLocked;
  engine::Event<> OnUnlocked;

 private:
  std::set<std::string> _lockObjects;
};

}  // namespace framework
