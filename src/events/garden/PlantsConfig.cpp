/*
 * Holds what the server told about the garden and answers questions about it. OnRead turns the
 * lists of the reply into maps, and the other methods only read them. AfterMove works out a new
 * state on a copy, so a move can be shown while the old state is still at hand.
 */
#include "PlantsConfig.h"

#include <algorithm>

namespace events::garden {

using framework::JsonObject;

static int Find(const auto& map, int key) {
  const auto found = map.find(key);
  return found == map.end() ? 0 : found->second;
}

// The scene is called as the event is.
void PlantsConfig::OnRead(const JsonObject& reply) {
  name = "PlantsEventScene";
  for (const JsonObject& cell : reply.GetArray("fields", {}).AsObjects())
    field[cell.GetInt("f")] = cell.GetInt("lvl");
  for (const JsonObject& plants : reply.GetArray("stock", {}).AsObjects())
    inventory[plants.GetInt("lvl")] = plants.GetInt("cnt");
  // Types with none waiting are left out, so GetBoxToOpen can take the first key without looking
  // at its count.
  for (const JsonObject& waiting : reply.GetArray("boxes", {}).AsObjects())
    if (const int count = waiting.GetInt("cnt"); count > 0) boxes[waiting.GetInt("type")] = count;
}

int PlantsConfig::GetFieldCell(int cell) const { return Find(field, cell); }

int PlantsConfig::CountPlants(int level) const {
  const auto isSame = [level](const auto& cell) { return cell.second == level; };
  return Find(inventory, level) + int(std::ranges::count_if(field, isSame));
}

// The inventory has an entry for each level, so its size is the highest one, which can't be merged
// further.
bool PlantsConfig::CanUpgrade(int level) const {
  return level > 0 && level < int(inventory.size()) && CountPlants(level) >= 3;
}

bool PlantsConfig::IsPlantKnown(int level) const { return std::ranges::count(unknownPlants, level) == 0; }

int PlantsConfig::CountBoxes() const {
  int count = 0;
  for (const auto& [type, waiting] : boxes) count += waiting;
  return count;
}

int PlantsConfig::GetBoxToOpen() const { return boxes.empty() ? 0 : boxes.begin()->first; }

// Moving level 2 from cell 1 to cell 4, where a 5 stands, empties cell 1, puts the 5 there and
// then the 2 in cell 4. From the inventory, the 5 would go there instead. The old place must be
// cleared first, or the plant that makes room would be wiped out.
PlantsConfig PlantsConfig::AfterMove(int level, int from, int to) const {
  PlantsConfig next = *this;
  const auto change = [&next](int place, int plant, int count) {
    if (place != inventoryId)
      next.field[place] = count > 0 ? plant : 0;
    else if (plant > 0)
      next.inventory[plant] += count;
  };
  const int other = to == inventoryId ? 0 : GetFieldCell(to);
  change(from, level, -1);
  if (other > 0) change(from, other, 1);
  change(to, level, 1);
  return next;
}

}  // namespace events::garden
