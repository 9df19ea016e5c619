#pragma once

#include "PlantsBoxes.h"
#include "PlantsItem.h"

namespace events::garden {

// What lies over the garden for a while. A tap beside it or the back key closes it, unless it wants more.
class PlantsPanel : public engine::Component {
 public:
  void Open() { Owner().SetActive(true); }
  virtual void Close() { Owner().SetActive(false); }

  void OnEnable() override;
  void OnDisable() override { _backKey.Drop(); }
  DESCRIBE(PlantsPanel, (Component), Open, Close)

 private:
  engine::Connection _backKey;
};

// A plant, and what it bears.
class PlantsReceivePlantView : public engine::Component {
 public:
  void Show(int level, bool isNew);
  void ShowInTable(int level);  // a riddle to whom never had one

  engine::Ref<engine::SceneObject> plantRoot;
  engine::Ref<engine::ITextView> levelLabel, incomeValueLabel, bufferSizeValueLabel;
  engine::Ref<engine::SceneObject> newPlantLabel;  // the player never had one before
  DESCRIBE(PlantsReceivePlantView, (Component), plantRoot, levelLabel, incomeValueLabel, bufferSizeValueLabel,
           newPlantLabel)

 private:
  void Show(int level, const PlantsItem::Look& look);

  ShownPlant _plant;
};

// A plant of a new level that the player has made.
class NewPlantView : public PlantsPanel {
 public:
  engine::Task<> Show(int level);  // ends when the player has closed it

  engine::Ref<PlantsReceivePlantView> view;
  DESCRIBE(NewPlantView, (PlantsPanel), view)
};

// A box that waits for a tap, and the plant that was in it.
class PlantsOpenChestView : public PlantsPanel {
 public:
  // Ends when the player has seen the plant; false when there was none to be had.
  engine::Task<bool> OpenChest(int type);
  void Close() override { _isTapped = true; }

  engine::Ref<engine::SpriteRenderer> box;
  engine::Ref<PlantsReceivePlantView> receivePlantView;
  engine::Ref<engine::Animator> animator;  // "Close" shows the box, "Open" lets the plant out
  float animationLength = 1;               // seconds
  DESCRIBE(PlantsOpenChestView, (PlantsPanel), box, receivePlantView, animator, animationLength)

 private:
  engine::Task<> UntilTapped();

  bool _isTapped = false;
};

}  // namespace events::garden
