/*
 * Checks where AlignObjects puts its parts: in rows and columns, beside changing texts, around a
 * nested row and by the clock; the last test is about the dots of ScrollDots. The fixture has one
 * row, whose aligner lists the pictures that AddPicture makes. Its Align sets the type, aligns and
 * returns the places of the active parts. Sprites of a set size give exact numbers, while texts
 * are compared with their own measured bounds.
 */
#include "AlignObjects.h"
#include "ScrollDots.h"
#include "engine/TestWorld.h"
#include "engine/picture/SpriteRenderer.h"
#include "engine/picture/TextMesh.h"
#include "ui/FitText.h"

namespace ui {
namespace {

using namespace engine;
using enum AlignObjects::AlignType;

struct AlignObjectsTest : testing::Test {
  TestWorld world;
  SceneObject& row = world.scenes.Active().AddChild("Row");
  AlignObjects& aligner = row.Add<AlignObjects>();

  SceneObject& AddPicture(Vector2 size) {
    SceneObject& part = row.AddChild("Picture");
    part.Add<SpriteRenderer>().size = size;
    aligner.objects.push_back(&part);
    return part;
  }
  // Where the parts are, along the row or the column.
  std::vector<float> Align(AlignObjects::AlignType type) {
    aligner.alignType = type;
    // With alignAfter at 0 the parts are placed before this returns, so their places can be read
    // at once.
    aligner.ForceAlign();
    std::vector<float> places;
    for (const auto& part : aligner.objects)
      if (part->IsActive())
        places.push_back(type < Top ? part->transform.Position().x : part->transform.Position().y);
    return places;
  }
};

TEST_F(AlignObjectsTest, PartsStandSideBySide) {
  using Places = std::vector<float>;
  aligner.spacing = 0.5f;
  AddPicture({2, 2});
  SceneObject& middle = AddPicture({1, 1});
  AddPicture({3, 3});
  // Bounds and places are taken in the row's own space, where its scale doesn't show.
  row.transform.SetScale(3);  // changes nothing
  EXPECT_EQ(Align(Center), (Places{-2.5f, -0.5f, 2}));
  EXPECT_EQ(Align(Left), (Places{1, 3, 5.5f}));
  EXPECT_EQ(Align(Right), (Places{-6, -4, -1.5f}));
  // Columns run towards negative y, so the 1, 3 and 5.5 of Left come back with the sign turned.
  EXPECT_EQ(Align(Top), (Places{-1, -3, -5.5f}));
  EXPECT_EQ(Align(Bottom), (Places{6, 4, 1.5f}));
  EXPECT_EQ(Align(Vcenter), (Places{2.5f, 0.5f, -2}));
  // A part that is off gives up its spacing too: 2 + 0.5 + 3 make 5.5, so the row begins at -2.75
  // and the middles are at -1.75 and 1.25.
  middle.SetActive(false);
  EXPECT_EQ(Align(Center), (Places{-1.75f, 1.25f}));
}

TEST_F(AlignObjectsTest, ARowFollowsItsTexts) {
  TextMesh& amount = row.AddChild("Amount").Add<TextMesh>();
  aligner.objects = {&amount.Owner()};
  SceneObject& coin = AddPicture({1, 1});
  aligner.alignType = Left;
  aligner.alignOnTextFieldUpdate = true;
  amount.SetText("99");
  world.Step(0.1);
  // The text begins at 0 and there is no spacing, so the coin's middle is half its width behind
  // the text's end.
  EXPECT_NEAR(coin.transform.Position().x, amount.Bounds().Size().x + 0.5f, 0.01f);
  amount.SetText("1 000 000");
  world.Step(0.1);
  EXPECT_NEAR(coin.transform.Position().x, amount.Bounds().Size().x + 0.5f, 0.01f);

  amount.Owner().Add<FitText>().width = 1;
  amount.SetText("1 000 000 000");
  world.Step(0.1);
  // FitText holds the text to a width of 1, and half a coin more makes 1.5.
  EXPECT_NEAR(coin.transform.Position().x, 1.5f, 0.01f);
}

TEST_F(AlignObjectsTest, ARowHasRoomForTheRowsInIt) {
  AddPicture({1, 1});
  SceneObject& gifts = row.AddChild("Gifts");
  aligner.objects.push_back(&gifts);
  auto& inner = gifts.AddChild("Row").Add<AlignObjects>();
  for (int i = 0; i < 3; ++i) {
    SceneObject& gift = inner.Owner().AddChild("Gift");
    gift.Add<SpriteRenderer>().size = {2, 2};
    inner.objects.push_back(&gift);
  }
  // The inner row is aligned by the outer one's Measure. Its three gifts are 6 long, with the
  // picture 7, so the outer row begins at -3.5: the picture stands at -3, the gifts at 0.5.
  EXPECT_EQ(Align(Center), (std::vector<float>{-3, 0.5f}));
  EXPECT_EQ(inner.objects[0]->transform.Position().x, -2);
}

TEST_F(AlignObjectsTest, ARowMayBeAlignedLaterAndAgain) {
  SceneObject& coin = AddPicture({1, 1});
  aligner.alignAfter = 0.3f;
  aligner.repeatEvery = 1;
  const auto isAlignedAfter = [&](double seconds) {
    // Moved away first, so that it is back at 0 only if an Align has run meanwhile.
    coin.transform.SetPosition(Vector2{5, 0});
    world.Pass(seconds);
    return coin.transform.Position().x == 0;
  };
  aligner.ForceAlign();
  // Align is due at 0.3 and 1.3 seconds; the four checks end at 0.2, 0.4, 1.1 and 1.6.
  EXPECT_FALSE(isAlignedAfter(0.2));
  EXPECT_TRUE(isAlignedAfter(0.2));
  EXPECT_FALSE(isAlignedAfter(0.7));
  EXPECT_TRUE(isAlignedAfter(0.5));
}

TEST_F(AlignObjectsTest, TheDotOfTheCurrentPageIsLit) {
  Toggle& dot = row.AddChild("Dot").Add<Toggle>();
  ScrollDots& dots = row.Add<ScrollDots>([&](ScrollDots& each) {
    each.grid = &row.AddChild("Grid").Add<Grid>();
    each.dot = &dot;
  });
  const auto shown = [&] {
    std::string text;
    // One letter for each dot in the grid's order, so a single comparison checks both how many
    // there are and which is lit.
    for (const auto* each : dots.grid->Items()) text += each->Get<Toggle>()->IsOn() ? 'O' : '.';
    return text;
  };
  dots.SetData(4, 0);
  EXPECT_EQ(shown(), "....O");
  dots.SetData(2, 3);
  EXPECT_EQ(shown(), "..O");
  dots.SetData(0, 0);
  EXPECT_EQ(shown(), "O..");
}

}  // namespace
}  // namespace ui
