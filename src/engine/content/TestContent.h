/*
 * Serves file texts from a map in memory, so that tests can mount content without a disk.
 */
#pragma once

#include <map>
#include <memory>
#include <string>

#include "engine/Assets.h"

namespace engine {

// Files for tests, by their paths in lower case.
class TestContent : public Content {
 public:
  using Files = std::map<std::string, std::string, std::less<>>;
  explicit TestContent(Files files) : _files(std::move(files)) {}

  std::optional<std::string> Read(std::string_view path) const override {
    // The lookup is exact, so a path with capitals finds nothing; std::less<> allows it without
    // building a string.
    const auto found = _files.find(path);
    return found == _files.end() ? std::nullopt : std::optional(found->second);
  }
  std::vector<std::string> Paths() const override {
    std::vector<std::string> paths;
    for (const auto& [path, text] : _files) paths.push_back(path);
    return paths;
  }

 private:
  Files _files;
};

}  // namespace engine
