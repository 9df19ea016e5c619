/*
 * Checks shapes from their description down to the pixel: most tests write an atlas as JSON, mount
 * it, find its sprite and read colours back from the texture. Draw replaces the sprite that At,
 * IsSeen and TopAt read, so these need a drawing before them and tell of the latest one. The last
 * test mounts a larger picture itself and measures the heap through allocator hooks, which share
 * their totals in statics.
 */
#include <gtest/gtest.h>
#include <sanitizer/allocator_interface.h>

#include <atomic>

#include "Atlas.h"
#include "Paint.h"
#include "engine/TestWorld.h"
#include "engine/content/TestContent.h"

namespace engine {
namespace {

// Draws shapes as an atlas describes them into a picture of 4 by 4, with its middle at 0, 0.
struct ShapeTest : testing::Test {
  void Draw(const std::string& shapes, const std::string& parts = "{}") {
    const std::string file =
        R"({"sprites": {"all": {"size": [4, 4], "shapes": [)" + shapes + R"(]}}, "parts": )" + parts + "}";
    // A new name for each drawing, so that Find can't return the sprite of an earlier one.
    const std::string name = "drawn" + std::to_string(++drawn);
    world.assets.Mount(
        "", std::make_unique<TestContent>(TestContent::Files{{"pictures/" + name + ".json", file}}));
    sprite = world.assets.Find<Sprite>(name + "/all");
  }
  Color At(Vector2 point) const {
    // Points count upwards from the middle, pixels downwards from the upper left corner: the point
    // 1, 1 lies 3 units right of and 1 below the corner of the sprite's area.
    const Vector2 pixel = sprite->area.min + Vector2{2 + point.x, 2 - point.y} * sprite->pixelsPerUnit;
    return Paint::FromPixel(sprite->texture->Pixel(int(pixel.x), int(pixel.y))).ToColor();
  }
  bool IsSeen(Vector2 point) const { return At(point).a > 0.5f; }
  // The highest point that is seen above or below this place.
  float TopAt(float x) const {
    // Steps down from just inside the upper edge; where nothing is seen, the result is about
    // -1.99.
    float y = 1.99f;
    while (y > -1.99f && !IsSeen({x, y})) y -= 0.01f;
    return y;
  }

