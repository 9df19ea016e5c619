#pragma once

#include "engine/motion/Animator.h"
#include "slot_machine/icons/SlotReelItemFactory.h"

namespace themes::bookofra {

// A book as large as the reels. It opens, shows an icon, and closes.
class BookOfRaBook : public engine::Component {
 public:
  engine::Task<> Show(int iconId);

  engine::Ref<engine::Animator> animator;
  engine::Ref<engine::SceneObject> resultItemRoot;
  engine::Ref<slot_machine::SlotReelItemFactory> itemsFactory;
  float openAnimationLength = 1.6f, waitTime = 1, closeAnimationLength = 0.58f;  // seconds
  DESCRIBE(BookOfRaBook, (Component), animator, resultItemRoot, itemsFactory, openAnimationLength, waitTime,
           closeAnimationLength)
};

}  // namespace themes::bookofra
