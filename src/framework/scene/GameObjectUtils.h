#pragma once

#include <functional>
#include <string>
#include <string_view>
#include <vector>

#include "engine/World.h"
#include "engine/motion/ClipPlayer.h"

// Finds, copies and clears objects of the scene.
namespace framework::GameObjectUtils {

using engine::SceneObject;

SceneObject* GetFirstNotActiveParent(SceneObject& obj);  // itself included, the topmost one not
inline std::string GetHierarchyPath(const SceneObject& obj) { return obj.Path(); }
// One line for each object from here down.
std::string GetChildrenTrace(const SceneObject& go, bool traceActivity);
std::vector<SceneObject*> GetChildren(const SceneObject& go, bool onlyActive = false);
// All below it: each before those below itself, or after them.
std::vector<SceneObject*> GetChildsRecursivePreOrder(const SceneObject& parent);
std::vector<SceneObject*> GetChildsRecursivePostOrder(const SceneObject& parent);
SceneObject* FindTransformByName(SceneObject& parent, std::string_view name);  // itself, or an active one

template <class T>
engine::Ref<T> FindComponentInParents(const SceneObject& go) {
  return go.Parent() ? go.Parent()->FindAbove<T>() : nullptr;
}
template <class T>
engine::Ref<T> GetObjectWithTag(std::string_view tagName) {
  const auto tagged = engine::World::Current().Root().FindTagged(tagName);
  return tagged.empty() ? nullptr : tagged.front()->template Get<T>();
}

void SwitchActive(SceneObject& go);  // there and back, so that its hooks run
void ClearChildren(SceneObject& go);
void SetChildrenActive(SceneObject& go, bool value);
inline void SetLayerRecursively(SceneObject& go, int layer) { go.SetLayerOfTree(layer); }

// Puts an object under another one and on its layer, with all below it if asked for.
void AddTo(SceneObject& object, SceneObject& parent, bool resetTransform, bool setLayerRecursive);

// Copies a template, given by its object or one of its components, and gives the same of the copy.
SceneObject& AddChild(SceneObject& parent, const SceneObject& prefab, bool resetTransform,
                      bool setLayerRecursive);
template <std::derived_from<engine::Component> T>
T& AddChild(SceneObject& parent, const T& prefab, bool resetTransform, bool setLayerRecursive) {
  T& copy = SceneObject::Clone(prefab, parent);
  AddTo(copy.Owner(), parent, resetTransform, setLayerRecursive);
  return copy;
}
// Like AddChild, but the copy keeps the template's layer unless asked otherwise.
SceneObject& AddChildSimple(SceneObject& parent, const SceneObject& prefab, bool resetTransform,
                            bool setLayerRecursive);
template <std::derived_from<engine::Component> T>
T& AddChildSimple(SceneObject& parent, const T& prefab, bool resetTransform, bool setLayerRecursive) {
  T& copy = SceneObject::Clone(prefab, parent);
  if (resetTransform) copy.Owner().transform.Reset();
  if (setLayerRecursive) copy.Owner().SetLayerOfTree(parent.layer);
  return copy;
}

// The call follows when the clip has ended, unless the component's object is gone or hidden by then.
void PlayAnimation(engine::Component& mb, engine::Ref<engine::ClipPlayer> anim,
                   std::function<void()> onComplete);
void DelayCall(engine::Component& mb, float delay, std::function<void()> callback);

}  // namespace framework::GameObjectUtils
