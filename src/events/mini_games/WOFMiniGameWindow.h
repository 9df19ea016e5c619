#pragma once

#include "MiniGameConfigs.h"
#include "MiniGameWindow.h"
#include "ui/texts/TextRunner.h"
#include "ui/widgets/WheelRotation.h"

namespace events::mini_games {

// A part of the wheel. Its animator shows how it wins ("Win") and how night falls ("Night").
class MiniGameWOFWheelSector : public engine::Component {
 public:
  void ShowData(int64_t coins, bool animate);

  engine::Ref<ui::TextRunner> coinsLabel;
  engine::Ref<engine::SceneObject> coin;  // from where coins fly
  engine::Ref<engine::Animator> animator;
  DESCRIBE(MiniGameWOFWheelSector, (Component), coinsLabel, coin, animator)

 private:
  int64_t _coins = 0;
};

// A wheel that turns once. Then night falls, all of it is worth more, and it turns once more for some items.
class WOFMiniGameWindow : public MiniGameWindow {
 public:
  void Spin() { Do(Turn()); }

  engine::Ref<ui::WheelRotation> wheelRotator;
  std::vector<engine::Ref<MiniGameWOFWheelSector>> sectors;  // clockwise, the first one below the pointer
  engine::Ref<engine::SceneObject> freeSpinButton, vipSpinButton;
  engine::Ref<engine::Animator> sky;  // "Night"
  engine::Ref<inventory::InventoryItemView> vipPriceView, vipCurrencyView;
  engine::Ref<MiniGamePanel> tryAgainWindow;  // asks whoever leaves before the second turn
  engine::Ref<engine::AudioClip> winSound, switchSound;
  float showWinAnimLength = 1, switchAnimLength = 1;  // seconds
  DESCRIBE(WOFMiniGameWindow, (MiniGameWindow), wheelRotator, sectors, freeSpinButton, vipSpinButton, sky,
           vipPriceView, vipCurrencyView, tryAgainWindow, winSound, switchSound, showWinAnimLength,
           switchAnimLength, Spin)

 protected:
  void Read(const framework::JsonObject& config) override;
  void Begin() override;
  engine::Task<> AskToLeave() override;

 private:
  engine::Task<> Turn();
  engine::Task<> FallNight();

  WOFMiniGameConfig _now;
  bool _isNight = false;
};

}  // namespace events::mini_games
