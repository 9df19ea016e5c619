/*
 * Draws the road on the map: lamps at its stops, the hero's way between them, and the night around
 * the lights. Levels count from 1 and path parts from 0, and PartTo translates between them for
 * placing the hero and for walking. MoveHeroToStart followed by PlayAnim shows one step of the
 * journey, while MoveHeroToLevel shows its result at once.
 */
#include "JourneyRoad.h"

#include <algorithm>

#include "app/slot_list/SlotGameSlotsInfo.h"
#include "framework/log/Log.h"

namespace events::journey {

using namespace engine;

REGISTER(JourneyEventMapItem)
REGISTER(JourneyEventPathAnimation)
REGISTER(JourneyNight)

void JourneyEventMapItem::Show(State state) { animator->Play(std::string(NameOf(state))); }

// The trigger's name is made from the enum's, as "ToReady" from Ready, so renaming a state breaks
// the animator.
void JourneyEventMapItem::Become(State state) { animator->SetTrigger("To" + std::string(NameOf(state))); }

void JourneyEventMapItem::ShowSlot(const std::string& slot, bool isReached) {
  const app::SlotInfo* const info = app::SlotGameSlotsInfo::Current().GetInfo(slot);
  // The poster is hidden both for an unknown slot and when its icon can't be shown.
  poster->Owner().SetActive(info && poster->ShowNamed(info->iconName));
  poster->grey = isReached ? 0 : 1;
}

// The part that leads to a stop; the first stop has none, and lies at the beginning of the second one's.
static size_t PartTo(int level) { return size_t(std::max(level, 2) - 2); }

// Level 3 takes part 1, while levels 1 and 2 share part 0. A level beyond the last part makes at()
// throw.
std::vector<Vector2> JourneyEventPathAnimation::PointsTo(int level) const {
  std::vector<Vector2> points;
  for (const SceneObject* point : pathParts.at(PartTo(level))->Children())
    points.push_back(point->transform.Position().Flat());
  return points;
}

void JourneyEventPathAnimation::ShowWalked(int level) {
  // Part 0 leads to stop 2, hence the offset: at level 3 the dots of parts 0 and 1 are lit and
  // part 2 stays dark.
  for (size_t part = 0; part < pathParts.size(); ++part)
    for (const SceneObject* point : pathParts[part]->Children())
      if (SceneObject* const dot = point->FindChild("On")) dot->SetActive(int(part) + 2 <= level);
}

void JourneyEventPathAnimation::MoveHeroToLevel(int level) {
  const auto points = PointsTo(level);
  hero->SetToPos(level < 2 ? points.front() : points.back());
  ShowWalked(level);
}

// Leaves the dots of the part still to be walked dark, for PlayAnim to light them one by one.
void JourneyEventPathAnimation::MoveHeroToStart(int level) {
  hero->SetToPos(PointsTo(level).front());
  ShowWalked(level - 1);
}

Task<> JourneyEventPathAnimation::PlayAnim(int level) {
  if (level < 2)
    co_return framework::Log::Error("Journey level is too low for path animation, level: {0}", level);
  // The same children in the same order as in PointsTo, so a point's index also finds its dot.
  const auto dots = pathParts.at(PartTo(level))->Children();
  const auto lightDot = [dots](size_t point) {
    if (SceneObject* const dot = dots.at(point)->FindChild("On")) dot->SetActive(true);
  };
  co_await hero->SetPathAndGo(PointsTo(level), lightDot);
}

void JourneyNight::OnLateUpdate() {
  constexpr float softness = 1.3f;  // of a light's edge, by its reach
  // Built anew each time, since lights move and go out.
  _holes.clear();
  for (const auto& light : lights) {
    const float reach = light->transform.Scale().x;
    if (!light->IsActiveInHierarchy() || reach <= 0) continue;
    const Vector3 place = cover->Owner().transform.ToLocal(light->transform.WorldPosition());
    // A light with a scale of 2 is given the radii 2 and 2.6, in the cover's own coordinates.
    _holes.push_back({place.Flat(), reach, reach * softness});
  }
  cover->holes = _holes;
}

}  // namespace events::journey
