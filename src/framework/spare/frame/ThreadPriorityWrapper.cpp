/*
 * Recomputes the effective priority whenever a label is set or removed. With x at High and y at
 * Low the result is High; without x it is Low, and without both it is Normal.
 */
#include "ThreadPriorityWrapper.h"

#include <fmt/core.h>

namespace framework {

void ThreadPriorityWrapper::SetPriorty(const std::string& label, ThreadPriority priority) {
  _priorities[label] = priority;
  Apply();
}

void ThreadPriorityWrapper::RemovePriority(const std::string& label, bool strict) {
  if (_priorities.erase(label))
    Apply();
  else if (strict)
    DebugUtils::LogException("[ThreadPriorityWrapper] label doesn't exist: " + label);
}

void ThreadPriorityWrapper::Apply() {
  if (_priorities.empty()) {
    DebugUtils::Log("[ThreadPriorityWrapper] no priority labels. Set default priority");
    _applied = ThreadPriority::Normal;
    return;
  }
  std::string chosen;
  _applied = ThreadPriority::Low;
  for (const auto& [label, priority] : _priorities) {
    // Equal priorities keep the label that sorts first. If none is above Low, the logged label
    // stays empty.
    if (priority <= _applied) continue;
    chosen = label;
    _applied = priority;
  }
  DebugUtils::Log(
      fmt::format("[ThreadPriorityWrapper] set prority. Label: {0}. Priority: {1}", chosen, int(_applied)));
}

}  // namespace framework
