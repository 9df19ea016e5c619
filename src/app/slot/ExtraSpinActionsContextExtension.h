#pragma once

#include <functional>

#include "ISlotMachine.h"
#include "engine/Component.h"

// Shorter ways to append actions. Each gives back where to go on appending:
//
//   AppendSerial(context).AppendAction(fly);
//   AppendAction(AppendWaitForSeconds(context, this, 0.5), [] { ... });
namespace app::ExtraSpinActionsContextExtension {

using Context = IExtraSpinActionsContext;
using Owner = engine::Ref<engine::Component>;

Context& AppendAction(Context& context, std::function<void()> action);
Context& AppendAction(Context& context, Owner owner, std::function<engine::Task<>()> coroutineProvider);
Context& AppendSerial(Context& context);    // a sequence, which lives as long as what it is appended to
Context& AppendParallel(Context& context);  // a group
Context& AppendWaitForSeconds(Context& context, Owner owner, double seconds);
Context& AppendAnimateIcons(Context& context, engine::Ref<ISlotMachine> machine, Owner owner, int iconId);
// The icon is the one that stands there when the action plays.
Context& AppendAnimateIcon(Context& context, engine::Ref<ISlotMachine> machine, Owner owner,
                           ItemLocation location);

}  // namespace app::ExtraSpinActionsContextExtension
