#pragma once

#include <string_view>
#include <variant>
#include <vector>

#include "engine/SceneObject.h"

namespace engine {

// One value of a scene object, found by its name: "active", "position.x", "rotation", "scale" and "scale.y"
// of the object itself, or a described one of its components: "fill", "color.a", "TextMesh.color". Where the
// component has an operation for it, SetFill, that is called.
class Property {
 public:
  // An error when there is nothing of this name.
  Property(SceneObject& object, std::string_view name);

  // Nothing happens once the object is gone. An asset is named.
  void Set(const Scalar& value) const;  // an error when the value doesn't fit
  void SetNumber(double number) const;
  double Number() const;  // 0 when the value isn't a number

  // The present value, to be restored later.
  using Kept = std::vector<std::variant<Scalar, Ref<Object>>>;
  Kept Keep() const;
  void Restore(const Kept& kept) const;

 private:
  struct OfObject;
  static const OfObject ofObject[];
  bool FindIn(Component& component, std::string_view name);

  Ref<SceneObject> _object;
  const OfObject* _own = nullptr;

  Ref<Component> _component;
  const TypeInfo* _type = nullptr;
  void* _value = nullptr;
  const TypeInfo::Operation* _setter = nullptr;
  bool _isWhole = false;
};

}  // namespace engine
