#pragma once

#include "TreasureHuntPresenter.h"
#include "engine/sound/AudioClip.h"
#include "events/inventory/InventoryViews.h"
#include "events/kit/EventView.h"

namespace events::treasure_hunt {

// On the tab of the panel: how many spades there are. New ones rise from it.
class TreasureHuntInfoHintArrow : public engine::Component {
 public:
  void Show(int item);
  void ShowItemReward(int64_t amount);

  engine::Ref<inventory::InventoryItemView> itemView;
  engine::Ref<engine::TextMesh> flyUpItem;
  DESCRIBE(TreasureHuntInfoHintArrow, (Component), itemView, flyUpItem)
};

// The hunt in a slot: spins fill a bar, and a full one brings a spade.
class TreasureHuntInfoHint : public EventHintPage {
 public:
  void Show(TimedEvent& event) override;

  engine::Ref<TreasureHuntInfoHintArrow> arrowView;
  engine::Ref<engine::ITextView> messageLabel;
  engine::Ref<ui::ProgressWithEffects> progress;
  engine::Ref<engine::SceneObject> fastFortune;  // in place of the message, while there is a hurry
  engine::Ref<ui::BaseTimer> fastFortuneTimer;
  engine::Ref<engine::ITextView> fastFortuneLabel;
  engine::Ref<engine::AudioClip> progressFullSound;
  DESCRIBE(TreasureHuntInfoHint, (EventHintPage), arrowView, messageLabel, progress, fastFortune,
           fastFortuneTimer, fastFortuneLabel, progressFullSound)

 protected:
  void Refresh() override;

 private:
  void OnNews();
  std::string Message() const;
  const TreasureHuntEventConfig& Now() const;

  TreasureHuntInfoHintConfig _shown;
  engine::Connection _news;
};

// In the bank: all that the hunt can bring.
class TreasureHuntBankBanner : public EventViewOf<TreasureHuntPresenter> {
 public:
  engine::Ref<engine::ITextView> maxCoinsLabel;
  DESCRIBE(TreasureHuntBankBanner, (EventViewOf), maxCoinsLabel)

 protected:
  void Update(const TreasureHuntEventConfig& now) override;
};

}  // namespace events::treasure_hunt