  TestWorld world;
  Ref<Sprite> sprite;
  int drawn = 0;
};

TEST_F(ShapeTest, ShapesAreSeenWhereTheyAreDescribed) {
  // Clear points catch a copy too many or a wrong angle. In the second case the copy at 1.5, 0
  // lies on its side and spans x from 1.1 to 1.9, so 1.8, 0 is seen and 1.5, 0.3 is clear;
  // isUpright in the third swaps the two.
  const struct {
    const char* shape;
    std::vector<Vector2> seen, clear;
  } cases[] = {
      {R"({"size": [0.4, 0.4], "center": [-1.5, 0], "step": [1, 0], "count": 3})",
       {{-1.5f, 0}, {-0.5f, 0}, {0.5f, 0}},
       {{-1, 0}, {1.5f, 0}}},
      {R"({"size": [0.2, 0.8], "center": [0, 1.5], "turn": -90, "count": 3})",
       {{0, 1.8f}, {1.8f, 0}, {0, -1.8f}},
       {{1.5f, 0.3f}, {-1.5f, 0}}},
      {R"({"size": [0.2, 0.8], "center": [0, 1.5], "turn": -90, "count": 2, "isUpright": true})",
       {{0, 1.8f}, {1.5f, 0.3f}},
       {{1.8f, 0}}},
      {R"({"part": "arm", "center": [1, 0], "scale": 2, "angle": 90, "isMirrored": true})",
       {{1, 1}, {-1, 1}, {0.5f, 1}, {-0.5f, 1}},
       {{1.5f, 1}, {-1.5f, 1}, {1, 0}}},
      {R"({"part": "arms"})", {{0.5f, 0}, {-0.5f, 0}, {0.5f, 0.25f}, {-0.5f, -0.25f}}, {{0.5f, -0.25f}}},
      {R"({"form": "Path", "path": "M0 0V100H100Z", "size": [2, 2]})", {{-0.5f, -0.5f}}, {{0.5f, 0.5f}}},
      {R"({"form": "Path", "path": "M0 0V100H100Z", "size": [2, 2], "flip": true})",
       {{0.5f, -0.5f}},
       {{-0.5f, 0.5f}}},
      {R"({"form": "Path", "path": "M0 50H100", "size": [3, 1], "line": 0.4})",
       {{-1.6f, 0}, {0, 0.15f}, {0, -0.15f}, {1.6f, 0}},
       {{0, 0.25f}, {0, -0.25f}, {1.6f, 0.18f}}},
      // Curves of all kinds, with points from where the pen is; the second area overlaps the first and has a
      // hole.
      {R"({"form": "Path", "path": "M0,50c0-66 50-66 50 0s50 66 50 0H0zM25 100V0h50v100zm10-10h30v-80H35z", "size": [4, 4]})",
       {{-1.5f, 0.5f}, {1.5f, -0.5f}, {-0.9f, 1.9f}, {0.9f, 1.9f}, {-0.5f, 0.5f}},
       {{-1.5f, -0.5f}, {1.5f, 0.5f}, {0.5f, 1.5f}, {0, -1.5f}}},
  };
  for (const auto& [shape, seen, clear] : cases) {
    // The arm has a smaller box above its square, so a wrong turn or mirror shows. Turning it by
    // 180 takes that box from 0.5, 0.25 to -0.5, -0.25 and leaves 0.5, -0.25 clear. The arms also
    // test a part within a part.
    Draw(shape,
         R"({"arm": [{"size": [0.2, 0.2], "center": [0.5, 0]}, {"size": [0.1, 0.2], "center": [0.5, 0.25]}],
                    "arms": [{"part": "arm", "count": 2, "turn": 180}]})");
    for (const Vector2 point : seen) EXPECT_TRUE(IsSeen(point)) << shape << point.x << ", " << point.y;
    for (const Vector2 point : clear) EXPECT_FALSE(IsSeen(point)) << shape << point.x << ", " << point.y;
  }
}

TEST_F(ShapeTest, WhatCannotBeDrawnIsNamed) {
  // Faults in parts already throw while the sprite is being found.
  EXPECT_THROW(Draw(R"({"part": "tail"})"), std::invalid_argument);
  EXPECT_THROW(Draw(R"({"part": "snake"})", R"({"snake": [{"part": "snake"}]})"), std::invalid_argument);
  for (const char* path : {"M0 0L10", "M0 0A5 5 0 0 0 9 9", "M0 0L5 5Z 9 9", "<svg>"}) {
    // A faulty path gets through Draw, which stands outside the expectation, and throws only once
    // the pixels are asked for.
    Draw(R"({"form": "Path", "path": ")" + std::string(path) + R"("})");
    EXPECT_THROW(sprite->texture->GetPixels(), std::invalid_argument) << path;
  }
}

TEST_F(ShapeTest, CurvesAreLitAsEvenlyAsEllipses) {
  const std::string look = R"("size": [3, 3], "colors": ["#808080"], "relief": 0.5)";
  Draw(R"({"form": "Ellipse", )" + look + "}");
  const auto even = sprite->texture->GetPixels();
  // Four curves that come close to a circle: their handles are 27.6 long, about 0.552 of the
  // radius of 50.
  Draw(
      R"({"form": "Path", "path": "M0 50C0 22.4 22.4 0 50 0S100 22.4 100 50 77.6 100 50 100 0 77.6 0 50Z", )" +
      look + "}");
  const auto curved = sprite->texture->GetPixels();
  // Must stop the test on a mismatch, as the loop uses one index for both pictures.
  ASSERT_EQ(even.size(), curved.size());
  // The largest difference in the lowest byte, taken only where both pictures are opaque, since
  // their edges may be covered differently.
  int most = 0;
  for (size_t i = 0; i < even.size(); ++i)
    if (even[i] >> 24 == 255 && curved[i] >> 24 == 255)
      most = std::max(most, std::abs(int(even[i] & 0xFF) - int(curved[i] & 0xFF)));
  EXPECT_LT(most, 12);
}

TEST_F(ShapeTest, AreasThatOverlapHaveNoSeam) {
  // The areas share 40 to 60 of the path's 100, which is x from -0.3 to 0.3 here. An outline along
  // their inner edges would change the colour on the scanned row.
  Draw(R"({"form": "Path", "path": "M0 0H60V100H0ZM40 0H100V100H40Z", "size": [3, 3], "outline": 0.1})");
  for (float x = -1.4f; x < 1.4f; x += 0.01f) EXPECT_EQ(At({x, 0.3f}), Color()) << x;
}

TEST_F(ShapeTest, TitlesHaveTheirOwnLettersAndArches) {
  const auto draw = [&](const std::string& look) {
    Draw(R"({"form": "Text", "text": "OOO", "size": [1, 1])" + look + "}");
    return sprite->texture->GetPixels();
  };
  const auto own = draw("");
  EXPECT_NE(draw(R"(, "font": "Bebas Neue")"), own);
  EXPECT_EQ(draw(R"(, "font": "Nobody's Letters")"), own) << "a missing font gives way to the game's own";
  // Measures the title drawn last, the one with the missing font, which is level; the arch below
  // must lift its middle by more than 0.2 over its side.
  EXPECT_NEAR(TopAt(0), TopAt(0.7f), 0.1);
  draw(R"(, "arch": 0.5)");
  EXPECT_GT(TopAt(0), TopAt(0.7f) + 0.2f);
}

// Else a thin line would stand between a hill and its copy in a mirror.
TEST_F(ShapeTest, WhatReachesAnEdgeGoesOnBeyondIt) {
  Draw(R"({"size": [4, 2], "center": [0, -1]})");
  // Half a pixel past the edge, so At reads the texture just outside the sprite's area, where the
  // shape's edge has to continue.
  const float beyond = 2 + 0.5f / sprite->pixelsPerUnit;
  for (const Vector2 seen : {Vector2{-beyond, -1}, {beyond, -1}, {0, -beyond}}) EXPECT_EQ(At(seen).a, 1);
  for (const Vector2 clear : {Vector2{-beyond, 1}, {beyond, 1}, {0, beyond}}) EXPECT_EQ(At(clear).a, 0);
}

TEST_F(ShapeTest, GrainsMakeColorsRoughAndLeaveEdges) {
  Draw(R"({"size": [3, 3], "colors": ["#808080"], "grain": 1})");
  float sum = 0, least = 1, most = 0;
  int count = 0;
  for (float y = -1.4f; y < 1.4f; y += 0.05f)
    for (float x = -1.4f; x < 1.4f; x += 0.05f, ++count) {
      // The box ends at 1.5, so samples up to 1.4 are inside it and must stay opaque however rough
      // the colour gets.
      const Color color = At({x, y});
      EXPECT_EQ(color.a, 1);
      sum += color.r;
      least = std::min(least, color.r);
      most = std::max(most, color.r);
    }
  // Grains may scatter the colour but not shift it: #808080 is about 0.5, and the mean has to stay
  // there.
  EXPECT_NEAR(sum / float(count), 0.5, 0.05);
  EXPECT_GT(most - least, 0.3);
  EXPECT_FALSE(IsSeen({1.6f, 0}));
}

// Static because the hooks are plain functions without captures, and atomic because any thread may
// allocate. The count is signed, as freeing a block from before the counting can take it below
// zero.
static std::atomic<ptrdiff_t> taken, mostTaken;
// The hooks stay installed after the test, so this is what silences them.
static std::atomic<bool> isCounting;

// A phone hasn't the room for more than the picture and a little beside it.
TEST_F(ShapeTest, LargePicturesNeedLittleMoreMemoryThanTheirPixels) {
  std::string shapes;
  for (int i = 0; i < 8; ++i)
    shapes += R"({"form": "Path", "path": "M0 50L50 0 100 50 50 100Z", "size": [16, 9], "relief": 0.1},)";
  world.assets.Mount(
      "",
      std::make_unique<TestContent>(TestContent::Files{
          {"pictures/room.json", R"({"sprites": {"all": {"size": [16, 9], "shapes": [)" + shapes + "]}}}"}}));
  // Found before the counting starts, so that only the work of GetPixels is measured.
  sprite = world.assets.Find<Sprite>("room/all");
  __sanitizer_install_malloc_and_free_hooks(
      [](const volatile void* block, size_t) {
        if (!isCounting) return;
        const ptrdiff_t now = taken +=
            ptrdiff_t(__sanitizer_get_allocated_size(const_cast<const void*>(block)));
        // Raises the peak without a lock. If it was 100, now is 120 and another thread stores 150
        // first, the exchange fails, loads 150 into most and the loop ends.
        for (ptrdiff_t most = mostTaken; most < now && !mostTaken.compare_exchange_weak(most, now);) {
        }
      },
      [](const volatile void* block) {
        if (isCounting) taken -= ptrdiff_t(__sanitizer_get_allocated_size(const_cast<const void*>(block)));
      });
  isCounting = true;
  const size_t pixels = sprite->texture->GetPixels().size() * 4;
  isCounting = false;
  // Shows that the hooks did count the picture itself; at 4 bytes a pixel, 1000 pixels would need
  // a peak between 4000 and 12000 bytes.
  EXPECT_GT(mostTaken, ptrdiff_t(pixels));
  EXPECT_LT(mostTaken, ptrdiff_t(pixels) * 3);
}

}  // namespace
}  // namespace engine
