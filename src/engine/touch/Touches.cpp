/*
 * Keeps the fingers, touches, colliders and new keys of each world and turns raw input into
 * presses, pointer events and clicks. Move brings a finger to a pixel and tells the items it
 * enters or leaves; Press moves it first, then holds the items found there; Release lets them go
 * and may click one. The world's Render event closes the frame. Handlers run in the midst of these
 * steps and may call back in, so state is changed before an event is raised and looked at again
 * after it.
 */
#include "Touches.h"

#include <algorithm>
#include <limits>
#include <ranges>
#include <utility>

#include "Collider.h"
#include "TouchItem.h"
#include "engine/FrameRate.h"
#include "engine/World.h"
#include "engine/picture/Camera.h"
#include "engine/picture/Stage.h"

namespace engine {

using Items = std::vector<Ref<TouchItem>>;

// What lies under a finger, and what the finger holds.
struct Touches::Finger {
  explicit Finger(int id) : id(id) {}

  const int id;
  Vector2 pixel, pressedAt;
  bool isDown = false;
  Ref<SceneObject> target;  // the object that the press hit
  Items over, held;         // the target's own item first, then the items above

  void MoveOver(const Items& items);
  void Hold(const Items& items);
  void LetGo();
};

struct Touches::State {
  State() {
    World& world = World::Current();
    _connections += world.Render.Connect([this] { EndFrame(); });
    // Whatever value the event brings, all presses below the root end without a click.
    _connections += world.Paused.Connect([](bool) { CancelBelow(World::Current().Root()); });
  }

  // The caller gets a share of the finger, so it outlives a handler that takes it off the list.
  std::shared_ptr<Finger> Find(int id) const {
    const auto found = std::ranges::find(fingers, id, [](const auto& finger) { return finger->id; });
    return found == fingers.end() ? nullptr : *found;
  }

  bool isEnabled = true;
  std::vector<Collider*> colliders;
  std::vector<std::shared_ptr<Finger>> fingers;
  std::vector<Touch> touches;
  std::vector<std::string> newKeys;

  Event<> anyPress;
  Event<float> wheeled;
  Event<const std::string&> keyPressed, typed;
  struct BackHandler {
    // Shared with the Connection that OnBack returns; once it is false the handler is skipped, and
    // the next OnBack erases it.
    std::shared_ptr<bool> isConnected;
    std::function<bool()> handle;
  };
  std::vector<BackHandler> backHandlers;
  // Until a subscriber takes the key, the time since the last back is infinite, so no check for
  // "just now" holds.
  double lastBack = -std::numeric_limits<double>::infinity();

 private:
  void EndFrame() {
    // An ended touch stays until here, so a press and release within one frame can still be seen.
    std::erase_if(touches, [](const Touch& touch) { return touch.phase == Touch::Phase::Ended; });
    for (Touch& touch : touches) {
      touch.phase = Touch::Phase::Resting;
      touch.way = {};
    }
    newKeys.clear();
  }

