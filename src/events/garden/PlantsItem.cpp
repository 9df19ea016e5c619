/*
 * Gives a plant its look, its small movements and its answer to the finger, whatever place it
 * stands in. The place above passes a look in; presses and releases go back to it through
 * IPlantPlace as a take, a return, a drop or an upgrade. ShownPlant swaps the item when the level
 * changes, and PlantsEyes turns pupils towards the finger.
 */
#include "PlantsItem.h"

#include <algorithm>

#include "PlantsField.h"
#include "engine/World.h"
#include "engine/picture/Camera.h"
#include "engine/touch/Touches.h"

namespace events::garden {

using namespace engine;

REGISTER(PlantsItem)
REGISTER(PlantsEyes)

// --- Its look

void PlantsItem::ShowData(const Look& look) {
  _look = look;
  canUpgradeFX->SetActive(look.isThere && look.canUpgrade);
  // The last plant of a bench slot turns grey while it is dragged; its collider is left alone
  // until the drag is over.
  if (!IsDragged()) dragAndDropCollider->SetEnabled(look.isThere && (look.canDrag || look.canUpgrade));
  ShowState();
}

void PlantsItem::ShowState() {
  const std::string state = !_look->isThere  ? _look->isKnown ? "disable" : "unknown"
                            : _look->isAlive ? "toIdle"
                                             : "toStatic";
  // An inactive plant leaves _state untouched, so OnEnable can still play the state later.
  if (!IsActiveAndEnabled() || std::exchange(_state, state) == state) return;
  Play(state);
  _fidgeting.Stop();
  if (_look->isThere && _look->isAlive) _fidgeting = Run(Fidget());
}

void PlantsItem::OnEnable() {
  if (_look) ShowState();
}
// Forgetting the state makes the next OnEnable trigger it anew.
void PlantsItem::OnDisable() { _state.clear(); }

// A cell may have hidden the body during a drag; the next user of the item must find it seen and
// without an old look.
void PlantsItem::BeforeDispose() {
  _look.reset();
  SetSeen(true);
}

// Runs until it is stopped. Random waits keep neighbours out of step.
Task<> PlantsItem::Fidget() {
  co_await Seconds(GetWorld().random.Range(0.3f, 0.9f));
  for (;;) {
    co_await Seconds(GetWorld().random.Range(3.f, 6.f) * animLength);
    Play("toIdle2");
    co_await Seconds(animLength);
  }
}

// --- The finger

void PlantsItem::OnCreate() {
  const auto touch = Owner().Get<TouchItem>();
  _touches += touch->Pressed.Connect([this] { OnPress(); });
  _touches += touch->Released.Connect([this] { OnRelease(); });
  _touches += dragAndDrop->OnDrop.Connect([this](const auto& targets) { OnDrop(targets); });
}

void PlantsItem::OnPress() {
  const auto place = Owner().FindAbove<IPlantPlace>();
  // Noted before the check, since a plant that can't be dragged can still be tapped.
  _pressedAt = Owner().Get<TouchItem>()->ScreenPosition();
  if (!place || !_look || !_look->canDrag) return;
  // The drag begins before OnTake, because the bench redraws there and ShowData asks whether the
  // plant is dragged.
  dragAndDrop->BeginDrag();
  place->OnTake();
}

// A tap drops nothing, not even near the plant's edge. Whether the plant can grow is asked when it is back in
// its place: one that hangs at the finger is missing there.
void PlantsItem::OnRelease() {
  constexpr float reach = 0.01f;  // of the screen's width
  constexpr double seconds = 1;
  const auto touch = Owner().Get<TouchItem>();
  const auto place = Owner().FindAbove<IPlantPlace>();
  if (!place || !_look) return;
  // Set before EndDrag, as OnDrop reads it. On a screen 1000 wide, a way of up to 10 is a tap; a
  // long press on the spot drops nothing either, but doesn't upgrade.
  _isTap = (touch->ScreenPosition() - _pressedAt).Length() <= reach * GetWorld().screen.x;
  const bool isQuick = GetWorld().Now().real - touch->PressTime() <= seconds;
  dragAndDrop->EndDrag();
  if (_isTap && isQuick && _look && _look->canUpgrade) place->UpgradePlant();
}

void PlantsItem::OnDrop(const ui::DragAndDropToolkitItem::Objects& targets) {
  const auto place = Owner().FindAbove<IPlantPlace>();
  if (_isTap) return place->OnReturn();
  Ref<PlantsFieldItemView> cell;
  // The first target that is a cell wins; without one, the place is told of none.
  for (const SceneObject* target : targets)
    if (!cell) cell = target->Get<PlantsFieldItemView>();
  place->OnDrop(cell.Get());
}

// --- A place for it

const Ref<PlantsItem>& ShownPlant::Show(SceneObject& place, int level) {
  // Level() is 0 without a plant, so an item that couldn't be made is tried again next time.
  if (Level() == level) return _plant;
  const auto factory = place.FindAbove<ui::ItemsBaseFactory>();
  factory->DisposeItem(_plant);
  _level = level;
  _plant = level > 0 ? dynamic_cast<PlantsItem*>(factory->CreateItem(std::to_string(level)).Get()) : nullptr;
  if (_plant) {
    _plant->Owner().SetParent(place, SceneObject::Keep::Local);
    _plant->Owner().transform.SetPosition({0, 0, 0});
    _plant->Owner().transform.SetScale(1);
  }
  return _plant;
}

// --- Its eyes

void PlantsEyes::OnUpdate() {
  constexpr float farAway = 3, speed = 10;
  const auto& fingers = Touches::Fingers();
  if (const auto camera = fingers.empty() ? nullptr : Camera::Showing(GetWorld(), Owner().layer)) {
    const Vector3 place = Owner().transform.WorldPosition();
    const Vector2 way = camera->ToWorld(fingers.front().pixel, place.z).Flat() - place.Flat();
    // The pupils go out in proportion up to a distance of 3: a finger 1.5 away moves them half of
    // reach, one farther off the whole. Without a finger they keep their last aim.
    _looksAt = way * (reach / std::max(way.Length(), farAway));
  }
  const Vector2 now = pupils->transform.Position().Flat();
  pupils->transform.SetPosition(now +
                                (_looksAt - now) * std::min(speed * float(GetWorld().Now().delta), 1.f));
}

}  // namespace events::garden
