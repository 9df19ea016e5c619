#include <time.h>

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

// Seconds that this thread has worked: the decoder has one of its own, and other programs don't count.
double WorkedFor() {
  timespec time{};
  clock_gettime(CLOCK_THREAD_CPUTIME_ID, &time);
  return double(time.tv_sec) + double(time.tv_nsec) / 1e9;
}

// A mean of one second, at the pace of a game: the pictures are decoded meanwhile.
double TimeFrames(World& world) {
  constexpr int count = 60;
  double spent = 0;
  for (int i = 0; i < count; ++i) {
    const auto next = std::chrono::steady_clock::now() + std::chrono::microseconds(1'000'000 / count);
    const double before = WorkedFor();
    world.Step(1. / count);
    spent += WorkedFor() - before;
    std::this_thread::sleep_until(next);
  }
  return spent / count;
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
