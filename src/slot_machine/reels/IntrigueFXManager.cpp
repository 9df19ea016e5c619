/*
 * Puts a copy of one particle effect over each reel and plays or stops it by the reel's number.
 * OnStart must have made the copies first. Stop only leaves a mark, which the next OnUpdate
 * carries out.
 */
#include "IntrigueFXManager.h"

#include "framework/scene/GameObjectUtils.h"
#include "framework/values/Errors.h"

namespace slot_machine {

REGISTER(IntrigueFX)
REGISTER(IntrigueFXManager)

void IntrigueFX::Play() {
  for (const auto& particles : particleSystems) particles->Play();
}

void IntrigueFX::Stop() {
  for (const auto& particles : particleSystems) particles->Stop();
}

void IntrigueFXManager::OnStart() {
  for (const auto& root : reelsFXRoots) {
    auto& fx = framework::GameObjectUtils::AddChild(*root, *fxPrefab, true, true);
    fx.Stop();
    _fxInstances.push_back({&fx});
  }
}

void IntrigueFXManager::OnUpdate() {
  // The exchange clears the mark, so a stop is carried out once.
  for (auto& [fx, hasToStop] : _fxInstances)
    if (std::exchange(hasToStop, false)) fx->Stop();
}

void IntrigueFXManager::Play(int reelNumber) {
  if (_fxInstances.empty()) throw framework::InvalidOperationError("Intrigue FX Manager is not inited");
  auto& [fx, hasToStop] = Find(reelNumber, "(StartFX)There is no such reel: ");
  // Takes back a stop from the same frame: Stop(2) and then Play(2) leaves the effect playing.
  hasToStop = false;
  fx->Play();
}

void IntrigueFXManager::Stop(int reelNumber) {
  Find(reelNumber, "(StopFX)There is no such reel: ").hasToStop = true;
}

IntrigueFXManager::ReelFX& IntrigueFXManager::Find(int reelNumber, const char* error) {
  if (reelNumber < 0 || reelNumber >= int(_fxInstances.size()))
    throw framework::ArgumentError(error + std::to_string(reelNumber));
  return _fxInstances[size_t(reelNumber)];
}

}  // namespace slot_machine
