#pragma once

#include <filesystem>
#include <functional>
#include <optional>
#include <string>
#include <string_view>

#include "Player.h"
#include "records/Journal.h"

namespace backend {

// All players that ever were, as they were last saved.
class Players {
 public:
  Players(std::filesystem::path file, int64_t firstCoins);

  std::optional<Player> Find(std::string_view uid) const;
  std::optional<Player> FindNewest() const;
  std::optional<Player> FindNewestOf(std::string_view device) const;
  // The first whose record passes.
  std::optional<Player> FindWhere(const std::function<bool(const Json& record)>& test) const;
  Player MakeNew(std::string_view device, std::string token) const;  // isn't saved yet
  void Save(const Player& player);

 private:
  Journal _journal;
  int64_t _firstCoins;
  int64_t _lastId = 0;
};

}  // namespace backend
