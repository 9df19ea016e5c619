/*
 * Stacks a text and a button on a board and measures the gaps between their edges, for a text of
 * one word, of some lines, and of far more than its box holds at full size.
 */
#include "StackedParts.h"

#include "FitText.h"
#include "engine/TestWorld.h"
#include "engine/picture/TextMesh.h"

namespace ui {
namespace {

using namespace engine;

TEST(StackedPartsTest, TheBoardHoldsTheTextAsSmallAsItsRoomMakesIt) {
  TestWorld world;
  SceneObject& board = world.scenes.Active().AddChild("Board");
  board.Add<SpriteRenderer>().size = {8, 9};
  SceneObject& letter = board.AddChild("Letter");
  SceneObject& button = board.AddChild("Button");
  button.Add<SpriteRenderer>().size = {3, 1};
  auto& parts = board.Add<StackedParts>([&](StackedParts& each) { each.parts = {&letter, &button}; });
  auto& text = letter.Add<TextMesh>();
  letter.Add<FitText>([](FitText& fit) {
    fit.width = 7;
    fit.height = 3;
  });
  for (const int words : {1, 60, 1000}) {
    std::string all;
    for (int i = 0; i < words; ++i) all += "sorry ";
    text.SetText(all);
    parts.Reposition();
    // One step is enough whichever component is updated first, since the stack has the texts
    // fitted before it measures them.
    world.Step(0.1);
    const Rect edges = Drawable::BoundsOf(board), shown = Drawable::BoundsOf(button);
    EXPECT_NEAR(shown.min.y - edges.min.y, parts.bottom, 0.01) << words;
    EXPECT_NEAR(Drawable::BoundsOf(letter).min.y - shown.max.y, parts.gap, 0.01) << words;
    // At the most 1.1 above the first part, 3 for the text, 0.05 for the gap, 1 for the button and
    // 0.45 below make 5.6, well under the board's own 9.
    EXPECT_LT(edges.Size().y, 6) << words;
  }
}

}  // namespace
}  // namespace ui
