#include <algorithm>
#include <chrono>
#include <thread>

#include "VideoAnimation.h"
#include "engine/Bench.h"
#include "engine/World.h"
#include "engine/picture/Camera.h"
#include "engine/picture/Screen.h"

namespace engine {
namespace {

// A mean of one second, at the pace of a game: the pictures are decoded meanwhile.
double TimeFrames(World& world) {
  using Clock = std::chrono::steady_clock;
  constexpr int count = 60;
  Clock::duration spent{};
  for (int i = 0; i < count; ++i) {
    const auto start = Clock::now();
    world.Step(1. / count);
    spent += Clock::now() - start;
    std::this_thread::sleep_until(start + std::chrono::microseconds(1'000'000 / count));
  }
  return std::chrono::duration<double>(spent).count() / count;
}

// What the fair's clip adds to a frame, against the same picture at rest.
MEASURE(FrameWithVideo, 1) {
  constexpr double limit = 0.001;
  World world;
  Screen screen(world, "A video");
  screen.SetVerticalSync(false);
  world.assets.Mount("", OpenFolder("build/play/bundles"));
  SceneObject& scene = world.scenes.Active();
  scene.AddChild("camera").Add<Camera>();
  auto& video = scene.AddChild("video").Add<VideoAnimation>();
  video.file = "videos/fair.mp4";
  video.Play();
  TimeFrames(world);
  double moving = 1, resting = 1;
  for (int i = 0; i < 5; ++i) {
    video.Play();
    moving = std::min(moving, TimeFrames(world));
    video.Hold();
    resting = std::min(resting, TimeFrames(world));
  }
  return {moving - resting, limit, "s"};
}

}  // namespace
}  // namespace engine
