/*
 * Checks that own content replaces common files whole, while an atlas is merged picture by
 * picture. One mount holds a file on either side alone, one on both, and an atlas on both.
 */
#include <gtest/gtest.h>

#include "ContentOver.h"
#include "TestContent.h"
#include "engine/TestWorld.h"
#include "engine/picture/Sprite.h"

namespace engine {
namespace {

TEST(ContentOverTest, AnOwnFileTakesTheWholePlaceOfACommonOneAndAnAtlasOnlyThatOfItsPictures) {
  const std::string round = R"({"shapes": [{"size": [1, 1]}], "size": [1, 1]})";
  TestWorld world;
  world.assets.Mount(
      "",
      PutOver(
          std::make_unique<TestContent>(TestContent::Files{
              {"texts/a.json", "common"},
              {"texts/b.json", "common"},
              {"pictures/kit.json", R"({"sprites": {"frame": )" + round + R"(, "sign": )" + round + "}}"}}),
          std::make_unique<TestContent>(TestContent::Files{
              {"texts/b.json", "own"},
              {"texts/c.json", "own"},
              {"pictures/kit.json",
               R"({"sprites": {"sign": {"shapes": [{"size": [2, 2]}], "size": [2, 2]}}})"}})));
  EXPECT_EQ(world.assets.Read("texts/a.json"), "common");
  EXPECT_EQ(world.assets.Read("texts/b.json"), "own");
  // texts/b.json and the atlas lie on both sides but are listed once.
  EXPECT_EQ(world.assets.Mounted("")->Paths(),
            (std::vector<std::string>{"pictures/kit.json", "texts/a.json", "texts/b.json", "texts/c.json"}));
  // The own atlas has no frame, so this one must come from the hidden common atlas; sign is in
  // both, and the own size 2 wins over 1.
  EXPECT_TRUE(world.assets.Find<Sprite>("kit/frame"));
  EXPECT_FLOAT_EQ(world.assets.Find<Sprite>("kit/sign")->Size().x, 2);
}

}  // namespace
}  // namespace engine
