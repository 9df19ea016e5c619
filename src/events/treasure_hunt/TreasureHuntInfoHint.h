#pragma once

#include "TreasureHuntPresenter.h"
#include "events/inventory/InventoryViews.h"
#include "events/kit/CollectingHintPage.h"

namespace events::treasure_hunt {

// The hunt in a slot: spins fill a bar, and a full one brings a spade. The panel's tab tells how many there
// are.
class TreasureHuntInfoHint : public CollectingHintPage {
 public:
  void Show(TimedEvent& event) override;

  engine::Ref<inventory::InventoryItemView> itemView;
  engine::Ref<engine::ITextView> messageLabel;
  engine::Ref<engine::SceneObject> fastFortune;  // in place of the message, while there is a hurry
  engine::Ref<ui::BaseTimer> fastFortuneTimer;
  engine::Ref<engine::ITextView> fastFortuneLabel;
  engine::Ref<engine::SceneObject> greenButton, blueButton;  // with a spade to dig with, and without
  DESCRIBE(TreasureHuntInfoHint, (CollectingHintPage), itemView, messageLabel, fastFortune, fastFortuneTimer,
           fastFortuneLabel, greenButton, blueButton)

 protected:
  void Refresh() override;
  SpinCollection Collected() const override;

 private:
  std::string Message() const;
  const TreasureHuntEventConfig& Now() const;

  engine::Connection _items;
};

}  // namespace events::treasure_hunt
