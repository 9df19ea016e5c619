#pragma once

#include <vector>

#include "engine/touch/ScrollArea.h"

namespace ui {

// Shows that something can be dropped on its object.
class IDragOverTarget {
 public:
  virtual ~IDragOverTarget() = default;
  virtual void OnDragOverEnter(engine::SceneObject& dragged) = 0;
  virtual void OnDragOverExit() = 0;
};

// An item that the player drags as a floating copy, and drops on other objects. The touch item of its object
// takes the finger.
class DragAndDropToolkitItem : public engine::Component {
 public:
  using Objects = std::vector<engine::SceneObject*>;
  engine::Event<const Objects&> OnDrop;  // what lies below the copy, the topmost first

  bool dragsByItself = true;  // else others tell when a drag begins and ends
  void BeginDrag();
  void EndDrag();
  bool IsDragging() const { return bool(_copy); }

  void OnCreate() override;
  void OnUpdate() override;
  void OnDisable() override { Return(); }
  DESCRIBE(DragAndDropToolkitItem, (Component), dragsByItself)

 private:
  engine::Vector2 Finger() const;
  Objects FindBelow() const;
  void TellTargets(const Objects& below);
  void Return();

  engine::Ref<engine::TouchItem> _item;
  engine::Ref<engine::SceneObject> _copy;
  engine::Vector2 _offset;  // from the finger to the copy
  std::vector<engine::Ref<engine::SceneObject>> _dragOverObjects;
  engine::Connections _connections;
};

}  // namespace ui
