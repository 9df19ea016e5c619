#pragma once

#include <deque>

#include "app/jackpots/IJackpotData.h"
#include "app/slot/NotificationsActionsAbstractParser.h"
#include "engine/picture/ITextView.h"
#include "engine/picture/SpriteRenderer.h"
#include "ui/WebPicture.h"
#include "ui/hints/BaseHintView.h"

namespace events::jackpots {

using Jackpot = std::shared_ptr<const app::IJackpotData>;

// Tells who has won a jackpot, on a card over the slot's name.
class JackpotPopup : public ui::BaseHintView {
 public:
  virtual void SetData(const app::IJackpotData& jackpot);  // that has a winner

  engine::Ref<engine::SpriteRenderer> slotIcon;
  engine::Ref<ui::WebPicture> avatar;
  engine::Ref<engine::ITextView> winnerNameLabel, rewardLabel;
  std::string defaultNameKey;  // for a winner of whom nothing is known
  DESCRIBE(JackpotPopup, (BaseHintView), slotIcon, avatar, winnerNameLabel, rewardLabel, defaultNameKey)

 protected:
  void ShowHint() override { PlayHint(); }
};

// Has one card for all, and shows them one after another, once nothing holds them back.
class JackpotPopupManager : public engine::Component {
 public:
  void ShowJackpot(Jackpot jackpot) { _jackpotsToShow.push_back(std::move(jackpot)); }

  engine::Ref<JackpotPopup> popup;
  void OnUpdate() override;
  DESCRIBE(JackpotPopupManager, (Component), popup)

 private:
  std::deque<Jackpot> _jackpotsToShow;
};

// Reads what spins tell of the jackpots. One that the player wins is celebrated once the spin is over; free
// spins go on, and there a card tells of it.
class JackpotNotificationParser : public app::NotificationsActionsAbstractParser {
 public:
  std::shared_ptr<app::IAction> TryParse(const app::INotificationsContainer& notifications,
                                         engine::Ref<app::ISlotMachine> slotMachine) override;

  engine::Ref<JackpotPopupManager> popups;
  void OnCreate() override;
  DESCRIBE(JackpotNotificationParser, (NotificationsActionsAbstractParser), popups)
};

}  // namespace events::jackpots
