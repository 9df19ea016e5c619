#pragma once

#include "engine/Component.h"

namespace framework {

// Checks reading and writing of JSON on the device itself. It stands in test scenes only.
class TestSimpleJSON : public engine::Component {
 public:
  void OnStart() override;
  DESCRIBE(TestSimpleJSON, (Component))
};

}  // namespace framework
