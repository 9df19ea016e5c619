// Texts of servers and players, as labels lay them out and draw them.
#include "engine/World.h"
#include "engine/picture/Camera.h"
#include "engine/picture/ScreenCapture.h"
#include "engine/picture/TextMesh.h"

using namespace engine;

extern "C" int LLVMFuzzerTestOneInput(const uint8_t* data, size_t size) {
  static World world;
  static TextMesh& label = [] -> TextMesh& {
    world.screen = {64, 32};
    world.scenes.Active().AddChild("camera").Add<Camera>();
    return world.scenes.Active().AddChild("label").Add<TextMesh>();
  }();
  if (size == 0) return 0;
  label.wrapWidth = float(data[0] % 8);
  label.SetText(std::string(reinterpret_cast<const char*>(data) + 1, size - 1));
  DrawScreen(world);
  return 0;
}
