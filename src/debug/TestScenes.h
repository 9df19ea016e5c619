#pragma once

#include <source_location>
#include <string>
#include <vector>

#include "engine/Component.h"
#include "engine/TypeInfo.h"

namespace debug {

// A component that testers open alone, with a button for each of its operations. It stands in the component's
// .cpp in place of REGISTER, and holds for its folder's projects:
//
//   REGISTER_TEST_SCENE(WheelRotationTest)      // ./play --tester --show WheelRotationTest
#define REGISTER_TEST_SCENE(Class) \
  REGISTER(Class)                  \
  static const ::debug::TestScene sceneOf##Class(#Class);

class TestScene {
 public:
  explicit TestScene(std::string name, std::source_location where = std::source_location::current());
  static std::vector<std::string> All();  // of this project
};

// Opens its window when the scene starts, and at each press.
class WindowTestBase : public engine::Component {
 public:
  void OnStart() override { Run(Begin()); }
  virtual void OpenWindow() = 0;
  DESCRIBE(WindowTestBase, (Component), OpenWindow)

 private:
  engine::Task<> Begin();
};

}  // namespace debug
