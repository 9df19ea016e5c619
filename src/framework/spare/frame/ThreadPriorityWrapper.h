#pragma once

#include <map>
#include <string>

#include "Singleton.h"

namespace framework {

enum class ThreadPriority { Low = 0, BelowNormal = 1, Normal = 2, High = 4 };

// How eagerly to load in the background: as much as the most urgent of those who ask.
class ThreadPriorityWrapper : public Singleton<ThreadPriorityWrapper> {
 public:
  void SetPriorty(const std::string& label, ThreadPriority priority);
  void RemovePriority(const std::string& label, bool strict);
  ThreadPriority BackgroundLoadingPriority() const { return _applied; }

 private:
  void Apply();

  std::map<std::string, ThreadPriority> _priorities;
  ThreadPriority _applied = ThreadPriority::Normal;
};

}  // namespace framework
