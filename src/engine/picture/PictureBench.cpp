/*
 * Each benchmark builds a world of its own first and then hands the work of one frame to Compare,
 * Limit or Allocations as a callable, so the building stays out of that work. Where a Screen
 * exists, World::Step also shows the frame, because the screen is connected to the world's Render
 * event. The scrolling list has no window, so its callable steps the world and then calls
 * Stage::Draw itself. Frame counters live outside the callables, which makes each call a new frame
 * with new places or texts.
 */
#include <SDL.h>

#include <cmath>

#include "Camera.h"
#include "ClipArea.h"
#include "Screen.h"
#include "SpriteRenderer.h"
#include "Stage.h"
#include "TextMesh.h"
#include "engine/Bench.h"
#include "engine/World.h"

namespace engine {
namespace {

std::shared_ptr<Texture> MakeTexture(int size) {
  return std::make_shared<Texture>(size, size, Texture::Pixels(size_t(size * size), 0xFF8040FF));
}

// Where the how many-th of the moving things is.
Vector2 PlaceOf(int index, float time) {
  // Rows of 50, with the row from a division of integers: at time 0, index 73 is column 23 of row
  // 1, at -0.55, -4.46. A growing time moves all of them right and down alike.
  return {float(index % 50) * 0.35f - 8.6f + time, float(index / 50) * 0.24f - 4.7f - time};
}

MEASURE(MovingSprites, 1.3) {
  constexpr int count = 2000, size = 24;
  World world;
  Screen screen(world, "Moving sprites");
  screen.SetVerticalSync(false);
  SceneObject& scene = world.scenes.Active();
  scene.AddChild("camera").Add<Camera>();
  Sprite sprite(MakeTexture(size));
  std::vector<SceneObject*> objects;
  for (int i = 0; i < count; ++i) {
    objects.push_back(&scene.AddChild("sprite"));
    objects.back()->Add<SpriteRenderer>().sprite = &sprite;
  }
  int frame = 0;

  SDL_Renderer* const renderer = SDL_GetRenderer(screen.Window());
  SDL_Texture* const texture =
      SDL_CreateTexture(renderer, SDL_PIXELFORMAT_RGBA32, SDL_TEXTUREACCESS_STATIC, size, size);
  // The pitch is in bytes: 24 pixels of 4 bytes are 96 to a row.
  SDL_UpdateTexture(texture, nullptr, sprite.texture->GetPixels().data(), size * 4);
  SDL_SetTextureBlendMode(texture, SDL_BLENDMODE_BLEND);
  std::vector<SDL_Vertex> vertices(count * 4);
  std::vector<int> corners;
  // Two triangles for each box, which share the diagonal from corner 0 to corner 2; box 1 gets 4,
  // 5, 6, 4, 6, 7. This relies on the second callable writing the corners around the box, not row
  // by row.
  for (int i = 0; i < count; ++i)
    for (const int corner : {0, 1, 2, 0, 2, 3}) corners.push_back(i * 4 + corner);

  // Both callables advance the same counter. The sine keeps the boxes within 0.3 units of their
  // first places, however many frames run.
  const auto time = [&] { return std::sin(float(++frame) / 100) * 0.3f; };
  return Compare(
      [&] {
        const float now = time();
        for (int i = 0; i < count; ++i) objects[size_t(i)]->transform.SetPosition(PlaceOf(i, now));
        world.Step(0.01);
      },
      [&] {
        // Ten units fill the height of the screen. A box is size / 100 units wide, so at a height
        // of 720 the scale is 72 and half a box 8.64 pixels.
        const float now = time(), scale = world.screen.y / 10, half = size * scale / 200;
        for (int i = 0; i < count; ++i) {
          const Vector2 place = PlaceOf(i, now);
          const float x = world.screen.x / 2 + place.x * scale, y = world.screen.y / 2 - place.y * scale;
          SDL_Vertex* const quad = &vertices[size_t(i) * 4];
          quad[0] = {{x - half, y - half}, {255, 255, 255, 255}, {0, 0}};
          quad[1] = {{x + half, y - half}, {255, 255, 255, 255}, {1, 0}};
          quad[2] = {{x + half, y + half}, {255, 255, 255, 255}, {1, 1}};
          quad[3] = {{x - half, y + half}, {255, 255, 255, 255}, {0, 1}};
        }
        SDL_SetRenderDrawColor(renderer, 0, 0, 0, 255);
        SDL_RenderClear(renderer);
        SDL_RenderGeometry(renderer, texture, vertices.data(), count * 4, corners.data(), count * 6);
        SDL_RenderPresent(renderer);
      });
}

// A long list moves behind a window that shows seven of its rows. Painting isn't measured.
MEASURE(ScrollingFiveHundredRows, 1) {
  World world;
  SceneObject& scene = world.scenes.Active();
  scene.AddChild("camera").Add<Camera>();
  SceneObject& list = scene.AddChild("list");
  list.Add<ClipArea>().size = {8, 7};
  SceneObject& rows = list.AddChild("rows");
  Sprite sprite(MakeTexture(24));
  for (int i = 0; i < 500; ++i) {
    SceneObject& row = rows.AddChild("row");
    row.transform.SetPosition(Vector2{0, float(-i)});
    for (int part = 0; part < 4; ++part) {
      SceneObject& object = row.AddChild("part");
      object.transform.SetPosition(Vector2{float(part), 0});
      if (part < 2)
        object.Add<SpriteRenderer>().sprite = &sprite;
      else
        object.Add<TextMesh>().SetText("Row " + std::to_string(i));
    }
  }
  Stage& stage = Stage::Of(world);
  Canvas canvas;
  int frame = 0;
  return Limit(
      [&] {
        // The list climbs a tenth of a unit per frame and starts over after 5000 frames, when all
        // 500 rows have passed. In frame 250 it is at 25, which brings row 25 to the middle of the
        // window.
        rows.transform.SetPosition(Vector2{0, float(++frame % 5000) * 0.1f});
        world.Step(0.01);
        canvas.Clear();
        stage.Draw(canvas, stage.Cameras(), world.screen);
      },
      0.0003);
}

// What a celebration lays over the game is larger than any screen, and may cost no more for that.
MEASURE(CoverLargerThanTheScreen, 2) {
  Sprite sprite(MakeTexture(256));
  const auto makeFrame = [&](float size) {
    struct Covered {
      // The world must stand before the screen: members are destroyed in reverse order, and the
      // screen's destructor still uses the world.
      World world;
      Screen screen{world, "A cover"};
    };
    const auto covered = std::make_shared<Covered>();
    covered->screen.SetVerticalSync(false);
    SceneObject& scene = covered->world.scenes.Active();
    scene.AddChild("camera").Add<Camera>();
    SceneObject& cover = scene.AddChild("cover");
    cover.transform.SetScale({size, size, 1});
    auto& renderer = cover.Add<SpriteRenderer>();
    renderer.sprite = &sprite;
    renderer.color.a = 0.8f;
    // The callable shares ownership, so world and window outlive makeFrame and stay until the last
    // copy of the callable is gone.
    return [covered] { covered->world.Step(0.01); };
  };
  return Compare(makeFrame(40), makeFrame(7));
}

// Counters change their texts in each frame.
MEASURE(SteadyPictureAllocations, 0) {
  World world;
  Screen screen(world, "A steady picture");
  screen.SetVerticalSync(false);
  SceneObject& scene = world.scenes.Active();
  scene.AddChild("camera").Add<Camera>();
  Sprite sprite(MakeTexture(24));
  std::vector<SceneObject*> objects;
  std::vector<TextMesh*> texts;
  for (int i = 0; i < 500; ++i) {
    objects.push_back(&scene.AddChild("sprite"));
    objects.back()->Add<SpriteRenderer>().sprite = &sprite;
  }
  for (int i = 0; i < 50; ++i) texts.push_back(&scene.AddChild("text").Add<TextMesh>());
  int frame = 0;
  const auto step = [&] {
    ++frame;
    for (int i = 0; i < 500; ++i) objects[size_t(i)]->transform.SetPosition(PlaceOf(i, float(frame % 10)));
    // 7919 is more than the 50 texts, so no text repeats one of the frame before, and the numbers
    // keep seven digits for more than a thousand frames.
    for (int i = 0; i < 50; ++i) texts[size_t(i)]->SetText(std::to_string(1'000'000 + frame * 7919 + i));
    world.Step(0.01);
  };
  // These steps come before Allocations, so that whatever is only allocated in the first frames is
  // already there.
  for (int i = 0; i < 50; ++i) step();
  return Allocations(step);
}

}  // namespace
}  // namespace engine
