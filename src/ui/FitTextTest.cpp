/*
 * Every test goes through the world's own frames: Write sets the words, steps once so that the
 * late update fits them, and measures the mesh as it then is. Covered are one line made smaller
 * for its plate, several lines in a box, breaks between words, and a plate that grows with its
 * text instead.
 */
#include "FitText.h"
#include "engine/TestWorld.h"

namespace ui {
namespace {

using namespace engine;

// A text on a plate, as most labels stand.
struct FitTextTest : testing::Test {
  TestWorld world;
  SpriteRenderer& plate = world.scenes.Active().AddChild("Plate").Add<SpriteRenderer>();
  TextMesh& text = plate.Owner().AddChild("Text").Add<TextMesh>();

  Vector2 Write(const std::string& words) {
    text.SetText(words);
    world.Step(0.1);
    return text.LocalBounds().Size();
  }
};

TEST_F(FitTextTest, ALongTextGetsSmallerAndAShortOneIsAsItWas) {
  plate.size = {3, 1};
  text.Owner().Add<FitText>().margin = 0.5f;
  const float size = text.size;
  // The plate is 3 wide and the margin 0.5 on either side, so the line gets 3 - 2 * 0.5 = 2.
  EXPECT_NEAR(Write("The longest text of all languages").x, 2, 0.05);
  Write("Short");
  // Each fit begins again at the full size, so the old size comes back exactly.
  EXPECT_EQ(text.size, size);
  Write("The longest text of all languages");
  // Only the plate changes here. Fit compares the room as well as the words, so it takes up the
  // new 4 - 2 * 0.5 = 3 without a new text.
  plate.size.x = 4;
  world.Step(0.1);
  EXPECT_NEAR(text.LocalBounds().Size().x, 3, 0.05);
}

TEST_F(FitTextTest, SeveralLinesFitTheirBox) {
  auto& box = text.Owner().Add<FitText>([](FitText& fit) {
    fit.width = 4;
    fit.height = 1;
  });
  const Vector2 needed =
      Write("A sentence that takes several lines in the box that it was given, whatever the language");
  EXPECT_LE(needed.x, 4);
  EXPECT_LE(needed.y, 1);
  EXPECT_GT(needed.y, 0.5) << "the letters are as large as they can be";
  box.height = 2;  // as when the screen turns
  world.Step(0.1);
  EXPECT_GT(text.LocalBounds().Size().y, 1);
}

TEST_F(FitTextTest, LinesBreakBetweenWords) {
  const auto linesOf = [this](const std::string& words) { return std::lround(Write(words).y / text.size); };
  const long one = linesOf("Congratulations");
  text.Owner().Add<FitText>([](FitText& fit) {
    fit.width = 3.2f;
    fit.height = 3;
  });
  EXPECT_EQ(linesOf("Congratulations"), one) << "the letters get smaller before a word is broken";
  Write("Congratulations to 100");
  // Evening out the lines narrows the wrap width step by step; it has to stop before the longest
  // word no longer fits.
  EXPECT_GE(text.wrapWidth, text.Measure("Congratulations").Size().x);
}

TEST_F(FitTextTest, APlateGrowsWithItsText) {
  plate.size = {1, 1};
  text.Owner().Add<FitText>().fitsPicture = true;
  const float width = Write("A long text").x;
  // 0.6 is the default margin of 0.3 on both sides.
  EXPECT_NEAR(plate.size.x, width + 0.6f, 0.01);
  Write("I");
  // The width that the plate had at the first fit is its least one.
  EXPECT_EQ(plate.size.x, 1);
}

}  // namespace
}  // namespace ui
