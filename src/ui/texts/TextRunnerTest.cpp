/*
 * Runs TextRunner in a test world and reads what the label shows as time passes. The fixture puts
 * a text mesh and a runner on one object, so the runner finds its label by itself, and it counts
 * the finished runs in ends. The tests move the time on and then look at the text and that count
 * together.
 */
#include "MultiLabelText.h"
#include "TextRunnerExtension.h"
#include "engine/TestWorld.h"
#include "framework/values/Errors.h"

namespace ui {
namespace {

struct TextRunnerTest : testing::Test {
  engine::TestWorld world;
  engine::SceneObject& object = world.scenes.Active().AddChild("Coins");
  engine::TextMesh& label = object.Add<engine::TextMesh>();
  engine::Ref<TextRunner> runner = &object.Add<TextRunner>();
  int ends = 0;

  auto End() {
    return [this] { ++ends; };
  }
};

TEST_F(TextRunnerTest, CountsFromOneNumberToTheOther) {
  TextRunnerExtension::Animate(runner, 0, 8'000'000'000, End(), 2);
  EXPECT_EQ(label.Text(), "0");
  world.Pass(1);
  const std::string middle = label.Text();
  // Halfway is 4,000,000,000, but the frames may fall a little to either side of it.
  EXPECT_TRUE(middle.starts_with("4,") || middle.starts_with("3,9")) << middle;
  EXPECT_EQ(ends, 0);
  // Together 2.2 seconds, past the 2 that the run takes.
  world.Pass(1.2);
  EXPECT_EQ(label.Text(), "8,000,000,000");
  EXPECT_EQ(ends, 1);

  EXPECT_EQ(TextRunnerExtension::Lerp(0, 5, 0.5), 2);
  EXPECT_EQ(TextRunnerExtension::Lerp(0, 7, 0.5), 4);
  EXPECT_EQ(TextRunnerExtension::Lerp(0, -5, 0.5), -2);
}

TEST_F(TextRunnerTest, AHiddenLabelIsAtItsEndAtOnce) {
  TextRunnerExtension::AnimateWithLetters(runner, 0, 1'500'000, End());
  world.Step(0.1);
  // OnDisable writes the last text and fires the callback before SetActive returns, so no time has
  // to pass.
  object.SetActive(false);
  EXPECT_EQ(label.Text(), "1.5M");
  EXPECT_EQ(ends, 1);
  // On an object that is off no tween starts and End runs within the call. 3661 seconds are one
  // hour, one minute and one second.
  TextRunnerExtension::AnimateTime(runner, 0, 3661, End());
  EXPECT_EQ(label.Text(), "01:01:01");
  EXPECT_EQ(ends, 2);
  object.SetActive(true);
  // Being shown again must not repeat an end that has been reported.
  world.Pass(2);
  EXPECT_EQ(ends, 2);
}

TEST_F(TextRunnerTest, CountingAnewForgetsWhatWasCounted) {
  // End has emptied its fields before it fires this, so the count from 5 to 6 isn't wiped out by
  // the one that is ending.
  const auto countAgain = [this] {
    ++ends;
    TextRunnerExtension::Animate(runner, 5, 6, End());
  };
  TextRunnerExtension::Animate(runner, 0, 3, [] { FAIL() << "It has been broken off"; });
  world.Step(0.1);
  TextRunnerExtension::Animate(
      runner, 0.f, 2.5f, [](float value) { return value < 2 ? "less" : "more"; }, countAgain);
  world.Pass(1.2);
  EXPECT_EQ(ends, 1);
  // The second count is at most 0.2 of its way along, and 5.2 is rounded to 5.
  EXPECT_EQ(label.Text(), "5") << "a callback may count on";
  world.Pass(1.2);
  EXPECT_EQ(label.Text(), "6");
  EXPECT_EQ(ends, 2);
}

TEST_F(TextRunnerTest, WritesToAnyLabel) {
  engine::SceneObject& other = world.scenes.Active().AddChild("Title");
  auto& upper = other.Add<engine::TextMesh>();
  auto& lower = other.AddChild("Layer").Add<engine::TextMesh>();
  auto& both = other.Add<MultiLabelText>([&](MultiLabelText& text) {
    text.labels = {&upper, &lower};
    text.capitaliseAll = true;
  });
  other.Add<TextRunner>().Animate([](float) { return "won"; });
  EXPECT_EQ(upper.Text(), "WON");
  EXPECT_EQ(lower.Text(), "WON");
  EXPECT_EQ(both.Text(), "WON");

  engine::SceneObject& place = world.scenes.Active().AddChild("Place");
  auto& runnerOfPlace = place.Add<TextRunner>();
  // There is neither a set label nor one on the object yet, so Label has nothing to return.
  EXPECT_THROW(runnerOfPlace.Value(), framework::InvalidOperationError);
  EXPECT_EQ(&TextRunner::AttachTo(runnerOfPlace, &both), &runnerOfPlace);
  EXPECT_EQ(runnerOfPlace.Value(), "WON");
  EXPECT_EQ(place.Add<MultiLabelText>().Text(), "");
  TextRunnerExtension::Animate(nullptr, 0, 1);
}

}  // namespace
}  // namespace ui
