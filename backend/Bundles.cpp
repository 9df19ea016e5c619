#include "Bundles.h"

#include <algorithm>
#include <fstream>
#include <iterator>
#include <vector>

#include "Json.h"
#include "Md5.h"

namespace backend {

namespace {

std::vector<std::filesystem::path> FilesIn(const std::filesystem::path& folder) {
  std::vector<std::filesystem::path> files;
  if (!is_directory(folder)) return files;
  for (const auto& entry : std::filesystem::directory_iterator(folder))
    if (entry.path().extension() == ".bundle") files.push_back(entry.path());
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
    bundles.push_back(Json::Object{{"name", path.stem().string()},
                                   {"size", file_size(path)},
                                   {"url", path.filename().string()},
                                   {"md5", digest},
                                   {"hash", digest},
                                   {"directDependencies", facts["directDependencies"].Items()},
                                   {"meta", meta.IsNull() ? "" : meta.Write()}});
  }
  return Json(Json::Object{{"bundles", bundles}}).Write();
}

std::optional<std::string> Bundles::Read(std::string_view file) const {
  for (const auto& path : FilesIn(_folder))
    if (path.filename() == file) return ReadFile(path);
  return {};
}

}  // namespace backend
