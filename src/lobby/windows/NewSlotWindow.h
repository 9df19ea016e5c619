#pragma once

#include "app/rewards/LevelUpData.h"
#include "lobby/tiles/LobbyItem.h"
#include "ui/widgets/AlignObjects.h"
#include "ui/windows/WindowOf.h"

namespace lobby {

// What a new level brings besides slots: coins, packs of cards, and higher bets.
class NewSlotWindowLevelInfoView : public engine::Component {
 public:
  void ShowData(const app::LevelUpData& level);

  engine::Ref<ui::MultiLabelText> levelLabel, ticketsLabel, coinsLabel, betsLabel;
  DESCRIBE(NewSlotWindowLevelInfoView, (Component), levelLabel, ticketsLabel, coinsLabel, betsLabel)
};

struct NewSlotWindowInfo {
  app::SlotAvailabilityInfo slot;
  bool isJourney = false;  // the player can't leave the journey for the slot
  std::shared_ptr<const app::LevelUpData> levelUpData;
};

// Announces a slot that the player's new level has opened. They can download and open it from here.
class NewSlotWindow : public ui::WindowOf<ui::WindowType::NewSlotWindow, NewSlotWindowInfo> {
 public:
  engine::Ref<LobbyItem> slotItem;
  engine::Ref<NewSlotWindowLevelInfoView> levelInfoView;
  engine::Ref<engine::SceneObject> playButton;
  void OnCreate() override;
  DESCRIBE(NewSlotWindow, (WindowOf), slotItem, levelInfoView, playButton)

 protected:
  void Fill(const NewSlotWindowInfo& info) override;

 private:
  std::shared_ptr<LobbyProgressManager> _progressManager;
  engine::Connections _connections;
};

}  // namespace lobby
