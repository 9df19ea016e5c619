#pragma once

#include <fcntl.h>
#include <sys/file.h>
#include <unistd.h>

#include <cerrno>
#include <chrono>
#include <filesystem>
#include <stdexcept>
#include <string>
#include <thread>

namespace game {

// Keeps a second game off the player's files, for both would write them. One that is just ending gets a
// moment.
class FolderLock {
 public:
  explicit FolderLock(const std::string& folder) {
    std::filesystem::create_directories(folder);
    _folder = open(folder.c_str(), O_RDONLY | O_DIRECTORY | O_CLOEXEC);
    for (int patience = 20; flock(_folder, LOCK_EX | LOCK_NB) != 0 && errno == EWOULDBLOCK; --patience) {
      if (patience == 0) throw std::runtime_error("The game is running already.");
      std::this_thread::sleep_for(std::chrono::milliseconds(50));
    }
  }
  FolderLock(const FolderLock&) = delete;
  FolderLock& operator=(const FolderLock&) = delete;
  ~FolderLock() { close(_folder); }

 private:
  int _folder;
};

}  // namespace game
