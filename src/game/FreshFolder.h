#pragma once

#include <stdlib.h>

#include <filesystem>
#include <stdexcept>
#include <string>

namespace game {

// A script starts as a new player does, and leaves nothing behind.
struct FreshFolder {
  std::string path = (std::filesystem::temp_directory_path() / "game-XXXXXX").string();

  FreshFolder() {
    if (!mkdtemp(path.data())) throw std::runtime_error("No folder can be made in " + path);
  }
  ~FreshFolder() { std::filesystem::remove_all(path); }
};

}  // namespace game
