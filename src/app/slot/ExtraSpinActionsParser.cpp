/*
 * Reads one array of a spin's extra data, opens a serial or parallel group in the context and
 * appends one parsed action per element, in array order.
 */
#include "ExtraSpinActionsParser.h"

#include "ExtraSpinActionsContextExtension.h"

namespace app {

bool ExtraSpinActionsParser::TryParse(const SpinInfo& info, IExtraSpinActionsContext& context) {
  const auto& extra = info.spin->extra;
  const auto elements = extra ? extra.GetArray(ExtraFieldName()) : nullptr;
  // Without the array nothing is appended; an empty array still adds an empty group and answers
  // true.
  if (!elements) return false;
  IExtraSpinActionsContext& group = InARow() ? ExtraSpinActionsContextExtension::AppendSerial(context)
                                             : ExtraSpinActionsContextExtension::AppendParallel(context);
  for (const auto& element : elements.AsObjects()) group.AppendAction(Parse(element, info));
  return true;
}

}  // namespace app
