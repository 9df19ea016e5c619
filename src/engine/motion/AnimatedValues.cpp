/*
 * Looks up animated values by path and name and keeps each in a map, so that all who ask for one
 * share its first value.
 */
#include "AnimatedValues.h"

#include <stdexcept>

namespace engine {

SceneObject& AnimatedValues::FindObject(const std::string& path) const {
  if (auto* object = _root->FindByPath(path)) return *object;
  throw std::invalid_argument("Animated, but missing: " + _root->Path() + "/" + path);
}

// Text that is no number counts as 0.
float AnimatedValues::Value::FirstNumber() const {
  const auto* scalar = first.empty() ? nullptr : std::get_if<Scalar>(&first.front());
  return scalar ? float(ToNumber(*scalar).value_or(0)) : 0;
}

AnimatedValues::Value& AnimatedValues::Find(const std::string& path, const std::string& name) {
  const std::pair key(path, name);
  if (const auto found = _values.find(key); found != _values.end()) return found->second;
  // A missing object throws before anything is stored.
  return _values.emplace(key, Value{Property(FindObject(path), name)}).first->second;
}

}  // namespace engine
