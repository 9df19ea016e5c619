/*
 * Serves files, and the assets made from them, out of mounted bundles. A name is split into bundle
 * and path, the path is put in lower case, and the bundle's content is asked for the file. Find
 * makes an asset through the maker registered for its class and keeps it with the bundle, so later
 * calls get the same object until the bundle is unmounted.
 */
#include "Assets.h"

#include <algorithm>
#include <filesystem>
#include <fstream>
#include <sstream>

#include "Scalar.h"

namespace engine {

namespace {

// The app's folder while it is being worked on. Its files may be written in any case.
class Folder : public Content {
 public:
  explicit Folder(std::filesystem::path root) {
    // A missing folder gives empty content; the iterator below would throw on it.
    if (!std::filesystem::is_directory(root)) return;
    for (const auto& entry : std::filesystem::recursive_directory_iterator(root))
      if (entry.is_regular_file())
        _files[LowerCase(entry.path().lexically_relative(root).generic_string())] = entry.path();
  }

  // The list of files dates from the constructor, but the text is read from disk at each call.
  std::optional<std::string> Read(std::string_view path) const override {
    const auto found = _files.find(path);
    if (found == _files.end()) return {};
    std::ostringstream text;
    text << std::ifstream(found->second, std::ios::binary).rdbuf();
    return std::move(text).str();
  }
  std::vector<std::string> Paths() const override {
    std::vector<std::string> paths;
    for (const auto& [path, file] : _files) paths.push_back(path);
    return paths;
  }

 private:
  std::map<std::string, std::filesystem::path, std::less<>> _files;
};

// "lobby:tiles/classic" gives "lobby" and "tiles/classic"; without a colon the bundle is the app
// itself.
std::pair<std::string_view, std::string_view> Split(std::string_view name) {
  const size_t colon = name.find(':');
  if (colon == std::string_view::npos) return {"", name};
  return {name.substr(0, colon), name.substr(colon + 1)};
}

// Filled before main() and only read afterwards.
std::map<std::type_index, MakeAsset>& Makers() {
  // Made at the first call, as registrations in other files run before main() in no fixed order.
  static std::map<std::type_index, MakeAsset> makers;
  return makers;
}

}  // namespace

std::unique_ptr<Content> OpenFolder(std::string path) { return std::make_unique<Folder>(std::move(path)); }

void RegisterAsset(const std::type_info& type, MakeAsset make) { Makers()[type] = std::move(make); }
bool IsAsset(const std::type_info& type) { return Makers().contains(type); }

Ref<Object> Assets::Find(const std::type_info& type, std::string_view name) {
  const auto [bundleName, path] = Split(name);
  const auto bundle = _bundles.find(bundleName);
  const auto maker = Makers().find(type);
  if (bundle == _bundles.end() || maker == Makers().end()) return nullptr;
  const std::pair key(std::type_index(type), LowerCase(path));
  // The class is part of the key, so one path can yield assets of several classes.
  if (const auto made = bundle->second.made.find(key); made != bundle->second.made.end())
    return made->second.get();
  auto asset = maker->second(_world, bundle->first.empty() ? key.second : bundle->first + ":" + key.second);
  // A failure isn't kept, so the next call tries again.
  if (!asset) return nullptr;
  return (bundle->second.made[key] = std::move(asset)).get();
}

void Assets::Mount(std::string bundle, std::unique_ptr<Content> content) {
  // Takes the old bundle's assets away too; replacing the content alone would leave them to be
  // found.
  Unmount(bundle);
  _bundles[std::move(bundle)].content = std::move(content);
}

void Assets::Unmount(std::string_view bundle) {
  if (const auto found = _bundles.find(bundle); found != _bundles.end()) _bundles.erase(found);
}

const Content* Assets::Mounted(std::string_view bundle) const {
  const auto found = _bundles.find(bundle);
  return found == _bundles.end() ? nullptr : found->second.content.get();
}

std::vector<std::string> Assets::Bundles() const {
  std::vector<std::string> names;
  for (const auto& [name, bundle] : _bundles) names.push_back(name);
  return names;
}

std::optional<std::string> Assets::Read(std::string_view name) const {
  const auto [bundle, path] = Split(name);
  const Content* content = Mounted(bundle);
  return content ? content->Read(LowerCase(path)) : std::nullopt;
}

}  // namespace engine
