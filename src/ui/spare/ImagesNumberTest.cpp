/*
 * Checks the number and the text made of pictures by the names of the active children. The fixture
 * makes a world with one object, on which each test places its component. Names are read in the
 * order of the children, so the expected strings also depend on the order in which they were
 * added.
 */
#include "ImagesNumber.h"
#include "ImagesText.h"
#include "engine/TestWorld.h"
#include "framework/values/Errors.h"

namespace ui {
namespace {

struct ImagesNumberTest : testing::Test {
  engine::TestWorld world;
  engine::SceneObject& object = world.scenes.Active().AddChild("Number");

  ImagesNumber::Digits MakeDigits(const std::string& place) {
    ImagesNumber::Digits digits;
    for (int i = 0; i < 10; ++i) digits.push_back(&object.AddChild(place + std::to_string(i)));
    return digits;
  }
  std::string Shown() const {
    std::string names;
    for (const auto* child : object.Children())
      if (child->IsActive()) names += child->name + " ";
    return names;
  }
};

TEST_F(ImagesNumberTest, ShowsOneDigitInTheMiddleAndTwoBesideIt) {
  auto& number = object.Add<ImagesNumber>([&](ImagesNumber& added) {
    added.left = MakeDigits("left");
    added.right = MakeDigits("right");
    added.center = MakeDigits("center");
    added.initialValue = 7;
  });
  // Lets the component start, which shows its initial value.
  world.Step(0.1);
  EXPECT_EQ(Shown(), "center7 ");
  number.SetValue(42);
  EXPECT_EQ(Shown(), "left4 right2 ");
  // The refused value must leave the pictures as they were, as the next line checks.
  EXPECT_THROW(number.SetValue(100), framework::OutOfRangeError);
  EXPECT_EQ(Shown(), "left4 right2 ");
  // Writes the field as an animation would, so the change shows only after the next step. 10 is
  // the smallest number with two digits.
  number.initialValue = 10;
  world.Step(0.1);
  EXPECT_EQ(Shown(), "left1 right0 ");
}

TEST_F(ImagesNumberTest, ATextHasAPictureForEachCharacterThatItKnows) {
  auto& text = object.Add<ImagesText>([&](ImagesText& added) {
    added.grid = &object.Add<engine::Grid>();
    for (const auto* letter : {"я", "x"})
      added.charsInfo.push_back({letter, &world.Templates().AddChild(letter)});
  });
  // None of these letters has a picture, so nothing of this text may appear below.
  text.ShowText("old");
  // In UTF-8 "я" and "ы" begin with the same byte, so this also checks that whole characters are
  // compared.
  text.ShowText("xя-ы x");
  EXPECT_EQ(Shown(), "x я x ");
  // The three characters left out take no cells, so the last picture is the third in the row.
  EXPECT_EQ(object.Child(2).transform.Position().x, 2);
}

}  // namespace
}  // namespace ui
