/*
 * Builds actions and appends them to a context. The plain helpers return the context they were
 * given and the group helpers the new group, so a chained call lands beside the last action or
 * inside the group. Nothing plays here: the lambdas keep their arguments by value until the
 * action's turn comes.
 */
#include "ExtraSpinActionsContextExtension.h"

#include "ActionExtension.h"
#include "Actions.h"
#include "AnimateIcons.h"
#include "SpinAnimationAtOnce.h"
#include "SpinAnimationInARow.h"

namespace app::ExtraSpinActionsContextExtension {

using engine::Ref;
using engine::Task;

static void RequireOwner(const Owner& owner) {
  if (!owner) throw framework::ArgumentNullError("owner");
}

Context& AppendAction(Context& context, std::function<void()> action) {
  if (!action) throw framework::ArgumentNullError("action");
  context.AppendAction(std::make_shared<AnonymousAction>(std::move(action)));
  return context;
}

Context& AppendAction(Context& context, Owner owner, std::function<Task<>()> coroutineProvider) {
  RequireOwner(owner);
  context.AppendAction(std::make_shared<CoroutineAction>(std::move(coroutineProvider), std::move(owner)));
  return context;
}

template <class Group>
static Context& AppendGroup(Context& context) {
  // The context is given a share in the group, and the reference returned is good only while
  // something holds such a share.
  const auto group = std::make_shared<Group>();
  context.AppendAction(group);
  return *group;
}
Context& AppendSerial(Context& context) { return AppendGroup<SpinAnimationInARow>(context); }
Context& AppendParallel(Context& context) { return AppendGroup<SpinAnimationAtOnce>(context); }

// A function of its own, since a coroutine keeps copies of its parameters, while a coroutine
// lambda would lose its captures with the lambda object.
static Task<> Wait(double seconds) { co_await engine::Seconds(seconds); }

Context& AppendWaitForSeconds(Context& context, Owner owner, double seconds) {
  return AppendAction(context, std::move(owner), [seconds] { return Wait(seconds); });
}

Context& AppendAnimateIcons(Context& context, Ref<ISlotMachine> machine, Owner owner, int iconId) {
  context.AppendAction(std::make_shared<AnimateIcons>(std::move(owner), std::move(machine), iconId));
  return context;
}

// Parameters are taken by value so that they last across the wait.
static Task<> AnimateIcon(Ref<ISlotMachine> machine, ItemLocation location) {
  co_await ActionExtension::PlayAndWaitForCompletionSafe(machine->GetItem(location)->GetAnimation());
}

Context& AppendAnimateIcon(Context& context, Ref<ISlotMachine> machine, Owner owner, ItemLocation location) {
  return AppendAction(context, std::move(owner),
                      [machine, location] { return AnimateIcon(machine, location); });
}

}  // namespace app::ExtraSpinActionsContextExtension
