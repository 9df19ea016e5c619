#pragma once

#include <filesystem>
#include <optional>
#include <string>
#include <string_view>

namespace backend {

// The asset bundles in a folder: each is a file NAME.bundle, where NAME may lead into subfolders. A NAME.json
// beside it may hold {"directDependencies": [NAME, ...], "meta": {...}}.
class Bundles {
 public:
  explicit Bundles(std::filesystem::path folder) : _folder(std::move(folder)) {}

  // What the client reads before it loads any.
  std::string Manifest() const;
  // The bytes of a file named in the manifest, whatever its address begins with; nothing for another.
  std::optional<std::string> Read(std::string_view address) const;

 private:
  std::filesystem::path _folder;
};

}  // namespace backend
