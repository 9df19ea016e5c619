/*
 * Small scenes are drawn without a window, and single pixels of the result are compared with the
 * expected colours. The fixture supplies a camera and a screen of 100 by 100 pixels; AddBox places
 * coloured boxes and At looks at one place. At draws the whole screen anew in each call, so a
 * change to the scene shows in the next expectation without a step of the world. Other tests go to
 * Texture directly and check when pixels are made, kept or read from files. One test counts
 * allocated bytes and therefore needs a sanitizer's runtime.
 */
#include <gtest/gtest.h>
#include <sanitizer/allocator_interface.h>

#include "Camera.h"
#include "ClipArea.h"
#include "Paint.h"
#include "Painter.h"
#include "ScreenCapture.h"
#include "SpriteRenderer.h"
#include "Stage.h"
#include "TextMesh.h"
#include "engine/TestWorld.h"
#include "engine/content/TestContent.h"

namespace engine {
namespace {

constexpr Color red{1, 0, 0}, green{0, 1, 0}, blue{0, 0, 1};

// A screen of 100 pixels each way: 10 to a unit.
struct PictureTest : testing::Test {
  PictureTest() {
    world.screen = {100, 100};
    scene.AddChild("camera").Add<Camera>();
  }
  // Without a sprite a box is a plain area of its colour. By default it reaches from -1 to 1
  // around its place.
  SpriteRenderer& AddBox(const Color& color, const Vector3& place = {}, Vector2 size = {2, 2}) {
    SceneObject& object = scene.AddChild("box");
    object.transform.SetPosition(place);
    return object.Add<SpriteRenderer>([&](SpriteRenderer& box) {
      box.size = size;
      box.color = color;
    });
  }
  // What is seen at a place in the world.
  Color At(float x, float y) {
    const auto picture = DrawScreen(world);
    // The rows of a picture run downwards, so y is subtracted: -1.5, 0.5 is pixel 35, 45. Places
    // must stay within 5 units of the middle, and x = 5 or y = -5 would already be pixel 100,
    // outside the picture.
    return ColorOf(picture->Pixel(int(50 + x * 10), int(50 - y * 10)));
  }
  static Color ColorOf(uint32_t pixel) { return Paint::FromPixel(pixel).ToColor(); }

