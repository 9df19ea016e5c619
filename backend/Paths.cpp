#include "Paths.h"

namespace backend {

// Filled before main() begins, and never changed after.
static std::vector<Paths::Path>& KnownPaths() {
  static std::vector<Paths::Path> paths;
  return paths;
}

Paths::Paths(std::initializer_list<Path> paths) {
  KnownPaths().insert(KnownPaths().end(), paths.begin(), paths.end());
}

const std::vector<Paths::Path>& Paths::All() { return KnownPaths(); }

}  // namespace backend
