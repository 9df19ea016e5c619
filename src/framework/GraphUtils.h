#pragma once

#include <algorithm>
#include <map>
#include <set>
#include <vector>

#include "Errors.h"

namespace framework::GraphUtils {

template <class T>
using Graph = std::map<T, std::vector<T>>;  // each node with those it leads to

// What one search has seen. The path begins at its end.
template <class T>
struct NodeInfo {
  std::set<T> visited;
  std::vector<T> path;
};

// Whether a way leads from a node to the target, which may be the node itself.
template <class T>
bool HasCycle(const T& node, const T& target, const Graph<T>& graph, NodeInfo<T>& info) {
  const auto found = graph.find(node);
  if (found == graph.end()) throw KeyNotFoundError("A node of the graph is missing");
  for (const T& next : found->second) {
    if (next != target && (!info.visited.insert(next).second || !HasCycle(next, target, graph, info)))
      continue;
    info.path.push_back(next);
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
    if (!HasCycle(node, node, graph, info)) continue;
    std::ranges::reverse(info.path);
    cycles.push_back(std::move(info.path));
  }
  return cycles;
}

}  // namespace framework::GraphUtils
