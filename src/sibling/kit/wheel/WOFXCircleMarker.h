#pragma once

#include "engine/SceneObject.h"
#include "engine/picture/ITextView.h"

namespace sibling {

// A red mark that tells how many upgrades there are, while there are any.
class WOFXCircleMarker : public engine::Component {
 public:
  void SetValue(int64_t count);

  engine::Ref<engine::ITextView> label;
  DESCRIBE(WOFXCircleMarker, (Component), label)
};

}  // namespace sibling