  TestWorld world;
  SceneObject& scene = world.scenes.Active();
};

TEST_F(PictureTest, NearerThingsLieOnTopThenHigherOnesThenLaterOnes) {
  auto& first = AddBox(red);
  AddBox(green);
  EXPECT_EQ(At(0, 0), green);
  first.sortingOrder = 1;
  EXPECT_EQ(At(0, 0), red);
  // Blue has a sortingOrder of 0 and still covers red with its 1, since the smaller z is compared
  // first.
  AddBox(blue, {0, 0, -1});
  EXPECT_EQ(At(0, 0), blue);
  first.Owner().transform.SetPosition({0, 0, -2});
  EXPECT_EQ(At(0, 0), red);
}

TEST_F(PictureTest, LayersDecideWhichCameraDraws) {
  AddBox(red).Owner().layer = world.Layer("Windows");
  // Green is nearer than red, so a single camera for both would show green. Red wins because the
  // camera with the greater depth draws its layer over the finished picture of the other.
  AddBox(green, {0, 0, -5});
  auto& windows = scene.AddChild("camera").Add<Camera>();
  windows.depth = 1;
  // The layers are a mask with one bit for each layer's number: number 3 would be 8.
  windows.layers = 1 << world.Layer("Windows");
  EXPECT_EQ(At(0, 0), red);
  windows.SetEnabled(false);
  EXPECT_EQ(At(0, 0), green);
}

TEST_F(PictureTest, ContentNamesTheLayersOfACamera) {
  world.assets.Mount("", std::make_unique<TestContent>(TestContent::Files{
                             {"templates/camera.json", R"({"Camera": {"layers": ["Windows", "Hints"]}})"}}));
  const auto& camera = *world.assets.Find<SceneObject>("camera")->Clone(scene).Get<Camera>();
  EXPECT_TRUE(camera.Shows(world.Layer("Windows")));
  EXPECT_TRUE(camera.Shows(world.Layer("Hints")));
  EXPECT_FALSE(camera.Shows(0));
}

TEST_F(PictureTest, WhatIsDestroyedIsNotSeenAnyMore) {
  AddBox(red);
  AddBox(green).Owner().Destroy();
  EXPECT_EQ(At(0, 0), red) << "a list that is built anew would flicker";
  // Both boxes had this name, so the search must pass over the destroyed green one. This time only
  // the renderer goes, and its object stays.
  scene.FindChild("box")->Get<SpriteRenderer>()->Destroy();
  EXPECT_NE(At(0, 0), red);
}

TEST_F(PictureTest, FramesThatNobodySeesTakeNoMemory) {
  SceneObject& object = AddBox(red).Owner();
  const auto blink = [&] {
    object.SetActive(false);
    object.SetActive(true);
    world.Step(0.1);
  };
  // The first hundred rounds let lists grow to their lasting size. Nothing is drawn in between, so
  // a list that gathers changes until the next drawing would show up as more bytes after the
  // second hundred.
  for (int i = 0; i < 100; ++i) blink();
  const size_t before = __sanitizer_get_current_allocated_bytes();
  for (int i = 0; i < 100; ++i) blink();
  EXPECT_EQ(__sanitizer_get_current_allocated_bytes(), before);
  EXPECT_EQ(At(0, 0), red);
}

TEST_F(PictureTest, ClipAreasHideWhatLeavesThem) {
  auto& reel = scene.AddChild("reel");
  reel.Add<ClipArea>().size = {2, 2};
  auto& inner = reel.AddChild("inner");
  inner.transform.SetPosition({1, 0, 0});
  // The outer area reaches from -1 to 1 both ways, this one from 0 to 2 across and from -4 to 4
  // upwards. What lies in both is 0 to 1 across and -1 to 1 upwards, and only there may green
  // appear.
  inner.Add<ClipArea>().size = {2, 8};
  AddBox(red, {}, {8, 8}).Owner().SetParent(reel);
  EXPECT_EQ(At(-0.5, 0.5), red);
  EXPECT_NE(At(-0.5, 1.5), red);
  AddBox(green, {0, 0, -1}, {8, 8}).Owner().SetParent(inner);
  EXPECT_EQ(At(-0.5, 0.5), red);
  EXPECT_EQ(At(0.5, 0.5), green);
  EXPECT_NE(At(0.5, 1.5), green);
}

TEST_F(PictureTest, WhatAClipAreaHidesIsNotDrawn) {
  SceneObject& list = scene.AddChild("list");
  list.Add<ClipArea>().size = {10, 3};
  // The area ends at -1.5, so only the rows at 0 and -1 reach into it; the row at -2 begins at
  // -1.6. The limit of 4 below leaves some room.
  for (int i = 0; i < 500; ++i) AddBox(red, {0, float(-i)}, {4, 0.8f}).Owner().SetParent(list);
  TextMesh& outlined = list.AddChild("outlined").Add<TextMesh>([](TextMesh& text) {
    text.size = 1;
    text.outline = 0.2f;
    text.outlineColor = green;
    text.SetText("O");
  });
  const auto draw = [&] {
    Stage& stage = Stage::Of(world);
    Canvas canvas;
    stage.Draw(canvas, stage.Cameras(), world.screen);
    return canvas.Quads().size();
  };
  outlined.Owner().transform.SetPosition({0, 5, 0});
  const size_t rows = draw();
  EXPECT_LE(rows, 4);
  // This puts the lower end of the letter at 1.6, just above the area's end at 1.5. The outline of
  // 0.2 reaches down to 1.4, so a check of the letter's bounds alone would leave it out.
  outlined.Owner().transform.SetPosition({0, 1.6f - outlined.LocalBounds().min.y, 0});
  EXPECT_EQ(draw(), rows + 2) << "its outline reaches in";
}

TEST_F(PictureTest, FillsShowAPart) {
  auto& box = AddBox(red, {}, {4, 4});
  // A quarter of 4 units is 1, so from the left the box shows -2 to -1: -1.5 is seen and -0.5 is
  // not. The two turning fills start at the top, and their quarter is the upper right or the upper
  // left of the box.
  box.SetFill(0.25f);
  const struct {
    SpriteRenderer::Filling filling;
    Vector2 seen, hidden;
  } cases[] = {
      {SpriteRenderer::Filling::FromLeft, {-1.5, 0}, {-0.5, 0}},
      {SpriteRenderer::Filling::FromRight, {1.5, 0}, {0.5, 0}},
      {SpriteRenderer::Filling::FromTop, {0, 1.5}, {0, 0.5}},
      {SpriteRenderer::Filling::FromBottom, {0, -1.5}, {0, -0.5}},
      {SpriteRenderer::Filling::Clockwise, {1.5, 0.5}, {-1.5, 0.5}},
      {SpriteRenderer::Filling::CounterClockwise, {-1.5, 0.5}, {1.5, 0.5}},
  };
  for (const auto& [filling, seen, hidden] : cases) {
    box.filling = filling;
    EXPECT_EQ(At(seen.x, seen.y), red) << NameOf(filling);
    EXPECT_NE(At(hidden.x, hidden.y), red) << NameOf(filling);
  }
  box.filling = SpriteRenderer::Filling::FromLeft;
  EXPECT_EQ(box.Bounds(), (Rect{{-2, -2}, {-1, 2}}));
}

// 3 by 3 pixels, each a border or the middle of its own colour.
TEST_F(PictureTest, SlicedSpritesStretchBetweenTheirBorders) {
  // Red is the lowest byte of a pixel and green the next, so red tells the column and green the
  // row of a part: 0, 100 or 200.
  const auto color = [](uint32_t x, uint32_t y) { return 0xFF000000 | x * 100 | y * 100 << 8; };
  Texture::Pixels pixels;
  for (uint32_t y = 0; y < 30; ++y)
    for (uint32_t x = 0; x < 30; ++x) pixels.push_back(color(x / 10, y / 10));
  // With 10 pixels to a unit, each of the nine parts is one unit wide and high.
  Sprite sprite(std::make_shared<Texture>(30, 30, pixels), 10);
  sprite.borders = {10, 10, 10, 10};
  auto& box = AddBox({}, {}, {8, 6});
  box.sprite = &sprite;
  // The box reaches from -4 to 4 and from -3 to 3. Its borders stay one unit wide, so -2.5, 1.5
  // already lies in the middle part, which is stretched to 6 by 4 units.
  box.mode = SpriteRenderer::Mode::Sliced;
  EXPECT_EQ(At(-3.5, 2.5), ColorOf(color(0, 0)));
  EXPECT_EQ(At(-2.5, 1.5), ColorOf(color(1, 1)));
  EXPECT_EQ(At(2.5, -1.5), ColorOf(color(1, 1)));
  EXPECT_EQ(At(3.5, -1.5), ColorOf(color(2, 1)));
  box.flipX = true;
  EXPECT_EQ(At(-3.5, 2.5), ColorOf(color(2, 0)));
  // Tiles of 3 units start at the left end, at -4, -1 and 2. So -0.5 is in the first column of the
  // second tile, and 3.5 is in the second column of the third, which the box cuts off.
  box.mode = SpriteRenderer::Mode::Tiled;
  box.flipX = false;
  EXPECT_EQ(At(-0.5, 2.5), ColorOf(color(0, 0)));
  EXPECT_EQ(At(3.5, 2.5), ColorOf(color(1, 0)));
  // The pivot is a share of the size: at 1 the right end lies at the object's place, and the box
  // reaches from -8 to 0.
  box.pivot = {1, 0.5f};
  EXPECT_EQ(box.Bounds(), (Rect{{-8, -3}, {0, 3}}));
}

TEST_F(PictureTest, LargeTurnedOrMirroredPicturesShowNothingFromBesideThem) {
  world.screen = {500, 500};
  constexpr int side = 1600, corner = 700;
  Texture::Pixels pixels(side * side, 0xFF0000FF);
  for (size_t y = corner; y < side; ++y) std::fill_n(&pixels[y * side + corner], side - corner, 0xFF00FF00);
  // The area starts one pixel inside the green, so red is two pixels from its first column. The
  // screen has 50 pixels to a unit and the sprite 100, so it is drawn at half its size, where
  // smoothing reaches further over the edge.
  Sprite sprite(std::make_shared<Texture>(side, side, std::move(pixels)),
                {{corner + 1, corner + 1}, {side, side}}, 100);
  auto& box = AddBox({}, {}, {});
  box.sprite = &sprite;
  for (const bool isMirrored : {false, true}) {
    box.Owner().transform.SetAngle(isMirrored ? 0 : 5);
    box.Owner().transform.SetScale({isMirrored ? -1.f : 1.f, 1, 1});
    const auto picture = DrawScreen(world);
    // The lowest byte is red, and neither the sprite's green nor the background may have any of
    // it.
    EXPECT_TRUE(std::ranges::none_of(picture->GetPixels(), [](uint32_t pixel) { return pixel & 0xFF; }));
    EXPECT_EQ(ColorOf(picture->Pixel(250, 250)), green);
  }
}

// Of which only the part on the screen is painted.
TEST_F(PictureTest, PicturesMuchLargerThanTheScreenLieWhereTheyShould) {
  constexpr uint32_t side = 64;
  Texture::Pixels pixels;
  // Each pixel holds its own column in red and its row in green, so the picture on the screen
  // tells which texel was drawn where.
  for (uint32_t y = 0; y < side; ++y)
    for (uint32_t x = 0; x < side; ++x) pixels.push_back(0xFF000000 | y << 8 | x);
  Sprite sprite(std::make_shared<Texture>(side, side, std::move(pixels)), {{3, 5}, {side, side}}, 1);
  for (const float size : {1.f, 3.f}) {  // units that a texel takes
    auto& box = AddBox({1, 1, 1}, {-7.3f, 4.1f}, {});
    box.sprite = &sprite;
    box.Owner().transform.SetScale({size, size, 1});
    const Rect place = box.Bounds();
    const auto picture = DrawScreen(world);
    for (const Vector2 point : {Vector2{-4.7f, -4.7f}, {-1.2f, 2.6f}, {0, 0}, {3.4f, -3.1f}, {4.7f, 4.7f}}) {
      // The way back from the screen to the texture; the area begins at column 3 and row 5, and
      // rows count from the top. With a size of 1 and a min.x of -37.8, the point at x = 0 must
      // show column 40.
      const float x = 3 + (point.x - place.min.x) / size, y = 5 + (place.max.y - point.y) / size;
      const uint32_t pixel = picture->Pixel(int(50 + point.x * 10), int(50 - point.y * 10));
      EXPECT_NEAR(float(pixel & 0xFF), std::floor(x), 1) << size << " " << point.x;
      EXPECT_NEAR(float(pixel >> 8 & 0xFF), std::floor(y), 1) << size << " " << point.y;
    }
    box.Owner().Destroy();
    world.Step(0.1);
  }
}

// They are painted together with all others from their texture.
TEST_F(PictureTest, PicturesMuchLargerThanTheScreenHideNothingFromBesideIt) {
  Sprite sprite(std::make_shared<Texture>(4, 4, Texture::Pixels(16, 0xFF0000FF)), 1);
  for (const Vector2 place :
       {Vector2{0, 0}, Vector2{60, 0}, Vector2{-60, 0}, Vector2{0, 60}, Vector2{0, -60}}) {
    auto& box = AddBox({1, 1, 1}, {place.x, place.y}, {});
    box.sprite = &sprite;
    // Four texels at one to a unit, scaled by 20, are 80 units: the one at 60 reaches from 20 to
    // 100, well outside the 5 units that the camera sees to each side.
    if (place != Vector2{}) box.Owner().transform.SetScale({20, 20, 1});
  }
  EXPECT_EQ(DrawScreen(world)->Pixel(50, 50), 0xFF0000FF);
}

TEST_F(PictureTest, SpritesLoseTheirColors) {
  Sprite sprite(std::make_shared<Texture>(1, 1, Texture::Pixels{0xFF0000FF}), 1);
  auto& box = AddBox({});
  box.sprite = &sprite;
  EXPECT_EQ(At(0, 0), red);
  box.grey = 1;
  EXPECT_EQ(At(0, 0).r, At(0, 0).g);
  EXPECT_GT(At(0, 0).r, 0);
}

TEST_F(PictureTest, TexturesAreMadeBesideTheGame) {
  // It keeps the maker waiting until set_value, so both textures are surely unfinished at the
  // first checks. The maker has to run on another thread, or the wait would never end.
  std::promise<void> goOn;
  Texture slow(1, 1, [&] {
    goOn.get_future().wait();
    return Texture::Pixels{0xFF0000FF};
  });
  EXPECT_FALSE(slow.IsReady());
  EXPECT_FALSE(slow.Grey().IsReady());
  goOn.set_value();
  // Pixel waits for the maker, so it has to come after set_value and before the check that the
  // texture is ready.
  EXPECT_EQ(ColorOf(slow.Pixel(0, 0)), red);
  EXPECT_TRUE(slow.IsReady());
  EXPECT_TRUE(slow.Grey().IsReady());
}

TEST_F(PictureTest, WhatTheCardHasLeavesTheMemoryAndCanBeReadBack) {
  int timesMade = 0;
  const Texture::Pixels pixels{0xFF0000FF, 0xFF0000FF, 0xFF0000FF, 0x8000FF00};
  const auto made = std::make_shared<Texture>(4, 1, [&] {
    ++timesMade;
    return pixels;
  });
  Sprite sprite(made, 1);
  SpriteRenderer& box = AddBox(Color());
  box.sprite = &sprite;
  EXPECT_EQ(At(-0.5f, 0), red);
  // The count of 1 further down shows that these pixels, and those for the grey texture, came
  // without a second call of the maker.
  EXPECT_EQ(made->GetPixels(), pixels);
  box.grey = 0.5f;  // a second texture, made while the screen is drawn
  EXPECT_LT(At(-0.5f, 0).r, 1);
  EXPECT_GT(At(-0.5f, 0).g, 0);
  EXPECT_EQ(timesMade, 1);
  // Without its painter the texture has lost the copy on the card, so the next drawing must call
  // the maker again.
  Painter::Use(world, nullptr);  // the card is gone
  box.grey = 0;
  EXPECT_EQ(At(-0.5f, 0), red);
  EXPECT_EQ(timesMade, 2);
}

TEST_F(PictureTest, WhatCannotBeMadeIsClear) {
  AddBox(red);
  const auto broken =
      std::make_shared<Texture>(9, 9, []() -> Texture::Pixels { throw std::runtime_error("no picture"); });
  Sprite sprite(broken), nothing(std::make_shared<Texture>(9, 9), Rect{{0, 0}, {0, 0}}, 1);
  AddBox(green).sprite = &sprite;
  // The first drawing passes the maker's exception on. From then on the texture counts as clear,
  // and the red box beneath shows through.
  EXPECT_THROW(At(0, 0), std::runtime_error);
  EXPECT_EQ(At(0, 0), red);

  SpriteRenderer& tiles = AddBox(green);
  tiles.sprite = &nothing;
  // A tile without width or height could never fill the box, so this must end with no tiles at
  // all.
  tiles.mode = SpriteRenderer::Mode::Tiled;
  EXPECT_EQ(At(0, 0), red);
}

TEST_F(PictureTest, KnowsWhetherACameraSeesIt) {
  // The camera sees up to 5. At 5.5 the box begins at 4.5 and is partly seen; at 6.5 it begins at
  // 5.5 and is not.
  auto& box = AddBox(red, {5.5, 0, 0});
  EXPECT_TRUE(box.IsSeen());
  box.Owner().transform.SetPosition({6.5, 0, 0});
  EXPECT_FALSE(box.IsSeen());
  box.Owner().transform.SetPosition({0, 0, 0});
  scene.Find<Camera>()->layers = 2;
  EXPECT_FALSE(box.IsSeen());
}

TEST_F(PictureTest, CapturesTheFrameThatIsBeingMade) {
  std::shared_ptr<Texture> captured;
  auto& box = AddBox(red);
  // The reference is a parameter and not a capture: the lambda is gone after this statement, but
  // the coroutine goes on later and keeps its parameters.
  box.Run([](std::shared_ptr<Texture> & captured) static->Task<> {
    captured = co_await CaptureScreen();
  }(captured));
  // Changed after the request and before the step, so green in the picture proves that the capture
  // waits for the frame to be finished.
  box.color = green;
  EXPECT_FALSE(captured);
  world.Step(0.1);
  ASSERT_TRUE(captured);
  EXPECT_EQ(ColorOf(captured->Pixel(50, 50)), green);
  const auto wide = DrawCamera(*scene.Find<Camera>(), 40, 20);
  EXPECT_EQ(wide->Width(), 40);
  EXPECT_EQ(ColorOf(wide->Pixel(20, 10)), green);
}

TEST_F(PictureTest, SmearedSpritesFadeUpAndDown) {
  world.assets.Mount("", std::make_unique<TestContent>(
                             TestContent::Files{{"pictures/boxes.json", R"({"fastCopies": 2, "sprites": {
      "box": {"size": [2, 2], "shapes": [{"size": [2, 2], "colors": ["#ff0000"]}]}}})"},
                                                {"pictures/alone.json", R"({"sprites": {
      "fast": {"like": "box"}}})"}}));
  // The file of this sprite has no box, and the one in the other file must not be taken for it.
  EXPECT_THROW(world.assets.Find<Sprite>("alone/fast"), std::invalid_argument);
  const auto fast = world.assets.Find<Sprite>("boxes/box-fast");
  const auto colorAt = [&](float y) {
    // The smear makes the sprite 4 units high, with the box in the middle. Rows count from the
    // top, so y = 1.5 is half a unit below the upper end.
    const Vector2 place = fast->area.min + Vector2{1, 2 - y} * fast->pixelsPerUnit;
    return ColorOf(fast->texture->Pixel(int(place.x), int(place.y)));
  };
  // The alpha falls evenly from 1 in the middle to 0 at a distance of 2: half at 1 and a quarter
  // at 1.5.
  for (const auto& [y, alpha] : std::map<float, float>{{0, 1}, {1, 0.5f}, {-1, 0.5f}, {1.5f, 0.25f}}) {
    EXPECT_NEAR(colorAt(y).a, alpha, 0.02) << y;
    EXPECT_EQ(colorAt(y).WithAlpha(1), red) << y;
  }
}

TEST_F(PictureTest, PicturesSurviveTheWayThroughAFile) {
  Texture texture(2, 1, Texture::Pixels{0xFF0000FF, 0x8000FF00});
  const auto read = Texture::Read(texture.ToPng());
  EXPECT_EQ(read->GetPixels(), texture.GetPixels());
  // Some of these have the right first bytes for PNG, JPEG or BMP and then end, so recognizing a
  // format isn't enough.
  for (const char* broken : {"no picture", "", "\x89PNG", "\xFF\xD8\xFF", "BM"})
    EXPECT_THROW(Texture::Read(broken), std::invalid_argument) << broken;
  EXPECT_THROW(Texture::Read(Texture(5000, 1).ToPng()), std::invalid_argument) << "no card could show it";
}

TEST_F(PictureTest, PortraitsAreReadUnlessTheyClaimTooMuch) {
  const auto portrait = [](uint32_t width) {
    // The head of a BMP after its two letters, which are added separately to keep the numbers
    // aligned. It has 54 bytes in all, then one pixel as blue, green and red, and a dot that fills
    // the row up to 4 bytes: 58.
    const uint32_t head[] = {58, 0, 54, 40, width, 1, 1 | 24 << 16, 0, 0, 0, 0, 0, 0};
    return "BM" + std::string(reinterpret_cast<const char*>(head), sizeof head) + "\x10\x20\x30.";
  };
  EXPECT_EQ(Texture::Read(portrait(1))->Pixel(0, 0), 0xFF102030);
  EXPECT_THROW(Texture::Read(portrait(900'000'000)), std::invalid_argument);
}

// Each is red, and 3 by 2 pixels; the numbers tell where it claims its width, and what 16,383 are there.
TEST_F(PictureTest, WebpIsReadUnlessItClaimsTooMuch) {
  struct Portrait {
    std::string bytes;
    size_t width;
    std::string huge;
  };
  // The texts contain zeros, at which a string made from the pointer alone would end; only the
  // closing zero is left off.
  const auto bytes = [](const auto& text) { return std::string(text, sizeof text - 1); };
  const Portrait portraits[] = {
      {bytes("RIFF<\0\0\0WEBPVP8 "
             "0\0\0\0\xD0\1\0\x9D\1*\3\0\2\0\2\0\x34%\xA0\2t\xBA\1\xF8\0\3\xB0\0\xFE\xF0\xC4\x0B\xFF \xB9"
             "au\xC8\xD7\xFF ?\xE4\7\xFC\x80\xFF\xF8\xF2\0\0\0"),
       26, "\xFF\x3F"},
      {bytes("RIFF\x1C\0\0\0WEBPVP8L\x0F\0\0\0/\2@\0\0\7\x10\xFD\x8F\xFE\7\"\xA2\xFF\1\0"), 21, "\xFE\x7F"},
  };
  for (const auto& [portrait, width, huge] : portraits) {
    const auto read = Texture::Read(portrait);
    EXPECT_EQ(read->Width(), 3);
    EXPECT_EQ(read->Height(), 2);
    EXPECT_NEAR(ColorOf(read->Pixel(1, 1)).r, 1, 0.02);
    EXPECT_NEAR(ColorOf(read->Pixel(1, 1)).g, 0, 0.02);
    std::string large = portrait;
    // Only the two bytes of the width change. In the second format they hold the width less one in
    // 14 bits, and the bit above belongs to the height, so it is kept.
    EXPECT_THROW(Texture::Read(large.replace(width, 2, huge)), std::invalid_argument);
    // Cuts the file at each length up to the middle of the width, but leaves at least the four
    // letters by which it is recognized.
    for (size_t length = 4; length < width + 2; ++length)
      EXPECT_THROW(Texture::Read(portrait.substr(0, length)), std::invalid_argument) << length;
  }
}

TEST_F(PictureTest, ADrawingMayClaimAnySize) {
  const std::string small = R"(width="40" height="20")", huge = R"(width="9e8" height="4.5e8")";
  const std::pair<std::string, std::string> cases[] = {
      {small, small}, {huge, huge}, {R"(viewBox="0 0 40 20")", small}};
  // All are twice as wide as high, so the longer side becomes 1024 and the other 512, whether the
  // size is tiny, huge or only given by a viewBox. A rect without a fill is black in SVG.
  for (const auto& [size, all] : cases) {
    const auto read =
        Texture::Read("<svg xmlns=\"http://www.w3.org/2000/svg\" " + size + "><rect " + all + "/></svg>");
    EXPECT_EQ(read->Width(), 1024) << size;
    EXPECT_EQ(read->Height(), 512) << size;
    EXPECT_EQ(read->Pixel(500, 250), 0xFF000000) << size;
  }
}

}  // namespace
}  // namespace engine
