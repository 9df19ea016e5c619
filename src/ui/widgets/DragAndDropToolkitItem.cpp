/*
 * A press clones the object beside itself, each update moves the clone with the finger, and a
 * release destroys it and raises OnDrop. _copy is null while nothing is dragged, and the steps of
 * a drag then return early. TellTargets compares what lies below with _dragOverObjects from the
 * call before, so a target hears of changes and not of each frame.
 */
#include "DragAndDropToolkitItem.h"

#include <algorithm>
#include <utility>

#include "engine/World.h"
#include "engine/picture/Camera.h"
#include "engine/touch/Collider.h"
#include "engine/touch/Touches.h"

namespace ui {

using namespace engine;

REGISTER(DragAndDropToolkitItem)

void DragAndDropToolkitItem::OnCreate() {
  _item = Owner().Get<TouchItem>();
  if (!_item) return;
  _connections += _item->Pressed.Connect([this] {
    if (dragsByItself) BeginDrag();
  });
  _connections += _item->Released.Connect([this] {
    if (dragsByItself) EndDrag();
  });
}

// The finger is measured in the parent's space because the copy is a child of the same parent.
Vector2 DragAndDropToolkitItem::Finger() const { return _item->PointIn(*Owner().Parent()); }

void DragAndDropToolkitItem::BeginDrag() {
  if (_copy || !_item || !IsActiveAndEnabled()) return;
  SceneObject& copy = Owner().Clone(*Owner().Parent());
  copy.name = "draggedObject";
  copy.transform.Move({0, 0, -1});
  // Without its colliders the copy can't be found as lying below itself.
  for (const auto& area : copy.FindAll<Collider>(SceneObject::Among::All)) area->SetEnabled(false);
  _copy = &copy;
  // An object at 0 that is gripped at 0.2 gets the offset -0.2, so a finger at 4.2 puts the copy
  // at 4.
  _offset = copy.transform.Position().Flat() - Finger();
}

void DragAndDropToolkitItem::OnUpdate() {
  if (!_copy) return;
  _copy->transform.SetPosition(Finger() + _offset);
  TellTargets(FindBelow());
}

DragAndDropToolkitItem::Objects DragAndDropToolkitItem::FindBelow() const {
  const auto camera = Camera::Showing(GetWorld(), _copy->layer);
  if (!camera) return {};
  return Touches::AllAt(camera->ToScreen(_copy->transform.WorldPosition()), camera->layers);
}

void DragAndDropToolkitItem::TellTargets(const Objects& below) {
  const auto before = std::exchange(_dragOverObjects, {below.begin(), below.end()});
  const auto tell = [this](const Ref<SceneObject>& object, const auto& call) {
    if (const auto target = object ? object->Get<IDragOverTarget>() : nullptr)
      GetWorld().Guard([&] { call(*target); });
  };
  // Exits are told before entries: on the way from one target to the next, the old one is left
  // first.
  for (const auto& object : before)
    if (!std::ranges::count(below, object.Get()))
      tell(object, [](IDragOverTarget& target) { target.OnDragOverExit(); });
  for (SceneObject* object : below)
    if (!std::ranges::count(before, object))
      tell(object, [this](IDragOverTarget& target) { target.OnDragOverEnter(Owner()); });
}

void DragAndDropToolkitItem::EndDrag() {
  if (!_copy) return;
  // This must come before Return, as FindBelow reads the position and layer of the copy. OnDrop
  // comes last, so its listeners find the drag over and the targets already left.
  const Objects below = FindBelow();
  Return();
  GetWorld().Raise(OnDrop, below);
}

void DragAndDropToolkitItem::Return() {
  // An empty list makes the targets that are still entered hear an exit.
  TellTargets({});
  if (const auto copy = std::exchange(_copy, nullptr)) copy->Destroy();
}

}  // namespace ui
