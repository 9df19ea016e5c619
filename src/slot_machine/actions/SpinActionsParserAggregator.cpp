/*
 * Makes a group of plug-ins act as one. The parser hooks all go through Forward, where the
 * handlers write into a context that Collect gives them and the outcome is passed on as a single
 * action. ApplyConfig and Choose hand the caller's context straight to the handlers instead, so
 * what these append isn't bundled.
 */
#include "SpinActionsParserAggregator.h"

namespace slot_machine {

using Parser = app::ExtraSpinActionsParserAbstract;

REGISTER(SpinActionsParserAggregator)

bool SpinActionsParserAggregator::Forward(Hook hook, const Info& info, Context& context) const {
  // The member pointer names the base class, but the call is still virtual: each child runs its
  // own override, and a nested aggregator forwards in its turn.
  auto actions = Collect(handlers, [&](Parser& child, Context& own) { return (child.*hook)(info, own); });
  // Without actions nothing is appended, and false tells the caller so.
  if (!actions) return false;
  context.AppendAction(std::move(actions));
  return true;
}

bool SpinActionsParserAggregator::TryParse(const Info& info, Context& context) {
  return Forward(&Parser::TryParse, info, context);
}
bool SpinActionsParserAggregator::OnSpinStart(const Info& info, Context& context) {
  return Forward(&Parser::OnSpinStart, info, context);
}
bool SpinActionsParserAggregator::OnBeforePlayLinesAnimation(const Info& info, Context& context) {
  return Forward(&Parser::OnBeforePlayLinesAnimation, info, context);
}
bool SpinActionsParserAggregator::OnStartRespin(const Info& info, Context& context) {
  return Forward(&Parser::OnStartRespin, info, context);
}
bool SpinActionsParserAggregator::OnEndRespin(const Info& info, Context& context) {
  return Forward(&Parser::OnEndRespin, info, context);
}
bool SpinActionsParserAggregator::OnSpinEnd(const Info& info, Context& context) {
  return Forward(&Parser::OnSpinEnd, info, context);
}
bool SpinActionsParserAggregator::OnEndAllRespins(const Info& info, Context& context) {
  return Forward(&Parser::OnEndAllRespins, info, context);
}
bool SpinActionsParserAggregator::OnFreeSpinsStart(const Info& info, Context& context) {
  return Forward(&Parser::OnFreeSpinsStart, info, context);
}
bool SpinActionsParserAggregator::OnFreeSpinsEnd(const Info& info, Context& context) {
  return Forward(&Parser::OnFreeSpinsEnd, info, context);
}

void SpinActionsParserAggregator::ApplyState(const Info& info) {
  ForEach<app::IExtraActionApplyState>(handlers, [&](auto& child) { child.ApplyState(info); });
}

bool SpinActionsParserAggregator::ApplyConfig(const Info& info, Context& context) {
  bool appended = false;
  // The |= doesn't short-circuit, so a handler is still called after an earlier one has returned
  // true. Answers of false, true, false give true.
  ForEach<app::IExtraActionApplyConfigWithContext>(
      handlers, [&](auto& child) { appended |= child.ApplyConfig(info, context); });
  return appended;
}

void SpinActionsParserAggregator::Choose(const Info& info, Context& context,
                                         std::shared_ptr<const app::SlotState> slotState) {
  // The state is passed as a copy of the pointer, not moved, because the next handler needs it
  // too.
  ForEach<app::IExtraActionChoose>(handlers, [&](auto& child) { child.Choose(info, context, slotState); });
}

}  // namespace slot_machine
