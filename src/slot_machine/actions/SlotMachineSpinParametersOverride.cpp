/*
 * Wraps a spin to show it differently. Flags and neighbours are read once, at construction, but
 * the result is looked up at each call, so a later reply shows through.
 */
#include "SlotMachineSpinParametersOverride.h"

#include "engine/Event.h"
#include "framework/values/Errors.h"

namespace slot_machine {

SlotMachineSpinParametersOverride::SlotMachineSpinParametersOverride(Link parameters)
    : _parameters(std::move(parameters)) {
  if (!_parameters) throw framework::ArgumentNullError("parameters");
  _isFreeSpin = _parameters->IsFreeSpin();
  _isReSpin = _parameters->IsReSpin();
  _needControlReels = _parameters->NeedControlReels();
  _previous = _parameters->Previous();
  _nextReSpin = _parameters->NextReSpin();
}

void SlotMachineSpinParametersOverride::MakeRequest(const framework::JsonObject&, OnSpin onSuccess, OnError) {
  // Reports success at once with a null response, which the callback must be ready for.
  engine::Fire(onSuccess, nullptr);
}

std::shared_ptr<const app::SlotSpinResult> SlotMachineSpinParametersOverride::GetSpinResult() const {
  // The replacement wins even before the wrapped spin has its answer.
  if (_spin) return _spin;
  return _parameters->DataAreArrived() ? _parameters->Spin() : nullptr;
}

}  // namespace slot_machine
