/*
 * Keeps the registry through which settings become features, and the helpers with which features
 * read and change a stop. Each type registers a maker under its name, and Make() looks it up by
 * the "type" of the settings. Helpers that change icons don't evaluate them; WinAs() and
 * AddRespin() do, the one for a stop that keeps its own icons, the other for a further stop of the
 * round.
 */
#include "Feature.h"

#include <algorithm>
#include <map>
#include <set>
#include <stdexcept>

namespace backend {

void Feature::OnOpen(Turn&, Json&, Json&) const {}
std::optional<Json::Object> Feature::Choose(Turn&, const std::string&, int64_t) const { return {}; }

// Filled before main() begins, and never changed after.
static std::map<std::string, Feature::Maker, std::less<>>& KnownTypes() {
  // Made at the first call, so a registration finds it ready whichever source is initialised
  // first.
  static std::map<std::string, Feature::Maker, std::less<>> types;
  return types;
}

void Feature::Register(std::string_view type, Maker maker) {
  KnownTypes()[std::string(type)] = std::move(maker);
}

std::shared_ptr<const Feature> Feature::Make(const Json& settings) {
  const auto maker = KnownTypes().find(settings["type"].Text());
  if (maker == KnownTypes().end()) throw std::invalid_argument("No such feature: " + settings.Write());
  return maker->second(settings);
}

void BonusGame::OnSpin(Turn& turn, Round& round) const {
  // The game goes with the last stop so far, so respins have to be added before this runs.
  if (round.HasBonusGame()) round.spin.back().extra[_key] = Play(turn);
}

Json WriteCells(const std::vector<Cell>& cells) {
  Json::Array pairs;
  for (const Cell& cell : cells) pairs.push_back(Json::Array{cell.reel, cell.row});
  return pairs;
}

std::vector<Cell> ReadCells(const Json& cells) {
  std::vector<Cell> places;
  for (const Json& pair : cells.Items())
    if (const auto numbers = pair.Integers(); numbers.size() == 2) places.push_back({numbers[0], numbers[1]});
  return places;
}

std::vector<Cell> FindIcon(const Stop& stop, int icon) {
  std::vector<Cell> cells;
  for (int reel = 0; reel < int(stop.icons.size()); ++reel)
    for (int row = 0; row < int(stop.icons[reel].size()); ++row)
      if (stop.icons[reel][row] == icon) cells.push_back({reel, row});
  return cells;
}

std::vector<Cell> Without(std::vector<Cell> cells, const std::vector<Cell>& others) {
  std::erase_if(cells, [&](const Cell& cell) { return std::ranges::count(others, cell) > 0; });
  return cells;
}

std::vector<int> FullReels(const Stop& stop, int icon) {
  std::vector<int> reels;
  for (size_t reel = 0; reel < stop.icons.size(); ++reel)
    if (std::ranges::all_of(stop.icons[reel], [icon](int shown) { return shown == icon; }))
      reels.push_back(int(reel));
  return reels;
}

std::vector<Cell> WinningCells(const Slot& slot, const Stop& stop) {
  std::set<Cell> cells;
  const int reels = int(stop.icons.size());
  for (const auto& line : stop.lines)
    for (int i = 0; i < line.matches; ++i) {
      // With 5 reels, three matches from the right are on reels 4, 3 and 2. The set keeps a cell
      // that several lines share only once.
      const int reel = line.leftToRight ? i : reels - 1 - i;
      cells.insert({reel, slot.lines[line.id][reel]});
    }
  return {cells.begin(), cells.end()};
}

void SetIcons(Stop& stop, const std::vector<Cell>& cells, int icon) {
  // Places off the reels are skipped, so callers needn't cut them off.
  for (const auto& [reel, row] : cells)
    if (reel >= 0 && reel < int(stop.icons.size()) && row >= 0 && row < int(stop.icons[reel].size()))
      stop.icons[reel][row] = icon;
}

void WinAs(const Slot& slot, Stop& stop, Stop changed) {
  // Only lines and reward are taken over, not free spins or a bonus game that the changed icons
  // might win.
  slot.Evaluate(changed);
  stop.lines = std::move(changed.lines);
  stop.reward = changed.reward;
}

void AddRespin(const Slot& slot, Round& round, Stop next) {
  slot.Evaluate(next);
  // Set after Evaluate(), so that it can't have the last word.
  next.respin = false;
  next.isStanding = true;
  if (round.FreeSpins() > 0) next.freeSpins = 0;
  if (round.HasBonusGame()) next.bonusGame = false;
  round.spin.push_back(std::move(next));
}

}  // namespace backend
