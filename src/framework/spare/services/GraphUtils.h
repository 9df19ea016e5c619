#pragma once

#include <map>
#include <set>
#include <vector>

#include "framework/values/Errors.h"

namespace framework::GraphUtils {

template <class T>
using Graph = std::map<T, std::vector<T>>;  // each node with those it leads to

template <class T>
struct NodeInfo {
  std::set<T> visited;
  std::vector<T> path;  // from the target back to the node behind the first one
};

// Whether a way leads from the node to the target.
template <class T>
bool HasCycle(const T& node, const T& target, const Graph<T>& graph, NodeInfo<T>& nodeInfo) {
  const auto found = graph.find(node);
  if (found == graph.end()) throw KeyNotFoundError("A node of the graph is missing");
  for (const T& next : found->second) {
    const auto leadsThere = [&] {
      return nodeInfo.visited.insert(next).second && HasCycle(next, target, graph, nodeInfo);
    };
    if (next != target && !leadsThere()) continue;
    nodeInfo.path.push_back(next);
    return true;
  }
  return false;
}

// For each node that lies on a cycle, the way from behind it back to it.
template <class T>
std::vector<std::vector<T>> FindCycles(const Graph<T>& graph) {
  std::vector<std::vector<T>> cycles;
  for (const auto& [node, successors] : graph) {
    NodeInfo<T> info;
    if (HasCycle(node, node, graph, info)) cycles.emplace_back(info.path.rbegin(), info.path.rend());
  }
  return cycles;
}

}  // namespace framework::GraphUtils
