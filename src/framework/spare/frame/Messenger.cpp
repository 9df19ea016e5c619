/*
 * Stores listeners per world, one holder for each argument list, and clears them without knowing
 * those arguments.
 */
#include "Messenger.h"

#include "engine/World.h"

namespace framework {

static const engine::PerWorld<std::map<std::type_index, std::unique_ptr<IDelegateHolder>>> messengers;

std::unique_ptr<IDelegateHolder>& MessageSystem::HolderOf(std::type_index type) {
  // A new type gets a null slot, which Messenger::Holder() fills at once.
  return (*messengers)[type];
}

void MessageSystem::ClearAllListeners() {
  for (const auto& [type, holder] : *messengers) holder->ClearAllListeners();
}
void MessageSystem::ClearListener(std::string_view name) {
  for (const auto& [type, holder] : *messengers) holder->ClearListener(name);
}

}  // namespace framework
