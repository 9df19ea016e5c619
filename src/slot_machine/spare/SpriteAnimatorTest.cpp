/*
 * Checks how a time picks a picture, how the animator starts and stops, and how substitution rules
 * are chained. A test world with pictures and settings held in memory takes the place of real
 * content.
 */
#include <gtest/gtest.h>

#include "SpriteAnimator.h"
#include "engine/TestWorld.h"
#include "engine/content/TestContent.h"
#include "slot_machine/icons/ReelItemSubstitution.h"

namespace slot_machine {
namespace {

constexpr auto pictures = R"({"sprites": {
  "0": {"size": [1, 1], "shapes": [{"size": [1, 1]}]},
  "1": {"like": "0", "smear": 0.1},
  "2": {"like": "0", "smear": 0.2}}})";

struct SpriteAnimatorTest : testing::Test {
  engine::TestWorld world;
  engine::Ref<SpriteSource> source;

  SpriteAnimatorTest() {
    world.assets.Mount("", std::make_unique<engine::TestContent>(engine::TestContent::Files{
                               {"pictures/book.json", pictures},
                               {"settings/book.json", R"({"class": "SpriteSourceWithConstantFPS",
                                   "frames": ["book/0", "book/1", "book/2"], "fps": 10})"}}));
    source = world.assets.Find<SpriteSource>("book");
  }
  // Gives the picture's place in the book, or -1 for none or a strange one.
  int Number(const engine::Ref<engine::Sprite>& picture) {
    for (int i = 0; i < 3; ++i)
      if (picture && picture == world.assets.Find<engine::Sprite>("book/" + std::to_string(i))) return i;
    return -1;
  }
};

TEST_F(SpriteAnimatorTest, TimeTellsThePicture) {
  const struct {
    // At 10 pictures a second 0.65 gives number 6, which wraps to 0 or is held at 2; -0.15 gives
    // -1, which wraps to 2 or is held at 0.
    float time;
    int looped, once;
  } cases[] = {{0, 0, 0}, {0.09f, 0, 0}, {0.15f, 1, 1}, {0.55f, 2, 2}, {0.65f, 0, 2}, {-0.15f, 2, 0}};
  for (const auto& [time, looped, once] : cases) {
    source->loop = true;
    EXPECT_EQ(Number(source->GetFrame(time)), looped) << time;
    source->loop = false;
    EXPECT_EQ(Number(source->GetFrame(time)), once) << time;
  }
  EXPECT_FALSE(SpriteSourceWithConstantFPS().GetFrame(1));
}

TEST_F(SpriteAnimatorTest, PlaysForItsDuration) {
  auto& object = world.Root().AddChild("icon");
  auto& renderer = object.Add<engine::SpriteRenderer>();
  // The source is set while the component is added, since OnCreate disables an animator that has
  // none.
  auto& animator = object.Add<SpriteAnimator>([&](SpriteAnimator& added) {
    added.videoSource = source;
    added.duration = 0.45f;
  });
  world.Pass(1);
  EXPECT_EQ(Number(renderer.sprite), 0) << "it waits";
  source->loop = false;
  animator.PlayAnimation();
  world.Pass(0.3);
  EXPECT_EQ(animator.state, SpriteAnimator::State::Played);
  // This brings the clock to about 0.6, past the duration of 0.45.
  world.Pass(0.3);
  EXPECT_EQ(animator.state, SpriteAnimator::State::Stopped);
  // Sets the clock to 0.45, which is number 4 and is held at 2, the last picture.
  animator.StopAnimation();
  world.Pass(0.2);
  EXPECT_EQ(Number(renderer.sprite), 2) << "it rests on its end";

  auto& empty = world.Root().AddChild("empty").Add<SpriteAnimator>();
  empty.PlayAnimation();
  EXPECT_EQ(empty.state, SpriteAnimator::State::Stopped) << "it would never end";
}

class Becomes : public ReelItemSubstitution {
 public:
  int from = 0, to = 0;
  int TryFindSubstituteForItem(int itemId) override { return itemId == from ? to : itemId; }
  DESCRIBE(Becomes, (ReelItemSubstitution))
};

TEST(ReelItemSubstitutionTest, EachGoesOnFromTheOneBefore) {
  engine::TestWorld world;
  const auto make = [&](int from, int to) {
    auto& made = world.Root().AddChild("rule").Add<Becomes>();
    made.from = from;
    made.to = to;
    return engine::Ref<ReelItemSubstitution>(&made);
  };
  auto& all = world.Root().AddChild("all").Add<ReelItemSubstitutionAggregator>();
  // 5 becomes 7 and the second rule makes that 9. Swapped, the rule for 7 sees 5 and leaves it, so
  // the result stays 7.
  all.handlers = {make(5, 7), make(7, 9)};
  EXPECT_EQ(all.TryFindSubstituteForItem(5), 9);
  std::swap(all.handlers[0], all.handlers[1]);
  EXPECT_EQ(all.TryFindSubstituteForItem(5), 7);
}

}  // namespace
}  // namespace slot_machine
