/*
 * Paints one scene twice, first without a window and then with an OpenGL renderer on an offscreen
 * window, and compares both pictures pixel by pixel. The scene mixes tiling, a partial filling,
 * grey, translucency, clipping, a dark cover and turned flags. The expected picture has to be
 * painted before Painter::Use replaces the world's painter.
 */
#include <SDL.h>
#include <gmock/gmock.h>
#include <sanitizer/lsan_interface.h>

#include <array>

#include "Camera.h"
#include "ClipArea.h"
#include "DarkCover.h"
#include "Painter.h"
#include "ScreenCapture.h"
#include "SpriteRenderer.h"
#include "engine/Finally.h"
#include "engine/TestWorld.h"
#include "engine/content/TestContent.h"

namespace engine {
namespace {

// All other tests see what the processor paints, and players what their card does. Here Mesa plays the card.
TEST(PainterTest, CardsPaintWhatTheProcessorPaints) {
  TestWorld world;
  world.screen = {200, 100};
  // Only the highest lies at the edge of their texture.
  world.assets.Mount("",
                     std::make_unique<TestContent>(TestContent::Files{{"pictures/room.json", R"({"sprites": {
      "high":  {"detail": 0.14, "size": [0.5, 2], "shapes": [{"size": [0.5, 2]}]},
      "wall":  {"detail": 0.14, "size": [0.73, 0.73], "shapes": [{"size": [1, 1], "colors": ["#ff0000"]}]},
      "shade": {"detail": 0.14, "size": [0.34, 0.34], "shapes": [{"size": [1, 1], "colors": ["#0000ffa0"]}]},
      "flag":  {"size": [1, 1], "shapes": [
        {"size": [1, 1], "colors": ["#ff0000"]}, {"size": [0.5, 0.5], "center": [0.25, 0.25], "colors": ["#ffff00"]},
        {"size": [0.5, 0.5], "center": [0.25, -0.25], "colors": ["#0000ff"]}]}}})"}}));
  SceneObject& scene = world.scenes.Active();
  scene.AddChild("camera").Add<Camera>();
  const auto add = [&](float x, float y, const Color& color, const char* sprite = "") -> SpriteRenderer& {
    SceneObject& object = scene.AddChild("box");
    object.transform.SetPosition({x, y, 0});
    auto& box = object.Add<SpriteRenderer>();
    box.size = {4, 4};
    box.color = color;
    box.sprite = world.assets.Find<Sprite>(sprite);
    return box;
  };
  constexpr Color white{1, 1, 1}, glass{1, 0, 0, 0.5f};
  add(0, 0, {0, 1, 0}).size = {20, 10};
  add(-7.5f, 2.5f, glass);
  auto& clock = add(-2.5f, 2.5f, glass);
  clock.filling = SpriteRenderer::Filling::Clockwise;
  clock.fill = 0.75f;
  add(2.5f, 2.5f, white, "room/wall").mode = SpriteRenderer::Mode::Tiled;
  add(7.5f, 2.5f, white, "room/shade");
  add(-7.5f, -2.5f, white, "room/wall").grey = 0.5f;
  SceneObject& window = scene.AddChild("window");
  window.transform.SetPosition({-2.5f, -2.5f, 0});
  window.Add<ClipArea>().size = {2, 2};
  add(-2.5f, -2.5f, white, "room/shade").Owner().SetParent(window);
  // At all right angles, and mirrored in both ways.
  for (int i = 0; i < 12; ++i) {
    // Three flags for each right angle: plain, flipped, and mirrored by scale. Number 7 is flipped
    // and turned by 180 degrees, at x = 2.5. With yellow and blue in two neighbouring quarters, no
    // turn or mirroring looks like another.
    auto& flag = add(1.5f * float(i) - 8, 0, white, "room/flag");
    flag.size = {1, 1};
    flag.flipX = i % 3 == 1;
    flag.Owner().transform.SetScale({i % 3 == 2 ? -1.f : 1.f, 1, 1});
    flag.Owner().transform.SetRotation({0, 0, float(i / 3 * 90)});
  }
  auto& cover = scene.AddChild("cover").Add<DarkCover>();
  cover.Owner().transform.SetPosition({5, -2.5f, 0});
  cover.size = {9, 4};

  const auto paint = [&] { return DrawScreen(world)->Resize(40, 20); };
  const auto expected = paint();
  // Leaks of what is allocated from here to the end of the test aren't reported, so this comes
  // before SDL loads the driver.
  const __lsan::ScopedDisabler ofMesa;
  ASSERT_EQ(SDL_VideoInit("offscreen"), 0) << SDL_GetError();
  // Painter leaves the choice of the driver to SDL, so the hint has to be set before one is made
  // for the window.
  SDL_SetHint(SDL_HINT_RENDER_DRIVER, "opengl");
  SDL_Window* const screen = SDL_CreateWindow("", 0, 0, 200, 100, SDL_WINDOW_OPENGL);
  // Stands before the next assertion, which leaves the test when it fails. The painter goes before
  // its window, and without the hint later tests choose their driver as usual.
  const Finally end([&] {
    Painter::Use(world, nullptr);
    SDL_DestroyWindow(screen);
    SDL_ResetHint(SDL_HINT_RENDER_DRIVER);
    SDL_VideoQuit();
  });
  ASSERT_TRUE(screen) << SDL_GetError();
  Painter::Use(world, screen);
  const auto painted = paint();
  // Leaves out alpha. The parts become int, so that a failure prints numbers and not characters.
  const auto parts = [](uint32_t pixel) {
    const Paint paint = Paint::FromPixel(pixel);
    return std::array<int, 3>{paint.r, paint.g, paint.b};
  };
  // Each part may be off by 9 of 255: 100 passes against 108, but not against 110.
  for (int y = 0; y < 20; ++y)
    for (int x = 0; x < 40; ++x)
      EXPECT_THAT(parts(painted->Pixel(x, y)),
                  testing::Pointwise(testing::FloatNear(9), parts(expected->Pixel(x, y))))
          << x << " " << y;
}

}  // namespace
}  // namespace engine
