#pragma once

#include "app/slot/ISlotMachine.h"
#include "engine/SceneObject.h"
#include "engine/sound/AudioClip.h"

namespace themes::bookofra {

// Turns icons of the reels into others, each in a flash of gold.
class BookOfRaGoldIconAppearAnimation : public engine::Component {
 public:
  using Machine = engine::Ref<app::ISlotMachine>;

  // One after another; `co_await` waits for the last.
  engine::Task<> Replace(Machine machine, std::vector<app::ItemLocation> cells, int newItemId,
                         float delayBetween);

  engine::Ref<engine::SceneObject> fXPrefab;
  float goldIconDelay = 0.2f;    // seconds until the new icon is there
  float animationLength = 0.7f;  // seconds
  engine::Ref<engine::AudioClip> sound;
  DESCRIBE(BookOfRaGoldIconAppearAnimation, (Component), fXPrefab, goldIconDelay, animationLength, sound)

 private:
  engine::Task<> ReplaceOne(Machine machine, app::ItemLocation cell, int newItemId, float delay);
};

}  // namespace themes::bookofra
