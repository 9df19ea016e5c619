#pragma once

#include <string>

#include "engine/Ref.h"

namespace engine {

class SceneObject;

// Whatever shows a text: a TextMesh, or what writes several of them at once.
class ITextView {
 public:
  virtual ~ITextView() = default;
  virtual const std::string& Text() const = 0;
  virtual void SetText(const std::string& text) = 0;

  // The one on an object: what writes several labels goes before a label there. None is possible.
  static Ref<ITextView> On(const SceneObject& object);
};

}  // namespace engine
