#include "FeatureStrip.h"

#include <algorithm>

#include "engine/SceneObject.h"

namespace lobby {

REGISTER(FeatureStrip)
REGISTER(FeatureCall)

void FeatureStrip::OnUpdate() {
  if (_features.size() != Owner().ChildCount()) {
    const auto children = Owner().Children();
    _features.assign(children.begin(), children.end());
    _areShown.assign(children.size(), false);
    _calls = Owner().FindAll<FeatureCall>(engine::SceneObject::Among::All);
  }
  const float room = viewingCamera->View().Size().x - 2 * margin;
  bool hasChanged = std::exchange(_room, room) != room;
  for (size_t i = 0; i < _features.size(); ++i) {
    const bool isShown = _features[i] && _features[i]->IsActive();
    hasChanged |= isShown != _areShown[i];
    _areShown[i] = isShown;
  }
  if (hasChanged) LayOut(room);
  int calls = 0;
  for (const auto& call : _calls)
    if (call && call->Owner().IsActiveInHierarchy()) call->mark->SetActive(++calls <= mostCalls);
}

void FeatureStrip::LayOut(float room) {
  const auto count = float(std::ranges::count(_areShown, true));
  const float cell = std::min(cellWidth, room / std::max(count, 1.f));
  const float scale = std::min(1.f, cell / leastCellWidth);
  Owner().transform.SetScale(scale);
  float x = (1 - count) / 2 * cell / scale;
  for (size_t i = 0; i < _features.size(); ++i) {
    if (!_areShown[i]) continue;
    _features[i]->transform.SetPosition(engine::Vector2(x, 0));
    x += cell / scale;
  }
}

}  // namespace lobby
