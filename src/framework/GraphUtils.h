#pragma once

#include <algorithm>
#include <map>
#include <set>
#include <vector>

#include "Errors.h"

namespace framework::GraphUtils {

template <class T>
using Graph = std::map<T, std::vector<T>>;  // each node with those it leads to

// The nodes from behind `node` to `target`; none when there is no way.
template <class T>
std::vector<T> FindWay(const T& node, const T& target, const Graph<T>& graph, std::set<T>& visited) {
  const auto found = graph.find(node);
  if (found == graph.end()) throw KeyNotFoundError("A node of the graph is missing");
  for (const T& next : found->second) {
    if (next == target) return {next};
    if (!visited.insert(next).second) continue;
    std::vector<T> way = FindWay(next, target, graph, visited);
    if (way.empty()) continue;
    way.insert(way.begin(), next);
    return way;
  }
  return {};
}

// For each node that lies on a cycle, the way from behind it back to it.
template <class T>
std::vector<std::vector<T>> FindCycles(const Graph<T>& graph) {
  std::vector<std::vector<T>> cycles;
  for (const auto& [node, successors] : graph) {
    std::set<T> visited;
    if (auto way = FindWay(node, node, graph, visited); !way.empty()) cycles.push_back(std::move(way));
  }
  return cycles;
}

}  // namespace framework::GraphUtils
