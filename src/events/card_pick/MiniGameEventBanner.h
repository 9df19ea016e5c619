#pragma once

#include "MiniGameEvent.h"
#include "events/kit/EventView.h"
#include "ui/dialogs/ThanksWindow.h"

namespace events::card_pick {

// Tells in lobby and bank how many games the player has, or how long it takes until the next one.
class MiniGameEventBanner : public EventViewOf<MiniGameEvent> {
 public:
  engine::Ref<engine::SceneObject> readyView;
  engine::Ref<ui::BaseTimer> timerToStart;
  engine::Ref<engine::SceneObject> turnsSign;
  engine::Ref<engine::ITextView> turnsLabel;
  DESCRIBE(MiniGameEventBanner, (EventViewOf), readyView, timerToStart, turnsSign, turnsLabel)

 protected:
  void Update(const MiniGameEventConfig& now) override;
};

// Shows with the purchase of a continuation that the game goes on.
class ThanksWindowMiniGameEventIconsProvider : public ui::ThanksWindowDonateAdditionalIconsProvider {
 public:
  engine::Task<engine::Ref<engine::SceneObject>> AddIcon(std::shared_ptr<const app::BankCard> card,
                                                         engine::Ref<engine::SceneObject> row) override;
  DESCRIBE(ThanksWindowMiniGameEventIconsProvider, (ThanksWindowDonateAdditionalIconsProvider))
};

}  // namespace events::card_pick
