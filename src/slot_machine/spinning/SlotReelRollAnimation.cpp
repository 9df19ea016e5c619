/*
 * Keeps the band of icons that a rolling reel moves. BeginRoll builds it around the window's
 * present place, AppendResult puts the result above it and tells where to stop, and Rest ends the
 * roll. The steps share the visual, so a thinner that one of them sets is taken off again before
 * it returns.
 */
#include "SlotReelRollAnimation.h"

#include "engine/World.h"

namespace slot_machine {

using engine::Vector3;

SlotReelRollAnimation::Band::Band(SlotReelRollAnimation& settings, IReelWindowVisual& visual, int reelIndex,
                                  IReelSpinAnimationState& state)
    : _settings(&settings), _visual(&visual), _reelIndex(reelIndex), _state(&state) {}

void SlotReelRollAnimation::Band::BeginRoll() {
  const IReelWindow& window = _visual->GetWindow(0);
  // Clears the substitution of an earlier roll, which would otherwise stay when the settings have
  // none.
  _visual->SetTypeSubstitution({});
  // The rule is asked again for each id, and ids pass unchanged once it is gone.
  if (const auto& substitution = _settings->reelItemSubstitution)
    _visual->SetTypeSubstitution(
        [substitution](int id) { return substitution ? substitution->TryFindSubstituteForItem(id) : id; });
  SetupThinner(true);
  _visual->Create(window.IndexOnReel() - _settings->itemsAbove,
                  _settings->itemsAbove + _settings->itemsBelow + window.WindowSize(), 0);
  _visual->reelThinner = nullptr;
  _visual->loopRotation = _settings->loopRotation;
  _visual->position = {};
}

// Only the icons that rush by may be changed.
void SlotReelRollAnimation::Band::SetupThinner(bool isUsed) {
  const auto thinner = _settings->GetThinner();
  if (!isUsed || !thinner) return;
  const IReelWindow& window = _visual->GetWindow(0);
  thinner->SetupNotThinnableRegion(window.ReelNumber(), window.IndexOnReel(), window.WindowSize());
  _visual->reelThinner = thinner;
}

Vector3 SlotReelRollAnimation::Band::AppendResult(int intrigueOffset) {
  const IReelWindow& window = _visual->GetWindow(0);
  const int above = _settings->itemsAbove;
  _visual->loopRotation = ReelWindowVisualLoopTotation::None;
  SetupThinner(_settings->useThinnerEverywhere);
  _visual->RemoveOffScreenItems();
  _visual->AppendIconsAbove(above + window.WindowSize(), -above);
  // Taken before the intrigue icons are added, so the returned target does not depend on them.
  const Vector3 target = ResultPosition();
  if (_state->IsIntrigue(_reelIndex)) _visual->AppendIconsAbove(above, intrigueOffset);
  _visual->reelThinner = nullptr;
  return target;
}

// Subtracts the offset of the window's row from the current position, so the answer holds only for
// the band and position of the moment.
Vector3 SlotReelRollAnimation::Band::ResultPosition() const {
  return _visual->position - _visual->GetOffsetTo(0, _visual->GetWindow(0).IndexOnReel());
}

void SlotReelRollAnimation::Band::Rest() {
  if (_settings->useThinnerOnStop) _visual->reelThinner = _settings->GetThinner();
  _visual->Rest();
  _visual->reelThinner = nullptr;
}

float SlotReelRollAnimation::Band::SpeedFactor() const {
  return _state->IsIntrigue(_reelIndex) ? _settings->intrigueSpeed : 1;
}

float SlotReelRollAnimation::Roll::FrameSeconds() const {
  return float(ContainingObject().GetWorld().Now().smooth);
}

}  // namespace slot_machine
