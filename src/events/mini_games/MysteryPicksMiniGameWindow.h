#pragma once

#include "MiniGameConfigs.h"
#include "MiniGameWindow.h"
#include "engine/touch/TouchItem.h"
#include "ui/texts/TextRunner.h"

namespace events::mini_games {

// Hides some coins. Its animator shows how the player opens it ("Open"), how it shows what it would have held
// ("CouldBe"), and how it closes again ("Close"); "Opened" is the end of the first.
class MysteryPicksItem : public engine::Component {
 public:
  void Reset();
  void ShowOpened(int64_t reward);
  engine::Task<> Open(int64_t reward, bool isChosen);
  void ShowNewReward(int64_t reward);
  void CloseAgain();
  bool IsOpened() const { return _isOpened; }
  void OpenItem() { engine::Fire(onOpen); }

  std::function<void()> onOpen;
  engine::Ref<ui::TextRunner> rewardLabel;
  engine::Ref<engine::Animator> animator;
  engine::Ref<engine::TouchItem> touch;
  float openAnimLength = 0.7f;  // seconds
  DESCRIBE(MysteryPicksItem, (Component), rewardLabel, animator, touch, openAnimLength, OpenItem)

 private:
  void SetOpened(int64_t reward);

  bool _isOpened = false;
  int64_t _reward = 0;
};

// The player opens some of many items and keeps what they hide. Then there is a second try for some lanterns,
// where each hides more.
class MysteryPicksMiniGameWindow : public MiniGameWindow {
 public:
  std::vector<engine::Ref<MysteryPicksItem>> items;
  engine::Ref<engine::ITextView> turnsLabel;
  engine::Ref<ui::TextRunner> rewardLabel;  // of all that was found
  engine::Ref<engine::SceneObject> flyFX;   // brings it there
  engine::Ref<MiniGamePanel> rewardPanel;   // hands it over
  engine::Ref<MiniGamePanel> tryAgainWindow;
  engine::Ref<engine::AudioClip> openItemSound, mixItemsSound, tryAgainWindowOpenSound, coinFlySound;
  float flyDuration = 0.4f, waitAfterCouldBe = 1.5f, rewardsFlyDuration = 1.2f;  // seconds
  DESCRIBE(MysteryPicksMiniGameWindow, (MiniGameWindow), items, turnsLabel, rewardLabel, flyFX, rewardPanel,
           tryAgainWindow, openItemSound, mixItemsSound, tryAgainWindowOpenSound, coinFlySound, flyDuration,
           waitAfterCouldBe, rewardsFlyDuration)

 protected:
  void Read(const framework::JsonObject& config) override;
  void Begin() override;

 private:
  void ShowTurns();
  engine::Task<> OpenItem(int id);
  engine::Task<> FlyToReward(engine::Ref<engine::SceneObject> from);
  engine::Task<> EndTry();
  engine::Task<> RaiseRewards();

  MysteryPicksMiniGameConfig _now;
};

}  // namespace events::mini_games
