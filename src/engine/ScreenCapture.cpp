/*
 * Draws a world's cameras into a texture, without needing a window. All ways in end in
 * DrawCameras, which lets the stage fill a canvas and the painter turn it into a picture. When the
 * painter wants several samples per pixel, the picture is drawn larger by that factor and averaged
 * down, which smooths its edges.
 */
#include "ScreenCapture.h"

#include <cmath>
#include <span>

#include "Camera.h"
#include "Painter.h"
#include "Stage.h"
#include "World.h"

namespace engine {

// Each pixel becomes the mean of a square of them.
static std::shared_ptr<Texture> Shrink(const Texture& large, int times) {
  // DrawCameras passes exact multiples of times; otherwise the division would drop the columns and
  // rows left over.
  const int width = large.Width() / times, height = large.Height() / times;
  const uint32_t square = uint32_t(times * times);
  Texture::Pixels small;
  small.reserve(size_t(width) * size_t(height));
  for (int y = 0; y < height; ++y)
    for (int x = 0; x < width; ++x) {
      // One sum for each byte of the pixel, lowest first, so the channels don't run into each
      // other.
      uint32_t sums[4] = {};
      for (int row = 0; row < times; ++row)
        for (int column = 0; column < times; ++column)
          for (int part = 0; part < 4; ++part)
            sums[part] += large.Pixel(x * times + column, y * times + row) >> part * 8 & 0xFF;
      // Each mean is at most 255 and fits its byte again. The division rounds down: 0, 0, 255 and
      // 255 give 510 / 4 = 127.
      small.push_back(sums[0] / square | sums[1] / square << 8 | sums[2] / square << 16 |
                      sums[3] / square << 24);
    }
  return std::make_shared<Texture>(width, height, std::move(small));
}

static std::shared_ptr<Texture> DrawCameras(World& world, std::span<Camera* const> cameras, int width,
                                            int height) {
  Painter& painter = Painter::Of(world);
  const int samples = painter.SamplesPerPixel();
  // With 2 samples, a picture of 100 by 50 is drawn at 200 by 100 and shrunk back to the size
  // asked for.
  width *= samples;
  height *= samples;
  Canvas canvas;
  Stage::Of(world).Draw(canvas, cameras, {float(width), float(height)});
  const auto picture = painter.PaintPicture(canvas, width, height);
  return samples == 1 ? picture : Shrink(*picture, samples);
}

Task<std::shared_ptr<Texture>> CaptureScreen() {
  co_await EndOfFrame();
  // The world is looked up only after the wait, when the frame is complete.
  co_return DrawScreen(World::Current());
}

std::shared_ptr<Texture> DrawScreen(World& world) {
  return DrawCameras(world, Stage::Of(world).Cameras(), int(world.screen.x), int(world.screen.y));
}

std::shared_ptr<Texture> DrawCamera(const Camera& camera, int width, int height) {
  // The stage takes pointers to cameras that aren't const, hence the cast. With a list of one, no
  // other camera is drawn.
  Camera* const cameras[] = {const_cast<Camera*>(&camera)};
  return DrawCameras(camera.GetWorld(), cameras, width, height);
}

}  // namespace engine
