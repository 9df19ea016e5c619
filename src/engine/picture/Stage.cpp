/*
 * Keeps a world's drawables in drawing order and draws them for a list of cameras. Joining and
 * leaving set _changed; the next Draw then finds the items' places and clip areas, sorts by depth,
 * sorting order and place, narrows the clip windows and goes through the items once per camera.
 * Each drawable holds its index in _items, so whatever moves the items has to number them again.
 */
#include "Stage.h"

#include <algorithm>
#include <tuple>

#include "Camera.h"
#include "ClipArea.h"
#include "Drawable.h"
#include "engine/World.h"

namespace engine {

static const PerWorld<Stage> stage;

Stage& Stage::Of(World& world) { return stage.In(world); }

void Stage::Join(Drawable& drawable) {
  if (_items.size() == _items.capacity()) ForgetLeft();  // frames that nobody sees don't do it
  drawable._stageItem = _items.size();
  _items.push_back({&drawable, 0, 0, 0, -1, false});
  _changed = true;
}

void Stage::Leave(Drawable& drawable) {
  // The slot is emptied but stays: erasing it would shift the items behind it and make the indices
  // in their drawables wrong.
  _items[drawable._stageItem].drawable = nullptr;
  _changed = true;
}

void Stage::Join(ClipArea& area) {
  _clips.push_back({&area, -1, {}});
  _changed = true;
}

void Stage::Leave(ClipArea& area) {
  std::erase_if(_clips, [&](const Clip& clip) { return clip.area == &area; });
  _changed = true;
}

const std::vector<Camera*>& Stage::Cameras() {
  const auto key = [](const Camera* camera) { return std::pair(camera->depth, camera->PlaceInTree()); };
  if (!std::ranges::is_sorted(_cameras, {}, key)) std::ranges::sort(_cameras, {}, key);
  return _cameras;
}

bool Stage::IsClipped(const SceneObject& object, Vector2 point) const {
  return std::ranges::any_of(_clips, [&](const Clip& clip) {
    return clip.area->Owner().PlaceInTree().Holds(object.PlaceInTree().begin) &&
           !clip.area->Bounds().Contains(point);
  });
}

void Stage::Draw(Canvas& canvas, std::span<Camera* const> cameras, Vector2 pixels) {
  if (cameras.empty()) return;
  // FindPlaces has to come before Sort. It drops the emptied slots, which Sort would dereference,
  // and it learns of them by _changed, which Sort clears.
  FindPlaces(cameras.front()->GetWorld());
  Sort();
  // Bounds can move without a change in the tree, so the windows are reckoned at each Draw. An
  // outer area stands before its inner ones in _clips, so its window is ready when they need it.
  for (Clip& clip : _clips) {
    clip.window = clip.area->Bounds();
    if (clip.outer >= 0) clip.window = clip.window.Overlap(_clips[size_t(clip.outer)].window);
  }
  for (const Camera* camera : cameras) Draw(canvas, *camera, pixels);
}

void Stage::ForgetLeft() {
  std::erase_if(_items, [](const Item& item) { return !item.drawable; });
  // When ten drawables remain, at least ten more can join before the list is full and swept again.
  _items.reserve(_items.size() * 2);
  NumberItems();
}

void Stage::NumberItems() {
  for (size_t i = 0; i < _items.size(); ++i) _items[i].drawable->_stageItem = i;
}

void Stage::FindPlaces(World& world) {
  if (!_changed && _treeVersion == world.TreeVersion()) return;
  _treeVersion = world.TreeVersion();
  ForgetLeft();
  std::ranges::sort(_clips, {}, [](const Clip& clip) { return clip.area->PlaceInTree(); });
  for (size_t i = 0; i < _clips.size(); ++i)
    _clips[i].outer = FindClip(_clips[i].area->Owner().PlaceInTree().begin);
  for (Item& item : _items) {
    item.place = item.drawable->PlaceInTree();
    item.clip = FindClip(item.place);
    item.isDestroyed = item.drawable->IsDestroyed();
  }
  // Sort notices a new z or sortingOrder by itself but not a new place, so it has to be told.
  _changed = true;
}

// Of the areas around a place the last one begins nearest to it.
int Stage::FindClip(uint32_t place) const {
  for (int i = int(_clips.size()) - 1; i >= 0; --i) {
    const SceneObject::Place& area = _clips[size_t(i)].area->Owner().PlaceInTree();
    // The strict comparison keeps an area from becoming its own outer one: FindPlaces asks with
    // the very place where the area's object begins.
    if (area.begin < place && area.Holds(place)) return i;
  }
  return -1;
}

bool Stage::Item::IsBehind(const Item& other) const {
  // A greater z is farther away and drawn first: z 5 comes before z 2 whatever their sorting
  // orders are.
  if (z != other.z) return z > other.z;
  return std::tie(sortingOrder, place) < std::tie(other.sortingOrder, other.place);
}

void Stage::Sort() {
  for (Item& item : _items) {
    const float z = item.drawable->Owner().transform.WorldPosition().z;
    _changed |= z != item.z || item.drawable->sortingOrder != item.sortingOrder;
    item.z = z;
    item.sortingOrder = item.drawable->sortingOrder;
  }
  if (!std::exchange(_changed, false)) return;
  if (!std::ranges::is_sorted(_items, &Item::IsBehind)) std::ranges::sort(_items, &Item::IsBehind);
  NumberItems();
}

// Outlines and shadows reach beyond the bounds of a text, by less than half its height. Particles have no
// bounds.
static bool IsOutside(Rect bounds, const Canvas::Space& space, const Rect& seen) {
  if (bounds.IsEmpty()) return false;
  const float margin = bounds.Size().y / 2;
  bounds.min = bounds.min - Vector2{margin, margin};
  bounds.max = bounds.max + Vector2{margin, margin};
  return space.Around(bounds).Overlap(seen).IsEmpty();
}

void Stage::Draw(Canvas& canvas, const Camera& camera, Vector2 pixels) {
  const Canvas::Space fromView{{pixels.x, 0}, {0, -pixels.y}, {0, pixels.y}};
  // Pixels for one unit of the world: a viewport 1080 pixels high and a camera height of 10 give
  // 108.
  const float scale = camera.viewport.Size().y * pixels.y / camera.height;
  const Vector3 eye = camera.Owner().transform.WorldPosition();
  Canvas::Space space{{scale, 0}, {0, -scale}, {}};
  // The eye lands on the middle of the viewport, whatever part of the canvas that covers.
  space.origin = fromView.Apply(camera.viewport.Center()) - space.Turn(eye.Flat());
  const Rect view = fromView.Around(camera.viewport);

  for (const Item& item : _items) {
    if (item.isDestroyed) continue;
    const SceneObject& object = item.drawable->Owner();
    if (!camera.Shows(object.layer) || item.z < eye.z + camera.near || item.z > eye.z + camera.far) continue;
    const Rect seen = item.clip < 0 ? view : view.Overlap(space.Around(_clips[size_t(item.clip)].window));
    if (seen.IsEmpty()) continue;
    const Canvas::Space own = space.Apply(object.transform.World());
    // Items outside of clip areas aren't asked for their bounds, which for a text can mean laying
    // it out.
    if (item.clip >= 0 && IsOutside(item.drawable->LocalBounds(), own, seen)) continue;
    canvas.Clip(seen);
    canvas.Enter(own);
    camera.GetWorld().Guard([&] { item.drawable->Draw(canvas); });
  }
}

}  // namespace engine
