/*
 * Lets testers have the spin button pressed for them and dump the tutorials' state. The presser is
 * a component that the menu puts on the button's own object at first use and finds there later, so
 * whether it is on is remembered with the button and not in the menu.
 */
#include "debug/TestersMenu.h"
#include "engine/World.h"
#include "framework/log/Log.h"
#include "lobby/hud/SpinButton.h"
#include "lobby/tutorial/TutorialSystem.h"

namespace debug {

using namespace engine;
using namespace framework;
namespace Log = framework::Log;

namespace {

// Presses a button once in each frame, so that the machine spins whenever it can.
class SpinPresserTest : public Component {
 public:
  void StartStopPressing() { presserEnabled = !presserEnabled; }

  Ref<TouchItem> uiItem;  // the first one here unless set
  bool presserEnabled = false;

  void OnStart() override {
    // A failed search is just logged; the updates then find no item and do nothing.
    if (!uiItem) uiItem = Owner().Find<TouchItem>(SceneObject::Among::All);
    if (!uiItem) Log::Error("no UIItem in presser");
  }
  void OnUpdate() override {
    // A button that is hidden for a while gets no clicks, but the presser stays enabled and goes
    // on when the button is back.
    if (presserEnabled && uiItem && uiItem->Owner().IsActiveInHierarchy()) uiItem->Click();
  }
  DESCRIBE(SpinPresserTest, (Component), uiItem, presserEnabled, StartStopPressing)
};
REGISTER(SpinPresserTest)

void StartOrStopPresser() {
  const auto button = World::Current().Root().Find<lobby::SpinButton>();
  if (!button) return Log::Error("SpinButton component not found");
  auto presser = button->Owner().Get<SpinPresserTest>();
  // A new presser is off, so the switch below turns it on; the next call finds the same one and
  // turns it off.
  if (!presser) presser = &button->Owner().Add<SpinPresserTest>();
  presser->StartStopPressing();
}

class DebugMenuItemUtilities : public TestMenuItem {
 public:
  DebugMenuItemUtilities() : TestMenuItem("Utilities") {}
  DebugMenuItems GetChilds() override {
    return {Action("Start/Stop SpinPresser", StartOrStopPresser), Action("Dump DWS Tutorial State", [] {
              if (auto* tutorials = app::ServiceProvider::tutorialSystem.Find())
                tutorials->DumpCurrentState();
            })};
  }
};
const TestersEntry<DebugMenuItemUtilities> entry;

}  // namespace

}  // namespace debug
