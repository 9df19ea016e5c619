#pragma once

#include "engine/picture/ITextView.h"
#include "lobby/hud/BaseUIComponent.h"
#include "lobby/tiles/LobbyItem.h"
#include "ui/hints/BaseHintView.h"

namespace events::jackpots {

// Counts up the jackpot of a slot, as long as it can be seen.
class JackpotView : public engine::Component {
 public:
  void SetupSlotId(const std::string& slot);

  engine::Ref<engine::ITextView> jackpotLabel;
  std::string slotId;
  void OnEnable() override;
  void OnDisable() override { _growth.Drop(); }
  DESCRIBE(JackpotView, (Component), jackpotLabel, slotId)

 private:
  void UpdateData();

  engine::Connection _growth;
};

// Shows the jackpot on a slot's tile, where there is one.
class LobbyItemJackpotView : public lobby::LobbyItemElement {
 public:
  void Setup(const app::SlotAvailabilityInfo& info, bool isComingSoon, bool noInteractionState) override;

  engine::Ref<JackpotView> jackpotView;
  DESCRIBE(LobbyItemJackpotView, (LobbyItemElement), jackpotView)

 private:
  engine::Connection _jackpots;
};

// Tells at the bet of a slot with a jackpot whether it can win that, or which is the least that can. Where
// the jackpots are those of the event, each such change is explained.
class JackpotViewInSlot : public lobby::BaseUIComponent {
 public:
  void Init(Presenter presenter) override;

  engine::Ref<engine::SceneObject> marker;
  engine::Ref<engine::SceneObject> jackpotEnableController;  // while the bet can win it
  engine::Ref<engine::ITextView> minBetLabel;
  engine::Ref<ui::BaseHintView> hint;  // explains it
  DESCRIBE(JackpotViewInSlot, (BaseUIComponent), marker, jackpotEnableController, minBetLabel, hint)

 private:
  void UpdateView();
  engine::Task<> ShowHint();

  std::optional<bool> _isJackpotBet;  // as it was shown last
};

}  // namespace events::jackpots
