#include "debug/TestScenes.h"
#include "sibling/kit/wheel/WOFXWindow.h"

namespace debug {

namespace {

// The wheel with upgrades, as the server has it.
class WOFXTest : public WindowTestBase {
 public:
  void OpenWindow() override { sibling::WOFXWindow::Open(nullptr); }
  DESCRIBE(WOFXTest, (WindowTestBase))
};
REGISTER_TEST_SCENE(WOFXTest)

}  // namespace

}  // namespace debug
