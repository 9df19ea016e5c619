#include <gtest/gtest.h>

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
    const std::string name = "drawn" + std::to_string(++drawn);
    world.assets.Mount(
        "", std::make_unique<TestContent>(TestContent::Files{{"pictures/" + name + ".json", file}}));
    sprite = world.assets.Find<Sprite>(name + "/all");
  }
  Color At(Vector2 point) const {
    const Vector2 pixel = sprite->area.min + Vector2{2 + point.x, 2 - point.y} * sprite->pixelsPerUnit;
    return Paint::FromPixel(sprite->texture->Pixel(int(pixel.x), int(pixel.y))).ToColor();
  }
  bool IsSeen(Vector2 point) const { return At(point).a > 0.5f; }
  // The highest point that is seen above or below this place.
  float TopAt(float x) const {
    float y = 1.99f;
    while (y > -1.99f && !IsSeen({x, y})) y -= 0.01f;
    return y;
  }

  TestWorld world;
  Ref<Sprite> sprite;
  int drawn = 0;
};

TEST_F(ShapeTest, ShapesAreSeenWhereTheyAreDescribed) {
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
       {{-1.4f, 0}, {0, 0.15f}, {0, -0.15f}},
       {{0, 0.25f}, {0, -0.25f}}},
  };
  for (const auto& [shape, seen, clear] : cases) {
    Draw(shape,
         R"({"arm": [{"size": [0.2, 0.2], "center": [0.5, 0]}, {"size": [0.1, 0.2], "center": [0.5, 0.25]}],
                    "arms": [{"part": "arm", "count": 2, "turn": 180}]})");
    for (const Vector2 point : seen) EXPECT_TRUE(IsSeen(point)) << shape << point.x << ", " << point.y;
    for (const Vector2 point : clear) EXPECT_FALSE(IsSeen(point)) << shape << point.x << ", " << point.y;
  }
}

TEST_F(ShapeTest, PartsThatCannotBeShownAreNamed) {
  EXPECT_THROW(Draw(R"({"part": "tail"})"), std::invalid_argument);
  EXPECT_THROW(Draw(R"({"part": "snake"})", R"({"snake": [{"part": "snake"}]})"), std::invalid_argument);
}

TEST_F(ShapeTest, TitlesHaveTheirOwnLettersAndArches) {
  const auto draw = [&](const std::string& look) {
    Draw(R"({"form": "Text", "text": "OOO", "size": [1, 1])" + look + "}");
    return sprite->texture->GetPixels();
  };
  const auto own = draw("");
  EXPECT_NE(draw(R"(, "font": "Bebas Neue")"), own);
  EXPECT_EQ(draw(R"(, "font": "Nobody's Letters")"), own) << "a missing font gives way to the game's own";
  EXPECT_NEAR(TopAt(0), TopAt(0.7f), 0.1);
  draw(R"(, "arch": 0.5)");
  EXPECT_GT(TopAt(0), TopAt(0.7f) + 0.2f);
}

TEST_F(ShapeTest, GrainsMakeColorsRoughAndLeaveEdges) {
  Draw(R"({"size": [3, 3], "colors": ["#808080"], "grain": 1})");
  float sum = 0, least = 1, most = 0;
  int count = 0;
  for (float y = -1.4f; y < 1.4f; y += 0.05f)
    for (float x = -1.4f; x < 1.4f; x += 0.05f, ++count) {
      const Color color = At({x, y});
      EXPECT_EQ(color.a, 1);
      sum += color.r;
      least = std::min(least, color.r);
      most = std::max(most, color.r);
    }
  EXPECT_NEAR(sum / float(count), 0.5, 0.05);
  EXPECT_GT(most - least, 0.3);
  EXPECT_FALSE(IsSeen({1.6f, 0}));
}

}  // namespace
}  // namespace engine
