#pragma once

#include "PlantsItem.h"
#include "engine/picture/ITextView.h"
#include "engine/sound/AudioClip.h"

namespace events::garden {

// What is told of a plant: how many there are, and that three of them can be one.
class PlantsButtons : public engine::Component {
 public:
  void UpdateData(bool canUpgrade, int count);

  engine::Ref<engine::SceneObject> upgradeIcon;
  engine::Ref<engine::SceneObject> countRoot;  // none where there is but one
  engine::Ref<engine::ITextView> countLabel;
  DESCRIBE(PlantsButtons, (Component), upgradeIcon, countRoot, countLabel)
};

// A cell: a place on the shelves, where a plant bears coins.
class PlantsFieldItemView : public engine::Component, public IPlantPlace, public ui::IDragOverTarget {
 public:
  void UpdateData(int level, bool canUpgrade, bool canDrag);
  void Bear(int64_t sixtieths);  // of a coin, which are seen to rise once they make a whole one
  const ShownPlant& Plant() const { return _plant; }

  void OnTake() override;
  void OnReturn() override;
  void OnDrop(PlantsFieldItemView* cell) override;
  void UpgradePlant() override;
  void OnDragOverEnter(engine::SceneObject& dragged) override;
  void OnDragOverExit() override;

  int fieldId = 0;  // counted from 1
  engine::Ref<engine::SceneObject> plantViewRoot, dragOverFX;
  engine::Ref<PlantsButtons> plantsButtons;
  engine::Ref<engine::Animator> animator;  // "Play" lets coins rise
  engine::Ref<engine::ITextView> coinsValueLabel;
  std::vector<engine::Ref<engine::SceneObject>> coins;  // one, two, or three for the highest plants
  DESCRIBE(PlantsFieldItemView, (Component), fieldId, plantViewRoot, dragOverFX, plantsButtons, animator,
           coinsValueLabel, coins)

 private:
  void PlayCoinAnimation(int64_t coins);

  ShownPlant _plant;
  int64_t _sixtieths = 0;  // that haven't been seen yet
};

// All cells.
class PlantsEventWindowFieldView : public engine::Component {
 public:
  void UpdateData(bool canDrag);
  void PlayCoinAnimation(int seconds);  // what they bear in that time
  PlantsFieldItemView& Cell(int cell) const { return *fieldCells.at(size_t(cell) - 1); }

  std::vector<engine::Ref<PlantsFieldItemView>> fieldCells;
  DESCRIBE(PlantsEventWindowFieldView, (Component), fieldCells)
};

// The plants of one level that wait.
class PlantsInventoryItemView : public engine::Component, public IPlantPlace {
 public:
  void UpdateData();
  int Level() const { return _level; }
  const ShownPlant& Plant() const { return _plant; }

  void OnTake() override;
  void OnReturn() override { OnDrop(nullptr); }
  void OnDrop(PlantsFieldItemView* cell) override;
  void UpgradePlant() override;

  engine::Ref<engine::SceneObject> plantViewRoot;
  engine::Ref<PlantsButtons> plantsButtons;
  engine::Ref<engine::ITextView> levelLabel;
  DESCRIBE(PlantsInventoryItemView, (Component), plantViewRoot, plantsButtons, levelLabel)

 private:
  friend class PlantsEventWindowInventoryView;

  int _level = 0;
  ShownPlant _plant;
  int _taken = 0;  // that hang at the finger
};

// The bench: first the levels of which there are plants. Its slots slide to their places.
class PlantsEventWindowInventoryView : public engine::Component {
 public:
  void UpdateData();
  PlantsInventoryItemView* Slot(int level) const;  // none for an unknown one

  engine::Ref<PlantsInventoryItemView> inventoryItemPrefab;
  engine::Vector2 cellSize{1.6f, 1.6f};
  int columns = 10;
  void OnUpdate() override;
  DESCRIBE(PlantsEventWindowInventoryView, (Component), inventoryItemPrefab, cellSize, columns)

 private:
  engine::Vector2 PlaceOf(size_t index) const;

  std::vector<engine::Ref<PlantsInventoryItemView>> _slots;  // in their order
};

}  // namespace events::garden
