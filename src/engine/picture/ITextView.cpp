/*
 * Searches an object's components for a view that is no TextMesh, and falls back to its TextMesh.
 */
#include "TextMesh.h"
#include "engine/SceneObject.h"

namespace engine {

Ref<ITextView> ITextView::On(const SceneObject& object) {
  for (Component* component : object.Components())
    if (auto* view = dynamic_cast<ITextView*>(component); view && !dynamic_cast<TextMesh*>(component))
      return view;
  return object.Get<TextMesh>();
}

}  // namespace engine
