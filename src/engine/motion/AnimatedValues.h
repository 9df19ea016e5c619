#pragma once

#include <map>
#include <string>

#include "Property.h"

namespace engine {

// The values that animations change on an object and on those below it, and what they were at first.
class AnimatedValues {
 public:
  explicit AnimatedValues(SceneObject& root) : _root(&root) {}

  struct Value {
    Property property;
    Property::Kept first = {};  // empty until it is noted
    void NoteFirst() {          // before a change that is to be restored
      if (first.empty()) first = property.Keep();
    }
    void Restore() const {
      if (!first.empty()) property.Restore(first);
    }
    float FirstNumber() const;
  };
  // The reference stays valid. An error when the object or the value is missing.
  Value& Find(const std::string& path, const std::string& property);
  SceneObject& FindObject(const std::string& path) const;
  SceneObject& Root() const { return *_root; }

 private:
  Ref<SceneObject> _root;
  std::map<std::pair<std::string, std::string>, Value> _values;
};

}  // namespace engine
