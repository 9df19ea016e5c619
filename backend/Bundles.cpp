/*
 * Lists the asset bundles of a folder as JSON and finds the one that an address asks for. Both
 * methods walk the folder anew on each call and keep nothing between calls, so a changed file
 * shows at once. They name files by the path relative to the folder, so a url from the manifest
 * leads Read back to the same file. A missing folder gives an empty list.
 */
#include "Bundles.h"

#include <algorithm>
#include <fstream>
#include <iterator>
#include <vector>

#include "records/Json.h"
#include "records/Md5.h"

namespace backend {

namespace {

std::vector<std::filesystem::path> FilesIn(const std::filesystem::path& folder) {
  std::vector<std::filesystem::path> files;
  if (!is_directory(folder)) return files;
  for (const auto& entry : std::filesystem::recursive_directory_iterator(folder))
    if (entry.path().extension() == ".bundle") files.push_back(entry.path());
  // The directory iterator promises no order; sorting keeps the manifest the same while the files
  // are.
  std::ranges::sort(files);
  return files;
}

std::string ReadFile(const std::filesystem::path& path) {
  std::ifstream file(path, std::ios::binary);
  return {std::istreambuf_iterator(file), {}};
}

}  // namespace

std::string Bundles::Manifest() const {
  Json::Array bundles;
  for (const auto& path : FilesIn(_folder)) {
    const auto notes = std::filesystem::path(path).replace_extension(".json");
    const Json facts = exists(notes) ? Json::Parse(ReadFile(notes)) : Json();
    const Json& meta = facts["meta"];
    const std::string digest = Md5(ReadFile(path));
    const auto file = path.lexically_relative(_folder);
    bundles.push_back(Json::Object{{"name", std::filesystem::path(file).replace_extension().string()},
                                   {"size", file_size(path)},
                                   {"url", file.string()},
                                   {"md5", digest},
                                   {"hash", digest},
                                   {"directDependencies", facts["directDependencies"].Items()},
                                   {"meta", meta.IsNull() ? "" : meta.Write()}});
  }
  return Json(Json::Object{{"bundles", bundles}}).Write();
}

std::optional<std::string> Bundles::Read(std::string_view address) const {
  std::string found;  // of promos/sale and sale, the longer one is meant
  for (const auto& path : FilesIn(_folder)) {
    const std::string file = path.lexically_relative(_folder).string();
    // The slash makes whole names match: an address ending in /wholesale.bundle doesn't find
    // sale.bundle. Only paths found in the folder are opened, never one built from the address.
    if (file.size() > found.size() && address.ends_with("/" + file)) found = file;
  }
  if (found.empty()) return {};
  return ReadFile(_folder / found);
}

}  // namespace backend
