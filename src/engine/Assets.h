#pragma once

#include <functional>
#include <map>
#include <memory>
#include <optional>
#include <string>
#include <string_view>
#include <typeindex>
#include <vector>

#include "Ref.h"

namespace engine {

class World;

// A body of content files: the app's own folder or a bundle. Its assets are made when first asked for and go
// with it; links to them turn empty then.
class Content {
 public:
  virtual ~Content() = default;
  // Nothing when there is no such file. Paths are lower-case, with "/" between folders.
  virtual std::optional<std::string> Read(std::string_view path) const = 0;
  virtual std::vector<std::string> Paths() const = 0;
};
std::unique_ptr<Content> OpenFolder(std::string path);

// Pictures, sounds, templates and settings by their names: "coins/gold" in the app, "lobby:tiles/classic"
// in the bundle "lobby".
class Assets {
 public:
  explicit Assets(World& world) : _world(world) {}

  // An empty link when the asset is missing; a broken file is an error.
  template <class T>
  Ref<T> Find(std::string_view name) {
    return dynamic_cast<T*>(Find(typeid(T), name).Get());
  }
  Ref<Object> Find(const std::type_info& type, std::string_view name);

  // The app itself has no name. A bundle that is mounted again takes the place of the old one.
  void Mount(std::string bundle, std::unique_ptr<Content> content);
  void Unmount(std::string_view bundle);
  void UnmountAll() { _bundles.clear(); }
  const Content* Mounted(std::string_view bundle) const;
  std::vector<std::string> Bundles() const;

  // A file by its full name, "lobby:scenes/lobby.json".
  std::optional<std::string> Read(std::string_view name) const;

 private:
  struct Bundle {
    std::unique_ptr<Content> content;
    std::map<std::pair<std::type_index, std::string>, std::shared_ptr<Object>> made;
  };

  World& _world;
  std::map<std::string, Bundle, std::less<>> _bundles;
};

// Makes an asset of one class from its file. The name says where the file stands, so that the asset finds its
// neighbours. An empty pointer when there is no file. What the pointer doesn't own (a template in the tree)
// goes with it.
using MakeAsset = std::function<std::shared_ptr<Object>(World& world, const std::string& name)>;

// Stands once in the class's .cpp: REGISTER_ASSET(Sprite, LoadSprite)
#define REGISTER_ASSET(Class, make)                           \
  [[maybe_unused]] static const bool registeredAsset##Class = \
      (::engine::RegisterAsset(typeid(Class), make), true);

void RegisterAsset(const std::type_info& type, MakeAsset make);
bool IsAsset(const std::type_info& type);

}  // namespace engine
