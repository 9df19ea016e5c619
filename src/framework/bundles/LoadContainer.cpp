/*
 * Joins several loaders into one. The constructor listens to each of them, their reports land in
 * OnObjectLoaded, and the container raises its own event when the last one is done. The two
 * StartLoad methods run them side by side or in turn.
 */
#include "LoadContainer.h"

#include <algorithm>
#include <numeric>

namespace framework {

LoadContainer::LoadContainer(Loaders waitObjects, std::vector<float> weights)
    : _waitObjects(std::move(waitObjects)), _weights(std::move(weights)) {
  if (_weights.empty()) _weights.assign(_waitObjects.size(), 1);
  _sumWeight = std::accumulate(_weights.begin(), _weights.end(), 0.0f);
  for (const auto& loader : _waitObjects)
    _connections += loader->OnLoaded.Connect([this](ILoader& loaded) { OnObjectLoaded(loaded); });
}

bool LoadContainer::IsDone() const {
  return std::ranges::all_of(_waitObjects, [](const auto& loader) { return loader->IsDone(); });
}

float LoadContainer::Progress() const {
  // Weights that add up to zero can't be divided by, so progress then jumps from 0 to 1.
  if (_sumWeight <= 0) return IsDone() ? 1 : 0;
  float progress = 0;
  for (size_t i = 0; i < _waitObjects.size(); ++i) progress += _waitObjects[i]->Progress() * _weights.at(i);
  return progress / _sumWeight;
}

// Several loaders may be done before the first of them reports.
void LoadContainer::OnObjectLoaded(ILoader&) {
  if (IsDone() && !std::exchange(_isReported, true)) OnLoaded.Fire(*this);
}

void ParallelLoadContainer::StartLoad() {
  // Loops over a copy, because a loader that finishes at once may lead a listener to drop this
  // container.
  for (const auto& loader : Loaders(_waitObjects)) loader->StartLoad();
}

void QueueLoadContainer::StartLoad() { _waitObjects.at(0)->StartLoad(); }

void QueueLoadContainer::OnObjectLoaded(ILoader& loader) {
  // The index moves first, as the next loader may finish inside its StartLoad and come back here.
  if (++_curLoadIndex < _waitObjects.size())
    _waitObjects[_curLoadIndex]->StartLoad();
  else
    LoadContainer::OnObjectLoaded(loader);
}

}  // namespace framework
