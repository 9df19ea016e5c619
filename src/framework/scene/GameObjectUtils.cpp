/*
 * Walks, copies, clears and times scene objects through free functions that keep no state of their
 * own. The listing functions recurse over the children, and the copying ones clone under the
 * parent and then settle layer and transform. The delayed calls are coroutines run by the
 * component that is passed in, so they depend on that component.
 */
#include "GameObjectUtils.h"

#include <fmt/format.h>

#include "TransformUtils.h"

namespace framework {

using engine::SceneObject;

SceneObject* GameObjectUtils::GetFirstNotActiveParent(SceneObject& obj) {
  // The depth check ends the walk at the topmost object, before there is no parent to go on to, so
  // that object's own switch isn't tested.
  for (SceneObject* object = &obj; TransformUtils::GetHierarchyDepth(*object) > 0; object = object->Parent())
    if (!object->IsActive()) return object;
  return nullptr;
}

static void Trace(std::string& text, const SceneObject& object, bool traceActivity, int depth) {
  // An empty text padded to depth * 4 makes the indent: none at depth 0, eight spaces at depth 2.
  text += fmt::format("{:{}}{}", "", depth * 4, object.name);
  if (traceActivity) text += object.IsActive() ? ":True" : ":False";
  text += '\n';
  for (const SceneObject* child : object.Children()) Trace(text, *child, traceActivity, depth + 1);
}
std::string GameObjectUtils::GetChildrenTrace(const SceneObject& go, bool traceActivity) {
  std::string text;
  Trace(text, go, traceActivity, 0);
  return text;
}

std::vector<SceneObject*> GameObjectUtils::GetChildren(const SceneObject& go, bool onlyActive) {
  auto children = go.Children();
  if (onlyActive) std::erase_if(children, [](const SceneObject* child) { return !child->IsActive(); });
  return children;
}

static void AddAllBelow(std::vector<SceneObject*>& all, const SceneObject& parent, bool parentsFirst) {
  for (SceneObject* child : parent.Children()) {
    // A child goes in either before or after its own subtree. If a holds b and c, and b holds d,
    // the orders are b, d, c and d, b, c.
    if (parentsFirst) all.push_back(child);
    AddAllBelow(all, *child, parentsFirst);
    if (!parentsFirst) all.push_back(child);
  }
}
std::vector<SceneObject*> GameObjectUtils::GetChildsRecursivePreOrder(const SceneObject& parent) {
  std::vector<SceneObject*> all;
  AddAllBelow(all, parent, true);
  return all;
}
std::vector<SceneObject*> GameObjectUtils::GetChildsRecursivePostOrder(const SceneObject& parent) {
  std::vector<SceneObject*> all;
  AddAllBelow(all, parent, false);
  return all;
}

SceneObject* GameObjectUtils::FindTransformByName(SceneObject& parent, std::string_view name) {
  return parent.name == name ? &parent : parent.FindNamed(name);
}

void GameObjectUtils::SwitchActive(SceneObject& go) {
  // Each call reads the state anew, so an active object goes off and on again, and an inactive one
  // on and off.
  go.SetActive(!go.IsActive());
  go.SetActive(!go.IsActive());
}
void GameObjectUtils::ClearChildren(SceneObject& go) {
  for (SceneObject* child : go.Children()) {
    child->SetActive(false);
    child->Destroy();
  }
}
void GameObjectUtils::SetChildrenActive(SceneObject& go, bool value) {
  for (SceneObject* child : go.Children()) child->SetActive(value);
}

void GameObjectUtils::AddTo(SceneObject& object, SceneObject& parent, bool resetTransform,
                            bool setLayerRecursive) {
  if (setLayerRecursive)
    object.SetLayerOfTree(parent.layer);
  else
    object.layer = parent.layer;
  // Local values are kept, so under a parent scaled by 2 the object looks twice as large while its
  // own scale stays the same.
  object.SetParent(parent, SceneObject::Keep::Local);
  if (resetTransform) object.transform.Reset();
}

SceneObject& GameObjectUtils::AddChild(SceneObject& parent, const SceneObject& prefab, bool resetTransform,
                                       bool setLayerRecursive) {
  SceneObject& copy = prefab.Clone(parent);
  AddTo(copy, parent, resetTransform, setLayerRecursive);
  return copy;
}
SceneObject& GameObjectUtils::AddChildSimple(SceneObject& parent, const SceneObject& prefab,
                                             bool resetTransform, bool setLayerRecursive) {
  SceneObject& copy = prefab.Clone(parent);
  if (resetTransform) copy.transform.Reset();
  if (setLayerRecursive) copy.SetLayerOfTree(parent.layer);
  return copy;
}

// The parameters are taken by value because the coroutine outlives the call that starts it;
// references could dangle after the first wait.
static engine::Task<> PlayAndCall(engine::Ref<engine::ClipPlayer> anim, std::function<void()> onComplete) {
  anim->Play();
  co_await engine::Until([anim] { return !anim->IsPlaying(); });
  onComplete();
}
void GameObjectUtils::PlayAnimation(engine::Component& mb, engine::Ref<engine::ClipPlayer> anim,
                                    std::function<void()> onComplete) {
  mb.Run(PlayAndCall(std::move(anim), std::move(onComplete)));
}

static engine::Task<> CallLater(float delay, std::function<void()> callback) {
  co_await engine::Seconds(delay);
  callback();
}
void GameObjectUtils::DelayCall(engine::Component& mb, float delay, std::function<void()> callback) {
  mb.Run(CallLater(delay, std::move(callback)));
}

}  // namespace framework
