#pragma once

#include <unordered_set>
#include <vector>

#include "framework/values/Errors.h"

// Orders elements by what they depend on. `dependencies` gives the range of those of an element.
namespace framework::TopologicalSort {

// Each element once, after all that it depends on. `onCycleDetected` hears of the element at which a cycle
// closes, and may throw an error of its own.
template <class T, class Dependencies, class OnCycleDetected>
std::vector<T> Sort(const std::vector<T>& elements, const Dependencies& dependencies,
                    const OnCycleDetected& onCycleDetected) {
  std::vector<T> sorted;
  std::unordered_set<T> inProgress, done;
  const auto visit = [&](const auto& self, const T& element) -> void {
    if (done.contains(element)) return;
    if (!inProgress.insert(element).second) {
      onCycleDetected(element, inProgress);
      throw Error("Not DAG");
    }
    for (const T& dependency : dependencies(element)) self(self, dependency);
    inProgress.erase(element);
    done.insert(element);
    sorted.push_back(element);
  };
  for (const T& element : elements) visit(visit, element);
  return sorted;
}

// Cuts sorted elements into groups: an element waits for the next group only when it depends, directly or
// not, on an asynchronous element of this group.
template <class T, class Dependencies, class IsAsync>
std::vector<std::vector<T>> MakeGroups(const std::vector<T>& sorted, const Dependencies& dependencies,
                                       const IsAsync& isAsync) {
  std::vector<std::vector<T>> groups;
  std::unordered_set<T> processed;
  while (processed.size() < sorted.size()) {
    std::vector<T> group;
    std::unordered_set<T> readyInGroup;
    for (const T& element : sorted) {
      if (processed.contains(element)) continue;
      bool canStart = true;
      for (const T& dependency : dependencies(element))
        canStart = canStart && (processed.contains(dependency) || readyInGroup.contains(dependency));
      if (!canStart) continue;
      group.push_back(element);
      if (!isAsync(element)) readyInGroup.insert(element);
    }
    processed.insert(group.begin(), group.end());
    groups.push_back(std::move(group));
  }
  return groups;
}

}  // namespace framework::TopologicalSort
