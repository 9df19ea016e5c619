/*
 * Five small scenes, each for one widget or service and with no state in common. Three mostly pass
 * calls on, to the web view, the flying coins and a turning wheel. The stopwatch scene reads its
 * watch whenever the world signals a pause, and the Muerte wheel keeps handles of its tasks so
 * that turns don't overlap.
 */
#include <array>

#include "app/player/StopWatchMimic.h"
#include "app/services/ServiceProvider.h"
#include "app/services/WebviewService.h"
#include "debug/TestScenes.h"
#include "engine/World.h"
#include "themes/muerte/MuerteWheel.h"
#include "ui/flights/ResourcesAnimationManager.h"

namespace debug {

using namespace engine;

namespace {

class WebViewTest : public Component {
 public:
  void OpenWebView() { app::ServiceProvider::webviewService->ShowWebView("https://example.org/"); }
  DESCRIBE(WebViewTest, (Component), OpenWebView)
};
REGISTER_TEST_SCENE(WebViewTest)

// Ten coins. Where nothing counts them, they are there at once.
class LaunchMoneyAnimationTest : public Component {
 public:
  void Launch() { ui::ResourcesAnimationManager::PlayAnimation(ui::ESlotResources::Money, Owner()); }
  DESCRIBE(LaunchMoneyAnimationTest, (Component), Launch)
};
REGISTER_TEST_SCENE(LaunchMoneyAnimationTest)

// Goes on while the game is in the background.
class StopWatchTest : public Component {
 public:
  Ref<TextMesh> label;
  void OnStart() override {
    _watch = app::StopWatchMimic::StartNew();
    // The signal's flag is ignored: the label is written anew whichever way it changes.
    _pauses = GetWorld().Paused.Connect([this](bool) { Read(); });
  }
  void Read() { label->SetText(std::to_string(_watch.Elapsed())); }
  DESCRIBE(StopWatchTest, (Component), label, Read)

 private:
  app::StopWatchMimic _watch;
  Connection _pauses;
};
REGISTER_TEST_SCENE(StopWatchTest)

class MuerteWheelTest : public Component {
 public:
  Ref<themes::muerte::MuerteWheel> wheel;
  int targetSector = 0;

  void OnStart() override { Show(); }
  void Rotate() {
    // A turn that still runs is left to end, because Show would stop its task.
    if (_turning.IsRunning()) return;
    Show();
    wheel->SpinToTargetSector();
    // From here the handle stands for the turn. The showing from OnStart isn't noted in it, so it
    // doesn't hold up the first Rotate.
    _turning = _showing;
  }
  void RotateToRandom() {
    targetSector = GetWorld().random.Range(0, int(freeSpins.size()));
    Rotate();
  }
  DESCRIBE(MuerteWheelTest, (Component), wheel, targetSector, Rotate, RotateToRandom)

 private:
  static constexpr std::array freeSpins{2, 3, 4, 0, 6, 7, 8, 9, 0, 1};
  void Show() {
    std::vector<themes::muerte::MuerteWheelSector> sectors;
    // A count of 0 marks a bonus game: the sectors at index 3 and 8 of the ten.
    for (const int count : freeSpins) sectors.push_back({count > 0 ? "freeSpins" : "bonusGame", 1, count});
    // The earlier task is stopped first, so that two don't work on the same wheel.
    _showing.Stop();
    _showing = Run(wheel->Show(sectors, targetSector));
  }

  TaskHandle _showing, _turning;
};
REGISTER_TEST_SCENE(MuerteWheelTest)

class WheelRotationTest : public Component {
 public:
  Ref<ui::WheelRotation> wheel;
  int sectors = 12, targetSector = 3;

  // The number of sectors is read only here; a later change of the field doesn't reach the wheel.
  void OnStart() override { wheel->SetSectors(size_t(sectors)); }
  void BeginRotate() { wheel->BeginRotateToSector(float(targetSector)); }
  void Slowdown() { wheel->Slowdown(); }
  DESCRIBE(WheelRotationTest, (Component), wheel, sectors, targetSector, BeginRotate, Slowdown)
};
REGISTER_TEST_SCENE(WheelRotationTest)

}  // namespace

}  // namespace debug
