#pragma once

#include <set>

#include "TreasureHuntItemsPanel.h"
#include "TreasureHuntPresenter.h"
#include "TreasureHuntTutorial.h"
#include "TreasureHuntViews.h"
#include "events/kit/EventWindow.h"

namespace events::treasure_hunt {

// The meadow, which fills the screen. The player digs; what a step brings is shown piece by piece, and a full
// row of icons leads to its game. A level that is won hands over its reward and gives way to the next.
class TreasureHuntWindow
    : public EventWindow<ui::WindowType::TreasureHuntEventWindow, TreasureHuntPresenter> {
 public:
  void OpenBank();
  void OpenInfo() { infoWindow->Open(Now()); }
  bool TryClose() override { return true; }  // the back key doesn't lead out of it

  engine::Ref<engine::SceneObject> levelRoot, noLevelWindow;  // one of them is shown
  engine::Ref<ui::BaseTimer> timer;
  engine::Ref<inventory::InventoryItemView> mainCurrencyView, extraCurrencyView;
  engine::Ref<TreasureHuntWindowItemsFactory> itemsFactory;
  engine::Ref<TreasureHuntField> field;
  engine::Ref<TreasureHuntItemsPanel> itemsPanel;
  engine::Ref<TreasureHuntWindowLevelRewardView> levelRewardView;
  engine::Ref<TreasureHuntChestView> chest;
  engine::Ref<TreasureHuntFastFortune> fastFortune;
  engine::Ref<TreasureHuntFigureRewardView> figureRewardView;
  engine::Ref<TreasureHuntWindowLevelCompleteView> levelCompleteView;
  engine::Ref<TreasureHuntWindowNotEnoughStepsWindow> notEnoughStepsWindow;
  engine::Ref<TreasureHuntInfoWindow> infoWindow;
  engine::Ref<TreasureHuntWindowTutorialManager> tutorial;
  engine::Ref<engine::Animator> mole;  // "Found" and "Won"
  float itemFlyDuration = 0.5f;        // seconds

  struct TreasureHuntWindowSounds {
    engine::Ref<engine::AudioClip> itemShineSound, collectMiniGameIconSound, collectBonusIconSound,
        openNotEnoughStepsWindowSound, levelFinishSound, openCellSound;
    DESCRIBE(TreasureHuntWindowSounds, (), itemShineSound, collectMiniGameIconSound, collectBonusIconSound,
             openNotEnoughStepsWindowSound, levelFinishSound, openCellSound)
  };
  TreasureHuntWindowSounds sounds;

  void OnEnable() override;
  void OnDisable() override;
  DESCRIBE(TreasureHuntWindow, (EventWindow), levelRoot, noLevelWindow, timer, mainCurrencyView,
           extraCurrencyView, itemsFactory, field, itemsPanel, levelRewardView, chest, fastFortune,
           figureRewardView, levelCompleteView, notEnoughStepsWindow, infoWindow, tutorial, mole,
           itemFlyDuration, sounds, OpenBank, OpenInfo)

 protected:
  void OnOpen() override;
  void Update(const TreasureHuntEventConfig& now) override;
  void OnEventOver() override;
  void OnClosed() override;

 private:
  using State = TreasureHuntPresenter::State;
  using Cells = std::vector<Cell>;

  void ShowLevel();
  void Play(engine::Task<> task);
  void OnPlayed();
  void OpenTile(Cell cell);
  void TryOpenChest();
  engine::Task<> ShowStep(State before, Cell cell);
  engine::Task<> OpenChest();
  template <class Waiting>
  engine::Task<> Await(Waiting waiting);
  engine::Task<> Begin();
  engine::Task<> GoOn();
  engine::Task<> PlayGames();
  engine::Task<> CollectLevelReward();
  void ShowNotEnoughSteps();

  engine::Task<> ShowFound(State before, Cells cells, bool isFromChest);
  engine::Task<> Lift(Cells cells, bool isFromChest);
  engine::Task<> CollectBonus(Cell cell);
  engine::Task<> CollectFigures(State before, Cells cells, Cells shown);
  engine::Task<> CollectIcons(Cells cells);

  bool _isNew = false;      // the window has just opened
  bool _isPlaying = false;  // what the state already has is still being shown
  engine::TaskHandle _playing;
  int _level = 0;  // that is shown
  std::set<int> _absentGames;
};

}  // namespace events::treasure_hunt