  Connections _connections;
};

Touches::State& Touches::Now() {
  static const PerWorld<State> state;
  return *state;
}

// The items that a finger on this object moves over or presses.
static Items ItemsFrom(SceneObject* object) {
  Items items;
  for (; object; object = object->Parent())
    if (const auto item = object->Get<TouchItem>(); item && item->IsActiveAndEnabled()) items.push_back(item);
  return items;
}

void Touches::Finger::MoveOver(const Items& items) {
  // Both lists are compared, so an item in both hears nothing: from tile and list to list alone,
  // only the tile gets PointerOut.
  const Items before = std::exchange(over, items);
  const auto raise = [](const Items& from, const Items& without, Event<> TouchItem::*event) {
    for (const auto& item : from)
      if (item && !std::ranges::count(without, item)) World::Current().Raise((*item).*event);
  };
  raise(before, items, &TouchItem::PointerOut);
  raise(items, before, &TouchItem::PointerIn);
}

void Touches::Finger::Hold(const Items& items) {
  // isDown is read for each item, because a Pressed handler may end the press; the items further
  // up are then left alone. An item that another finger holds stays with that finger.
  for (const auto& item : items)
    if (isDown && item && !item->IsDestroyed() && !item->IsPressed()) {
      // Noted before Press, so that a handler of Pressed that calls CancelBelow finds the item
      // here.
      held.push_back(item);
      item->Press(id, pixel);
    }
}

static bool CanBeTouched(const SceneObject& object) {
  const auto area = object.Get<Collider>();
  const auto camera = Camera::Showing(World::Current(), object.layer);
  // Asks at the centre of the collider as it lies now, not at the finger. Another object in the
  // answer means that the target is covered.
  return area && camera && Touches::WhatIsAt(camera->ToScreen(Vector3(area->Bounds().Center()))) == &object;
}

// A button that slides or grows may leave a finger that rests, the more so the longer a frame takes. The
// player has pressed it all the same, unless something has come over it.
void Touches::Finger::LetGo() {
  // A fiftieth of the screen's height: on 1000 pixels the finger may end up to 20 from where it
  // pressed. Only the two ends count, not the way between them.
  const bool hasRested = (pixel - pressedAt).Length() <= World::Current().screen.y / 50;
  const bool isOnTarget = target && (WhatIsAt(pixel) == target.Get() || (hasRested && CanBeTouched(*target)));
  Ref<TouchItem> clicked;
  // held is emptied first, as Released handlers may start a new press. The finger is compared
  // because another one may have pressed the item since. Only the item on the hit object itself is
  // clicked: if a child without an item was hit, its parent's item is released but not clicked.
  for (const auto& item : std::exchange(held, {}))
    if (item && item->_finger == id && item->Release() && isOnTarget && &item->Owner() == target.Get())
      clicked = item;
  // Waits until all held items are released, so a list hears Released before its tile hears
  // Clicked.
  if (clicked) clicked->FinishClick();
}

void Touches::Press(int finger, Vector2 pixel) {
  Release(finger);  // the end of the last press was missed
  Move(finger, pixel);
  State& state = Now();
  // Move adds no finger while fingers are switched off, and a pointer handler may just have
  // switched them off.
  const auto pressing = state.Find(finger);
  if (!pressing) return;
  pressing->isDown = true;
  pressing->pressedAt = pixel;
  // Looked up afresh, since the pointer handlers that Move ran may have changed the scene.
  pressing->target = WhatIsAt(pixel);
  // Added before Hold, so that handlers of Pressed already see the touch in Fingers.
  state.touches.push_back({finger, pixel, {}, Touch::Phase::Began});
  pressing->Hold(ItemsFrom(pressing->target.Get()));
  World::Current().Raise(state.anyPress);
}

void Touches::Move(int finger, Vector2 pixel) {
  FrameRate::KeepFull();
  State& state = Now();
  if (!state.isEnabled) return;
  auto moving = state.Find(finger);
  if (!moving) moving = state.fingers.emplace_back(std::make_shared<Finger>(finger));
  for (Touch& touch : state.touches)
    if (touch.finger == finger && touch.phase != Touch::Phase::Ended && touch.pixel != pixel) {
      // Adds up within a frame: from x 100 to 130 and back to 120 gives 30, then 20.
      touch.way = touch.way + pixel - touch.pixel;
      touch.pixel = pixel;
      // A touch that began in this frame stays Began although it moves.
      if (touch.phase == Touch::Phase::Resting) touch.phase = Touch::Phase::Moved;
    }
  moving->pixel = pixel;
  for (const auto& item : moving->held)
    if (item && item->_finger == finger) item->_screenPosition = pixel;
  moving->MoveOver(ItemsFrom(WhatIsAt(pixel)));
}

void Touches::Release(int finger) {
  State& state = Now();
  const auto lifted = state.Find(finger);
  if (!lifted) return;
  // Cleared first, so a handler that releases the same finger again doesn't end the press twice. A
  // finger that only pointed skips all this.
  if (std::exchange(lifted->isDown, false)) {
    for (Touch& touch : state.touches)
      if (touch.finger == finger) touch.phase = Touch::Phase::Ended;
    lifted->LetGo();
  }
  if (finger == mouse) return;  // a mouse still points at something
  lifted->MoveOver({});
  std::erase(state.fingers, lifted);
}

void Touches::Wheel(float notches) {
  if (Now().isEnabled) World::Current().Raise(Now().wheeled, notches);
}

void Touches::Key(const std::string& key) {
  State& state = Now();
  state.newKeys.push_back(key);
  World::Current().Raise(state.keyPressed, key);
  if (key != "Escape") return;
  // A copy, as a handler may subscribe others. The flag is shared, so one that is disconnected
  // during the round is still skipped.
  const auto handlers = state.backHandlers;
  for (const auto& handler : std::views::reverse(handlers)) {
    bool isDone = false;
    if (*handler.isConnected) World::Current().Guard([&] { isDone = handler.handle(); });
    if (isDone) {
      std::erase(state.newKeys, key);
      state.lastBack = World::Current().Now().real;
      return;
    }
  }
}

void Touches::Type(const std::string& text) { World::Current().Raise(Now().typed, text); }

Event<>& Touches::AnyPress() { return Now().anyPress; }
Event<float>& Touches::Wheeled() { return Now().wheeled; }
Event<const std::string&>& Touches::KeyPressed() { return Now().keyPressed; }
Event<const std::string&>& Touches::Typed() { return Now().typed; }

Connection Touches::OnBack(std::function<bool()> handler) {
  auto& handlers = Now().backHandlers;
  std::erase_if(handlers, [](const auto& other) { return !*other.isConnected; });
  const auto isConnected = std::make_shared<bool>(true);
  handlers.push_back({isConnected, std::move(handler)});
  return Connection(isConnected);
}

double Touches::LastBack() { return Now().lastBack; }

const std::vector<Touch>& Touches::Fingers() { return Now().touches; }

int Touches::Count() {
  return int(std::ranges::count_if(Fingers(),
                                   [](const Touch& touch) { return touch.phase != Touch::Phase::Ended; }));
}

bool Touches::IsKeyNew(std::string_view key) { return std::ranges::count(Now().newKeys, key) > 0; }

SceneObject* Touches::WhatIsAt(Vector2 pixel) {
  const auto all = AllAt(pixel);
  return all.empty() ? nullptr : all.front();
}

namespace {

// Of two at one depth the later one in the tree is drawn over the other.
bool LiesOver(const Collider* a, const Collider* b) {
  // The smaller z is nearer to the viewer.
  const float zOfA = a->Owner().transform.WorldPosition().z, zOfB = b->Owner().transform.WorldPosition().z;
  return zOfA != zOfB ? zOfA < zOfB : a->PlaceInTree() > b->PlaceInTree();
}

bool Sees(const Camera& camera, const SceneObject& object) {
  const float distance = object.transform.WorldPosition().z - camera.Owner().transform.WorldPosition().z;
  return camera.Shows(object.layer) && distance >= camera.near && distance <= camera.far;
}

}  // namespace

std::vector<SceneObject*> Touches::AllAt(Vector2 pixel, uint64_t layers) {
  std::vector<SceneObject*> all;
  // Walked from the end, so the hits of the last camera come first in the result.
  for (const auto& camera : std::views::reverse(Camera::All(World::Current()))) {
    const Vector2 point = camera->ToWorld(pixel, 0).Flat();
    if (!camera->takesTouches || !camera->View().Contains(point)) continue;
    std::vector<const Collider*> hit;
    for (const Collider* collider : Now().colliders)
      if (layers >> collider->Owner().layer & 1 && Sees(*camera, collider->Owner()) &&
          collider->Contains(point) && !collider->IsDestroyed() &&
          !Stage::Of(World::Current()).IsClipped(collider->Owner(), point))
        hit.push_back(collider);
    std::ranges::sort(hit, LiesOver);
    // An object with two colliders, or seen by two cameras, is listed once, at its topmost place.
    for (const Collider* collider : hit)
      if (!std::ranges::count(all, &collider->Owner())) all.push_back(&collider->Owner());
  }
  return all;
}

void Touches::CancelBelow(const SceneObject& object) {
  // Gathered first, because CancelPress runs handlers that may change the fingers and what they
  // hold. The walk starts at the parent, so an item on the object itself stays pressed.
  Items cancelled;
  for (const auto& finger : Now().fingers)
    for (const auto& item : finger->held)
      for (auto* above = item ? item->Owner().Parent() : nullptr; above; above = above->Parent())
        if (above == &object) cancelled.push_back(item);
  for (const auto& item : cancelled)
    if (item) item->CancelPress();
}

void Touches::SetEnabled(bool enabled) {
  State& state = Now();
  if (!enabled) {
    // Must come before the fingers are dropped, since it finds the pressed items through them.
    CancelBelow(World::Current().Root());
    for (const auto& finger : std::exchange(state.fingers, {})) {
      // Stops a Hold that is still under way when a Pressed handler calls this.
      finger->isDown = false;
      finger->MoveOver({});
    }
    for (Touch& touch : state.touches) touch.phase = Touch::Phase::Ended;
  }
  state.isEnabled = enabled;
}

bool Touches::IsEnabled() { return Now().isEnabled; }

void Touches::Join(Collider& collider) { Now().colliders.push_back(&collider); }

void Touches::Leave(Collider& collider) { std::erase(Now().colliders, &collider); }

}  // namespace engine
