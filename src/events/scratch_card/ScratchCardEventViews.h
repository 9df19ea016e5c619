#pragma once

#include "ScratchCardEvent.h"
#include "commerce/bank/BankWindowSlot.h"
#include "events/kit/CollectingHintPage.h"
#include "ui/dialogs/ThanksWindow.h"

namespace events::scratch_card {

// The event in a slot: spins fill a bar that brings crystals. The panel's tab tells how many.
class ScratchCardEventInfoHint : public CollectingHintPage {
 public:
  engine::Ref<engine::ITextView> crystalsLabel, crystalsTailLabel, messageLabel;
  engine::Ref<engine::SceneObject> greenButton, blueButton;  // with enough crystals for a card, and without
  engine::Ref<engine::TextMesh> messageHint;                 // says the same at the tab, after the first spin
  float messageHintShowLength = 4;                           // seconds
  DESCRIBE(ScratchCardEventInfoHint, (CollectingHintPage), crystalsLabel, crystalsTailLabel, messageLabel,
           greenButton, blueButton, messageHint, messageHintShowLength)

 protected:
  void Refresh() override;
  SpinCollection Collected() const override;

 private:
  void ShowMessageHint(const std::string& text);

  std::optional<int64_t> _firstExp;
  bool _wasMessageShown = false;
};

// Crystals that come with something else.
class ScratchCardEventCrystalView : public engine::Component {
 public:
  engine::Ref<engine::ITextView> countLabel;
  DESCRIBE(ScratchCardEventCrystalView, (Component), countLabel)
};

// On a card of the bank.
class BankWindowSlotScratchCardEventCrystalController : public commerce::AbstractBankWindowSlotComponent {
 public:
  void UpdateData(const app::BankCard& card) override;
  DESCRIBE(BankWindowSlotScratchCardEventCrystalController, (AbstractBankWindowSlotComponent))
};

// In the window that thanks for a purchase. They are the player's by then.
class ThanksWindowScratchCardEventIconsProvider : public ui::ThanksWindowDonateAdditionalIconsProvider {
 public:
  engine::Task<engine::Ref<engine::SceneObject>> AddIcon(std::shared_ptr<const app::BankCard> card,
                                                         engine::Ref<engine::SceneObject> row) override;
  DESCRIBE(ThanksWindowScratchCardEventIconsProvider, (ThanksWindowDonateAdditionalIconsProvider))
};

}  // namespace events::scratch_card
