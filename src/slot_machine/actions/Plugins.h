#pragma once

#include <vector>

#include "app/slot/ExtraSpinActionsParserAbstract.h"
#include "app/slot/SpinAnimationInARow.h"
#include "engine/World.h"

namespace slot_machine {

// Plug-ins in the order in which they are asked.
using Plugins = std::vector<engine::Ref<app::ExtraSpinActionsParserAbstract>>;

// Calls those that have the ability. An error of one is reported and ends its own call only.
template <class Ability, class Plugin, class Call>
void ForEach(const std::vector<engine::Ref<Plugin>>& plugins, const Call& call) {
  for (size_t i = 0; i < plugins.size(); ++i) {  // one may add others
    const auto plugin = plugins[i];
    if (auto* able = dynamic_cast<Ability*>(plugin.Get()))
      engine::World::Current().Guard([&] { call(*able); });
  }
}

// What they append when they are asked, one after another, each one's own as a member; nothing when none
// answers that it has something.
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
