#pragma once

#include <sys/types.h>

#include <cstdint>
#include <optional>
#include <string>
#include <utility>

#include "engine/content/PlayScript.h"

namespace game {

// The game's server on this machine, as a program of its own that ends with the game.
class LocalBackend {
 public:
  // Keeps its players in this file. A seed makes it decide the same in each run.
  LocalBackend(const std::string& stateFile, std::optional<uint64_t> seed);
  ~LocalBackend();
  LocalBackend(LocalBackend&& other) noexcept
      : _process(std::exchange(other._process, 0)), _url(std::move(other._url)) {}

  const std::string& Url() const { return _url; }

 private:
  pid_t _process;
  std::string _url;
};

// For play scripts: passes a line on to a server's switches, as in `backend fail slot.spin 500`.
engine::PlayScript::Word BackendWord(const std::string& url);

}  // namespace game
