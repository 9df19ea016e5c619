// Packs each folder that has a bundle.json into one file, as servers offer it:
//
//   pack content/bundles build/play/bundles
//
// gives lobby.bundle for content/bundles/lobby, and beside it lobby.json, its bundle.json: what it needs
// ("directDependencies") and notes for the game ("meta").
#include <cstdio>
#include <filesystem>
#include <string>
#include <vector>

#include "engine/platform/Bundle.h"

namespace fs = std::filesystem;

static void Pack(const fs::path& folder, const fs::path& target) {
  fs::create_directories(target.parent_path());
  engine::PackBundle(*engine::OpenFolder(folder), target.string() + ".bundle");
  fs::copy_file(folder / "bundle.json", target.string() + ".json", fs::copy_options::overwrite_existing);
}

// Of content that is gone.
static void RemoveOldBundles(const fs::path& content, const fs::path& target) {
  std::vector<fs::path> old;
  for (const auto& entry : fs::recursive_directory_iterator(target)) {
    const fs::path name = entry.path().lexically_relative(target).replace_extension();
    if (entry.path().extension() == ".bundle" && !fs::exists(content / name / "bundle.json"))
      old.push_back(target / name);
  }
  for (const fs::path& bundle : old)
    for (const auto* kind : {".bundle", ".json"}) fs::remove(bundle.string() + kind);
}

int main(int count, char** arguments) try {
  if (count != 3) {
    std::fputs("Usage: pack CONTENT TARGET\n", stderr);
    return 2;
  }
  const fs::path content = arguments[1];
  const fs::path target = arguments[2];
  fs::create_directories(target);
  for (const auto& entry : fs::recursive_directory_iterator(content))
    if (entry.path().filename() == "bundle.json")
      Pack(entry.path().parent_path(), target / entry.path().parent_path().lexically_relative(content));
  RemoveOldBundles(content, target);
  return 0;
} catch (const std::exception& error) {
  std::fprintf(stderr, "%s\n", error.what());
  return 1;
}
