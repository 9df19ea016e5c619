/*
 * Lists the files of a folder once and answers from that list, without looking at the disk again.
 * Initialize replaces the folder and the list together and has to come before the lookups.
 */
#include "StreamingAssets.h"

#include <filesystem>
#include <set>

#include "engine/World.h"
#include "engine/platform/Bundle.h"

namespace framework {

namespace {

struct Package {
  std::filesystem::path folder;
  std::set<std::string, std::less<>> files;  // no other file can be asked for
};
const engine::PerWorld<Package> package;

}  // namespace

void StreamingAssets::Initialize(const std::string& folder) {
  *package = {.folder = folder, .files = {}};
  // Without the folder the list stays empty, and no file is found.
  if (!std::filesystem::is_directory(folder)) return;
  // Paths are kept relative and with forward slashes, as in "slots/pirates.bundle".
  for (const auto& entry : std::filesystem::recursive_directory_iterator(folder))
    if (entry.is_regular_file())
      package->files.insert(entry.path().lexically_relative(folder).generic_string());
}

bool StreamingAssets::FileExists(std::string_view path) { return package->files.contains(path); }

// An unlisted file and one that fails to open both end as null.
std::unique_ptr<engine::Content> StreamingAssets::LoadAssetBundle(std::string_view path) try {
  return FileExists(path) ? engine::OpenBundle(package->folder / path) : nullptr;
} catch (const std::runtime_error&) {
  return nullptr;
}

}  // namespace framework
