#include "TutorialSpotlight.h"

#include <algorithm>

namespace lobby {

using namespace engine;

REGISTER(TutorialSpotlight)

void TutorialSpotlight::OnLateUpdate() {
  const auto cover = Owner().Get<DarkCover>();
  cover->holes.clear();
  for (const auto& [object, radius] : targets) {
    const Transform& place = object->transform;
    cover->holes.push_back(
        {Owner().transform.ToLocal(place.WorldPosition()).Flat(), radius * place.WorldScale().x, 0.3f});
  }
}

bool TutorialSpotlight::Covers(Vector2 point) const {
  return std::ranges::none_of(Owner().Get<DarkCover>()->holes, [point](const DarkCover::Hole& hole) {
    return (point - hole.center).Length() < hole.radius;
  });
}

Rect TutorialSpotlight::Outline() const { return Owner().Get<DarkCover>()->LocalBounds(); }

}  // namespace lobby
