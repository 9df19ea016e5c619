#pragma once

#include "engine/motion/Animator.h"
#include "engine/touch/Collider.h"
#include "ui/widgets/DragAndDropToolkitItem.h"
#include "ui/widgets/ItemsBaseFactory.h"

namespace events::garden {

class PlantsFieldItemView;

// Where a plant stands that the player can touch.
class IPlantPlace {
 public:
  virtual ~IPlantPlace() = default;
  virtual void OnTake() = 0;                           // a copy of the plant hangs at the finger
  virtual void OnReturn() = 0;                         // it was only a tap
  virtual void OnDrop(PlantsFieldItemView* cell) = 0;  // none is outside all cells
  virtual void UpgradePlant() = 0;
};

// A plant of one level, wherever one is seen. It can be dragged, and merged by a tap.
class PlantsItem : public ui::BaseItemForFactory {
 public:
  struct Look {
    bool isThere = true;  // else it is grey, and a riddle to whom never had one
    bool canDrag = false;
    bool isAlive = false;  // it fidgets
    bool canUpgrade = false;
    bool isKnown = true;
  };
  void ShowData(const Look& look);
  void Play(const std::string& trigger) { animator->SetTrigger(trigger); }
  void SetSeen(bool isSeen) { body->SetActive(isSeen); }
  bool IsDragged() const { return dragAndDrop->IsDragging(); }
  void BeforeDispose() override;

  engine::Ref<ui::DragAndDropToolkitItem> dragAndDrop;
  engine::Ref<engine::Collider> dragAndDropCollider;
  engine::Ref<engine::SceneObject> body;
  engine::Ref<engine::SceneObject> canUpgradeFX;
  engine::Ref<engine::Animator> animator;  // "toStatic", "toIdle", "toIdle2", "upgrade", "disable", "unknown"
  float animLength = 1.33f;                // seconds in which it fidgets
  void OnCreate() override;
  void OnEnable() override;
  void OnDisable() override;
  DESCRIBE(PlantsItem, (BaseItemForFactory), dragAndDrop, dragAndDropCollider, body, canUpgradeFX, animator,
           animLength)

 private:
  void ShowState();
  void OnPress();
  void OnRelease();
  void OnDrop(const ui::DragAndDropToolkitItem::Objects& targets);
  engine::Task<> Fidget();

  std::optional<Look> _look;
  std::string _state;  // that the animator shows
  bool _isTap = false;
  engine::Vector2 _pressedAt;
  engine::TaskHandle _fidgeting;
  engine::Connections _touches;
};

// The one plant that a place shows, from the factory above it.
class ShownPlant {
 public:
  // None for level 0.
  const engine::Ref<PlantsItem>& Show(engine::SceneObject& place, int level);
  const engine::Ref<PlantsItem>& Get() const { return _plant; }
  int Level() const { return _plant ? _level : 0; }

 private:
  int _level = 0;
  engine::Ref<PlantsItem> _plant;
};

// Eyes that look after the player's finger.
class PlantsEyes : public engine::Component {
 public:
  engine::Ref<engine::SceneObject> pupils;
  float reach = 0.05f;  // how far they go
  void OnUpdate() override;
  DESCRIBE(PlantsEyes, (Component), pupils, reach)

 private:
  engine::Vector2 _looksAt;
};

}  // namespace events::garden
