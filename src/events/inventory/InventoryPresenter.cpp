/*
 * Holds the player's items as the server last told them, and beside them a map of amounts that Add
 * changes at once. A new state replaces these amounts, and OnItemChanged is raised for those that
 * differ.
 */
#include "InventoryPresenter.h"

#include <algorithm>

#include "app/features/FeatureManagersContainer.h"

namespace events::inventory {

static const app::PresenterInitializer inventory(26, [] { return std::make_shared<InventoryPresenter>(); });

void InventoryConfig::OnRead(const framework::JsonObject& reply) {
  for (const auto& item : reply.GetArray("items", {}).AsObjects())
    items[item.GetInt("id")] = item.ToObject<InventoryItem>();
}

void InventoryPresenter::GetConfigApi(OnConfig onSuccess, OnFailure onError) {
  app::CommandReply::Ask(*app::ServiceProvider::serverConnection, "user.inventory", {},
                         app::CommandReply::Read<InventoryConfig>, std::move(onSuccess), std::move(onError));
}

const InventoryItem* InventoryPresenter::FindItem(int id) const {
  if (!GetState()) return nullptr;
  const auto found = Now().items.find(id);
  return found == Now().items.end() ? nullptr : &found->second;
}

int64_t InventoryPresenter::AmountOf(int id) const {
  const auto found = _amounts.find(id);
  return found == _amounts.end() ? 0 : found->second;
}

void InventoryPresenter::Add(int id, int64_t amount) {
  const InventoryItem* const item = FindItem(id);
  if (!item) return;
  // Stops at 0: spending 5 of 3 leaves 0. The item passed on below still has the server's amount,
  // so listeners should ask AmountOf.
  _amounts[id] = std::max<int64_t>(_amounts[id] + amount, 0);
  engine::World::Current().Raise(OnItemChanged, *item);
}

void InventoryPresenter::OnStateReceived(const State& state) {
  const auto before = std::exchange(_amounts, {});
  if (!state) return;
  // All amounts are in place before the first event, so a listener may ask for any item. Items
  // that weren't known before raise none.
  for (const auto& [id, item] : state->items) _amounts[id] = item.amount;
  for (const auto& [id, item] : state->items)
    if (const auto old = before.find(id); old != before.end() && old->second != item.amount)
      engine::World::Current().Raise(OnItemChanged, item);
}

}  // namespace events::inventory
