/*
 * Cuts holes into the dark cover for the objects in targets, and takes the touches that miss what
 * may be tapped. Each late update works out the holes anew, and a touch is judged by holes
 * computed at that moment. A target's place goes from its own camera's world through the screen
 * into the world of the cover.
 */
#include "TutorialSpotlight.h"

#include <algorithm>

#include "engine/picture/Camera.h"
#include "engine/touch/CircleCollider.h"

namespace lobby {

using namespace engine;

REGISTER(TutorialSpotlight)

namespace {

// From the world as one object's camera shows it to that of another's, at the same place of the screen.
class Passage {
 public:
  Passage(const SceneObject& from, const SceneObject& to)
      : _from(Camera::Showing(from.GetWorld(), from.layer)), _to(Camera::Showing(to.GetWorld(), to.layer)) {}

  Vector2 Lead(const Vector3& point) const {
    return IsNeeded() ? _to->ToWorld(_from->ToScreen(point), 0).Flat() : point.Flat();
  }
  float Scale() const { return IsNeeded() ? _to->PixelSize() / _from->PixelSize() : 1; }

 private:
  // Without two different cameras, points stay as they are and the scale is 1.
  bool IsNeeded() const { return _from && _to && _from != _to; }

  const Ref<Camera> _from, _to;
};

Ref<Collider> LitPartOf(const SceneObject& touched) {
  for (const SceneObject* part : touched.FindTagged("tutorial.lit"))
    if (part->IsActiveInHierarchy()) return part->Get<Collider>();
  return touched.Get<Collider>();
}

}  // namespace

Rect TutorialSpotlight::AreaOf(const SceneObject& touched, const SceneObject& beside) {
  const Passage passage(touched, beside);
  const Rect area = LitPartOf(touched)->Bounds();
  return {passage.Lead(Vector3(area.min)), passage.Lead(Vector3(area.max))};
}

float TutorialSpotlight::CornerOf(const SceneObject& touched, const Rect& area) {
  constexpr float ofBoxes = 0.5f;
  const float half = std::min(area.Size().x, area.Size().y) / 2;
  // A round button gets half its shorter side. Other corners stop at 0.5: a box of 4 by 1 has 0.5,
  // one of 2 by 0.6 has 0.3.
  return touched.Get<CircleCollider>() ? half : std::min(half, ofBoxes);
}

void TutorialSpotlight::OnLateUpdate() {
  const auto cover = Owner().Get<DarkCover>();
  cover->holes.clear();
  for (const Target& target : targets)
    if (target.object) cover->holes.push_back(HoleFor(target));
}

DarkCover::Hole TutorialSpotlight::HoleFor(const Target& target) const {
  constexpr float softEdge = 0.3f;
  const SceneObject& object = *target.object;
  const Transform& here = Owner().transform;
  if (target.radius > 0) {
    const Passage passage(object, Owner());
    return {here.ToLocal(Vector3(passage.Lead(object.transform.WorldPosition()))).Flat(),
            target.radius * object.transform.WorldScale().x * passage.Scale(), softEdge};
  }
  const Rect area = AreaOf(object, Owner());
  const float corner = CornerOf(object, area);
  // The hole reaches one radius beyond its box, so the corners come off the size: 4 by 1 with
  // corners of 0.5 leaves 3 by 0.
  return {here.ToLocal(Vector3(area.Center())).Flat(), corner, softEdge,
          area.Size() - Vector2{1, 1} * (2 * corner)};
}

bool TutorialSpotlight::Covers(Vector2 point) const {
  // A target that is gone, or may only be looked at, opens nothing; with no other target the cover
  // takes the touch wherever it falls.
  return std::ranges::none_of(targets, [&](const Target& target) {
    if (!target.object || !target.letsTouch) return false;
    const DarkCover::Hole hole = HoleFor(target);
    return hole.DistanceFromBox(point) < hole.radius;
  });
}

Rect TutorialSpotlight::Outline() const { return Owner().Get<DarkCover>()->LocalBounds(); }

}  // namespace lobby
