/*
 * Lets a theme plug in its own celebrations: the scene pairs names with SlotEmotion components,
 * and the provider hands a request for a name to the component beside it.
 */
#pragma once

#include <vector>

#include "slot_machine/machine/AbstractSlotEmotionsProvider.h"

namespace slot_machine {

// A celebration of a theme's own.
class SlotEmotion : public engine::Component {
 public:
  using Action = AbstractSlotEmotionsProvider::Action;
  using Parameters = AbstractSlotEmotionsProvider::Parameters;

  virtual Action GetEmotion(Parameters parameters) = 0;
  DESCRIBE(SlotEmotion, (Component))
};

// Has those that the scene lists.
class SlotEmotionsProvider : public AbstractSlotEmotionsProvider {
 public:
  struct Emotion {
    std::string name;
    engine::Ref<SlotEmotion> emotion;
    DESCRIBE(Emotion, (), name, emotion)
  };

  Action GetEmotion(const std::string& name, Parameters parameters) override;

  // The lookup stops at the first match, so a later entry with the same name is never reached.
  std::vector<Emotion> emotions;
  DESCRIBE(SlotEmotionsProvider, (AbstractSlotEmotionsProvider), emotions)
};

}  // namespace slot_machine
