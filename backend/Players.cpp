/*
 * Keeps players in a journal under their uid, and searches it in several ways. A player that was
 * found or made counts for later searches only once Save() has written it. _lastId is the highest
 * id saved so far, and gives the next new player theirs.
 */
#include "Players.h"

#include <algorithm>

namespace backend {

Players::Players(std::filesystem::path file, int64_t firstCoins)
    : _journal(std::move(file)), _firstCoins(firstCoins) {
  // Numbering goes on after a restart: with ids 1, 2 and 7 in the file, the next player is u8.
  for (const auto& [uid, record] : _journal.All()) _lastId = std::max(_lastId, record["id"].Integer());
}

std::optional<Player> Players::Find(std::string_view uid) const {
  const auto record = _journal.All().find(uid);
  if (record == _journal.All().end()) return {};
  return Player{record->second};
}

// Relies on the uid that MakeNew builds from the id. Before the first player it asks for "u0" and
// finds nobody.
std::optional<Player> Players::FindNewest() const { return Find("u" + std::to_string(_lastId)); }

std::optional<Player> Players::FindNewestOf(std::string_view device) const {
  const Json* newest = nullptr;
  for (const auto& [uid, record] : _journal.All())
    if (record["device"].Text() == device && (!newest || record["id"].Integer() > (*newest)["id"].Integer()))
      newest = &record;
  if (!newest) return {};
  return Player{*newest};
}

std::optional<Player> Players::FindWhere(const std::function<bool(const Json& record)>& test) const {
  for (const auto& [uid, record] : _journal.All())
    if (test(record)) return Player{record};
  return {};
}

// An older player who is saved again doesn't lower the last id.
void Players::Save(const Player& player) {
  _journal.Save(player.Uid(), player.record);
  _lastId = std::max(_lastId, player.record["id"].Integer());
}

Player Players::MakeNew(std::string_view device, std::string token) const {
  // Nothing is reserved: two calls without a Save() between them give the same id.
  const int64_t id = _lastId + 1;
  return {Json::Object{{"id", id},
                       {"uid", "u" + std::to_string(id)},
                       {"token", std::move(token)},
                       {"device", device},
                       {"exp", 0},
                       {"money", _firstCoins},
                       {"lastSlot", ""},
                       {"collectionPacks", 1},
                       {"socials", Json::Array()}}};
}

}  // namespace backend
