/*
 * Lines up objects in a row or a column by their measured bounds. ForceAlign starts a task that
 * aligns, after a delay if there is one, and may repeat; a changed text only sets _isDue, so
 * several changes in a frame lead to one Align in the late update. Align has Measure collect the
 * parts that are on, adds up their length, shrinks the owner if need be and places one part after
 * the other.
 */
#include "AlignObjects.h"

#include <algorithm>

#include "engine/picture/TextMesh.h"
#include "framework/log/Log.h"
#include "ui/FitText.h"

namespace ui {

using namespace engine;

REGISTER(AlignObjects)

struct AlignObjects::Part {
  SceneObject& object;
  Ref<TextMesh> text;
  Rect bounds;  // from its own place, in the space of the aligner
};

void AlignObjects::ForceAlign() {
  // A repeating task would otherwise go on beside the new one.
  StopTasks();
  if (Owner().IsActiveInHierarchy()) Run(AlignByTime());
}
Task<> AlignObjects::AlignByTime() {
  if (alignAfter > 0) co_await Seconds(alignAfter);
  Align();
  while (repeatEvery > 0) {
    co_await Seconds(repeatEvery);
    Align();
  }
}

void AlignObjects::WaitAndForceAlign() { Run(AlignInNextFrame()); }
Task<> AlignObjects::AlignInNextFrame() {
  co_await NextFrame();
  co_await EndOfFrame();
  Align();
}

void AlignObjects::OnEnable() {
  if (alignOnEnable) ForceAlign();
}
void AlignObjects::OnStart() {
  if (alignAtStart || alignOnTextFieldUpdate) ForceAlign();
}
void AlignObjects::OnLateUpdate() {
  if (_isDue) Align();
}

std::vector<AlignObjects::Part> AlignObjects::Measure() const {
  std::vector<Part> parts;
  for (const auto& object : objects) {
    if (!object) {
      framework::Log::Warning("Align script error in:{0}, object in list is NULL", Owner().name);
    } else if (object->IsActiveInHierarchy()) {
      // The inner rows come first, since their new places decide how long this part is.
      for (const auto& inner : object->FindAll<AlignObjects>()) inner->Align();  // it may get longer
      Rect bounds = FitText::BoundsOf(*object, Owner());
      const Vector2 place = Owner().transform.ToLocal(object->transform.WorldPosition()).Flat();
      // An object with nothing to measure counts as a point: it takes no length, yet still gets
      // its spacing.
      if (bounds.IsEmpty()) bounds = {place, place};
      parts.push_back({*object, object->Get<TextMesh>(), {bounds.min - place, bounds.max - place}});
    }
  }
  return parts;
}

void AlignObjects::Align() {
  const Vector3 scale = Owner().transform.WorldScale();
  // _isDue stays set while the scale is zero, so each late update tries again until there is a
  // size.
  _isDue = scale.x == 0 || scale.y == 0;
  if (_isDue) return;  // while it grows out of nothing there is nothing to measure
  const bool isRow = alignType < AlignType::Top;
  // Columns run downwards, so their length is counted along negative y.
  const auto along = [&](Vector2 point) { return isRow ? point.x : -point.y; };
  const std::vector<Part> parts = Measure();
  float length = spacing * float(parts.size() - 1);
  for (const Part& part : parts) length += std::abs(along(part.bounds.Size()));

  if (longest > 0) {
    // A length of 8 with longest at 6 gives a scale of 0.75; a row that fits gives 1. This
    // replaces the scale that the owner had.
    const float scale = std::min(1.f, longest / std::max(length, longest));
    Owner().transform.SetScale({scale, scale, 1});
  }

  float begin = 0;
  if (alignType == AlignType::Right || alignType == AlignType::Bottom) begin = -length;
  if (alignType == AlignType::Center || alignType == AlignType::Vcenter) begin = -length / 2;
  // The old connections go before the new ones are made, or a text would be heard once more after
  // each Align.
  _texts.Clear();
  for (const Part& part : parts) {
    const float size = std::abs(along(part.bounds.Size()));
    // Widths of 2, 1 and 3 with spacing 0.5 make 7, so a centred row begins at -3.5 and its parts
    // stand at -2.5, -0.5 and 2. Subtracting the centre of the bounds puts the middle of the
    // picture there, even if the object's own place is elsewhere in it.
    const float place = begin + size / 2 - along(part.bounds.Center());
    const Vector3& own = part.object.transform.Position();
    const float z = part.text ? -0.11f : -0.01f;  // letters before pictures
    part.object.transform.SetPosition(isRow ? Vector3(place, saveOppositePos ? own.y : yOffset, z)
                                            : Vector3(saveOppositePos ? own.x : 0, -place, z));
    begin += size + spacing;
    if (part.text && alignOnTextFieldUpdate)
      _texts += part.text->TextChanged.Connect([this] { _isDue = true; });
  }
}

}  // namespace ui
