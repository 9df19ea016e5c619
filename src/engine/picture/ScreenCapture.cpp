/*
 * Draws cameras into a picture in memory instead of the window, either all of them at the screen's
 * size or a single one at any size.
 */
#include "ScreenCapture.h"

#include <span>

#include "Camera.h"
#include "Painter.h"
#include "Stage.h"
#include "engine/World.h"

namespace engine {

static std::shared_ptr<Texture> DrawCameras(World& world, std::span<Camera* const> cameras, int width,
                                            int height) {
  Painter& painter = Painter::Of(world);
  const int samples = painter.SamplesPerPixel();
  Canvas canvas;
  // With 2 samples, a picture of 100 by 100 is drawn at 200 by 200 and then shrunk, which smooths
  // its edges.
  Stage::Of(world).Draw(canvas, cameras, {float(width * samples), float(height * samples)});
  const auto picture = painter.PaintPicture(canvas, width * samples, height * samples);
  return samples == 1 ? picture : picture->Resize(width, height);
}

Task<std::shared_ptr<Texture>> CaptureScreen() {
  // Changes made later in the same frame are thus in the picture.
  co_await EndOfFrame();
  co_return DrawScreen(World::Current());
}

std::shared_ptr<Texture> DrawScreen(World& world) {
  return DrawCameras(world, Stage::Of(world).Cameras(), int(world.screen.x), int(world.screen.y));
}

std::shared_ptr<Texture> DrawCamera(const Camera& camera, int width, int height) {
  Camera* const cameras[] = {const_cast<Camera*>(&camera)};
  return DrawCameras(camera.GetWorld(), cameras, width, height);
}

}  // namespace engine
