/*
 * Builds a manifest from the input and walks its bundles in order of dependencies, remembering the
 * names passed; an exception counts as a refusal.
 */
#include <cstdlib>
#include <set>

#include "engine/World.h"
#include "framework/bundles/BundleManifest.h"

using namespace framework;

// Whatever is accepted can be loaded: each bundle after all that it needs.
extern "C" int LLVMFuzzerTestOneInput(const char* data, size_t size) {
  static engine::World world;
  world.log.output = nullptr;
  try {
    const BundleManifest manifest(JsonObject({data, size}));
    std::set<std::string> loaded;
    for (const auto* bundle : manifest.InOrderOfDependencies()) {
      // If a needs b, b must already be in the set when a's turn comes.
      for (const auto& name : bundle->directDependencies)
        if (!loaded.contains(name)) std::abort();
      loaded.insert(bundle->name);
      if (manifest.GetBundlesAndAllDependencies({bundle->name}).empty()) std::abort();
    }
    // A bundle left out of the order would make the set smaller than the whole list.
    if (loaded.size() != manifest.AllBundles().size()) std::abort();
  } catch (const std::exception&) {
  }
  return 0;
}
