/*
 * Measures where a spin stands in its chain by walking the links in one direction until they end.
 */
#include "ISlotMachineSpinParameters.h"

namespace app::SlotMachineSpinParametersExtension {

using Follow = ISlotMachineSpinParameters::Link (ISlotMachineSpinParameters::*)() const;

// The starting spin isn't counted: in a chain of three, the middle one gives 1 either way. The
// links must end in null.
static int CountLinks(const ISlotMachineSpinParameters& parameters, Follow follow) {
  int count = 0;
  for (auto link = (parameters.*follow)(); link; link = (*link.*follow)()) ++count;
  return count;
}

int GetRespinNumber(const ISlotMachineSpinParameters& parameters) {
  return CountLinks(parameters, &ISlotMachineSpinParameters::Previous);
}
int GetRespinLeft(const ISlotMachineSpinParameters& parameters) {
  return CountLinks(parameters, &ISlotMachineSpinParameters::NextReSpin);
}

}  // namespace app::SlotMachineSpinParametersExtension
