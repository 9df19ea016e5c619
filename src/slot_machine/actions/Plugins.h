#pragma once

#include <vector>

#include "app/slot/ExtraSpinActionsParserAbstract.h"
#include "app/slot/SpinAnimationInARow.h"
#include "engine/World.h"

namespace slot_machine {

// Plug-ins in the order in which they are asked.
using Plugins = std::vector<engine::Ref<app::ExtraSpinActionsParserAbstract>>;

// Calls the plug-ins that have the ability. An error of one is reported and ends that call only.
template <class Ability, class Plugin, class Call>
void ForEach(const std::vector<engine::Ref<Plugin>>& plugins, const Call& call) {
  for (size_t i = 0; i < plugins.size(); ++i) {  // a plug-in may add others
    const auto plugin = plugins[i];
    if (auto* able = dynamic_cast<Ability*>(plugin.Get()))
      engine::World::Current().Guard([&] { call(*able); });
  }
}

// Asks all plug-ins, one after another. The result has a member for each plug-in that answered true, with all
// that the plug-in appended; there is no result when none did.
template <class Ability = app::ExtraSpinActionsParserAbstract, class Ask>
std::shared_ptr<app::IAction> Collect(const Plugins& plugins, const Ask& ask) {
  std::shared_ptr<app::SpinAnimationInARow> result;
  ForEach<Ability>(plugins, [&](Ability& plugin) {
    auto actions = std::make_shared<app::SpinAnimationInARow>();
    if (!ask(plugin, *actions)) return;
    if (!result) result = std::make_shared<app::SpinAnimationInARow>();
    result->AppendAction(std::move(actions));
  });
  return result;
}

}  // namespace slot_machine
