#pragma once

#include "engine/picture/DarkCover.h"
#include "engine/picture/SpriteRenderer.h"
#include "events/kit/HolidayEventsMapHero.h"

namespace events::journey {

// A lamp at a stop of the road, with a picture of the slot that is played there.
class JourneyEventMapItem : public engine::Component {
 public:
  enum class State { Closed, Ready, Complete };
  void Show(State state);    // at once
  void Become(State state);  // before the player's eyes
  void ShowSlot(const std::string& slot, bool isReached);
  void Press() { engine::Fire(onPress); }
  std::function<void()> onPress;

  engine::Ref<engine::Animator> animator;  // "Closed", "Ready", "Complete", "ToReady", "ToComplete"
  engine::Ref<engine::SpriteRenderer> poster;
  DESCRIBE(JourneyEventMapItem, (Component), animator, poster, Press)
};

// The way from each stop to the next: below each part stand its points, from one stop to the other, with a
// dot at each that lights up when it is walked.
class JourneyEventPathAnimation : public engine::Component {
 public:
  void MoveHeroToLevel(int level);     // at once
  void MoveHeroToStart(int level);     // to the stop before it
  engine::Task<> PlayAnim(int level);  // walks there

  engine::Ref<HolidayEventsMapHero> hero;
  std::vector<engine::Ref<engine::SceneObject>> pathParts;
  DESCRIBE(JourneyEventPathAnimation, (Component), hero, pathParts)

 private:
  std::vector<engine::Vector2> PointsTo(int level) const;
  void ShowWalked(int level);
};

// Night over the map, but for what lamps and the hero's lantern shine on: as far as each one's scale.
class JourneyNight : public engine::Component {
 public:
  engine::Ref<engine::DarkCover> cover;
  std::vector<engine::Ref<engine::SceneObject>> lights;
  void OnLateUpdate() override;
  DESCRIBE(JourneyNight, (Component), cover, lights)

 private:
  std::vector<engine::DarkCover::Hole> _holes;
};

DESCRIBE_ENUM(JourneyEventMapItem::State, Closed, Ready, Complete)

}  // namespace events::journey
