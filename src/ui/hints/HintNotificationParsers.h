#pragma once

#include "HintView.h"
#include "app/rewards/LevelUpNotificationHandler.h"
#include "engine/picture/SpriteRenderer.h"

namespace ui {

// Explains something that a new level brings, as a step of the spin that has brought it.
class HintNotificationParser : public app::LevelUpNotificationHandler {
 public:
  engine::Ref<HintView> hint;
  std::shared_ptr<app::IAction> TryProcessLevelUp(const app::LevelUpToProcess& levelUpToProcess) override;
  DESCRIBE(HintNotificationParser, (LevelUpNotificationHandler), hint)

 protected:
  // False when the level brings nothing of the kind.
  virtual bool Fill(const framework::JsonObject& level) = 0;
};

// How many levels it takes to the next slot, with that slot's picture.
class NextSlotHintNotificationParser : public HintNotificationParser {
 public:
  engine::Ref<engine::SpriteRenderer> icon;
  engine::Ref<engine::TextMesh> descriptionLabel;
  std::string descriptionKey = "next_slot_hint";
  DESCRIBE(NextSlotHintNotificationParser, (HintNotificationParser), icon, descriptionLabel, descriptionKey)

 protected:
  bool Fill(const framework::JsonObject& level) override;
};

// The same to the next journey.
class NewJourneyHintNotificationParser : public HintNotificationParser {
 public:
  engine::Ref<engine::TextMesh> descriptionLabel;
  std::string descriptionKey = "new_journey_hint";
  DESCRIBE(NewJourneyHintNotificationParser, (HintNotificationParser), descriptionLabel, descriptionKey)

 protected:
  bool Fill(const framework::JsonObject& level) override;
};

// Collections are open from this level on.
class CollectionsOpenHintNotificationParser : public HintNotificationParser {
 public:
  DESCRIBE(CollectionsOpenHintNotificationParser, (HintNotificationParser))

 protected:
  bool Fill(const framework::JsonObject& level) override;
};

// All of these that a slot's display has, one after another.
class HintNotificationParsers : public engine::Component {
 public:
  std::vector<engine::Ref<HintNotificationParser>> parsers;
  std::shared_ptr<app::IAction> ParseLevelUp(const app::LevelUpToProcess& levelUpToProcess) const;
  DESCRIBE(HintNotificationParsers, (Component), parsers)
};

}  // namespace ui
