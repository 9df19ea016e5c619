#pragma once

#include <unistd.h>

#include <filesystem>

#include "backend/Server.h"
#include "engine/platform/Bundle.h"

namespace lobby {

// For tests: lets a server offer the bundle with the display, without which no slot opens.
inline backend::Server& OfferDisplay(backend::Server& server) {
  struct Folder {
    Folder() {
      std::filesystem::create_directories(path);
      engine::PackBundle(*engine::OpenFolder("content/bundles/hud"), path + "/hud.bundle");
    }
    ~Folder() { std::filesystem::remove_all(path); }
    const std::string path = std::filesystem::temp_directory_path() / ("Display." + std::to_string(getpid()));
  };
  static const Folder folder;
  server.OfferBundles(folder.path);
  return server;
}

}  // namespace lobby
