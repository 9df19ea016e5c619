#pragma once

#include "PlantsBuyChestWindow.h"
#include "PlantsField.h"
#include "PlantsMergeAnimationController.h"
#include "PlantsOpenChestView.h"
#include "PlantsPresenter.h"
#include "engine/touch/ProgressBar.h"
#include "events/kit/EventScene.h"
#include "lobby/tutorial/TutorialSteps.h"
#include "ui/texts/BaseTimer.h"
#include "ui/texts/TextRunner.h"

namespace events::garden {

// The store: how many coins the plants have borne, and the button that takes them.
class PlantsEventWindowPrizeView : public engine::Component {
 public:
  void UpdateData();                                // what there is by now, at once
  void UpdateCoins(int64_t newReward, float time);  // runs up to it
  void CollectReward();

  engine::Ref<engine::ProgressBar> progressbar;
  engine::Ref<engine::SceneObject> collectButton, activeState, disabledState;
  engine::Ref<ui::TextRunner> progressLabel;
  engine::Ref<engine::ITextView> notEnoughRewardLabel;
  DESCRIBE(PlantsEventWindowPrizeView, (Component), progressbar, collectButton, activeState, disabledState,
           progressLabel, notEnoughRewardLabel, CollectReward)

 private:
  std::string Show(int64_t coins);

  int64_t _prevReward = 0;
};

// The free box: when it comes, and that it is there.
class PlantsEventWindowChestButton : public engine::Component {
 public:
  void UpdateData();

  engine::Ref<engine::SceneObject> viewController;  // a box is ready
  engine::Ref<engine::SceneObject> countRoot;       // how many wait in all
  engine::Ref<engine::ITextView> countLabel;
  engine::Ref<ui::BaseTimer> timer;
  DESCRIBE(PlantsEventWindowChestButton, (Component), viewController, countRoot, countLabel, timer)
};

// The scene of the garden. It shows the presenter's state, and does what the player's taps and drags mean.
class PlantsEventWindow : public EventSceneController {
 public:
  void MovePlant(int level, int from, int to);
  void UpgradePlant(int level, int place) { Run(Upgrade(level, place)); }
  void TryOpenChest();  // the best one that waits
  void BuyCard(const std::string& productId) { Run(Buy(productId)); }

  engine::Ref<engine::SceneObject> loading;  // takes the touches while something is asked
  engine::Ref<PlantsEventWindowFieldView> fieldView;
  engine::Ref<PlantsEventWindowInventoryView> inventoryView;
  engine::Ref<PlantsEventWindowPrizeView> prizeView;
  engine::Ref<PlantsEventWindowChestButton> chestButton;
  engine::Ref<PlantsMergeAnimationController> mergeAnimationController;
  engine::Ref<PlantsOpenChestView> openChestView;
  engine::Ref<NewPlantView> newPlantView;
  engine::Ref<PlantsBuyChestWindow> buyChestWindow;
  engine::Ref<lobby::TutorialController> tutorialController;
  engine::Ref<ui::BaseTimer> timer;
  engine::Ref<engine::AudioClip> putPlantSound;
  void OnStart() override { Run(Open()); }
  DESCRIBE(PlantsEventWindow, (EventSceneController), loading, fieldView, inventoryView, prizeView,
           chestButton, mergeAnimationController, openChestView, newPlantView, buyChestWindow,
           tutorialController, timer, putPlantSound, TryOpenChest)

 private:
  engine::Task<> Open();
  void Draw();
  void UpdateData();
  void ShowTutorial();
  engine::Task<> ShowCoins();
  engine::Task<> Upgrade(int level, int place);
  engine::Task<> Merge(int level, int place);
  static int FindBox(bool openFreeChest);  // that waits; 0 when none does
  engine::Task<> OpenChests(bool openFreeChest);
  engine::Task<> Buy(std::string productId);
  void Shield() { loading->SetActive(_isBuying || TheEvent().IsBusy()); }

  bool _isFirstUpdate = true;
  bool _isMerging = false, _isOpening = false, _isBuying = false;
  bool _chestsOpenThemselves = true;  // until one couldn't be opened
  int _tutorStep = 0;                 // that is shown
  engine::Connections _connections;
};

}  // namespace events::garden
