/*
 * Checks which digits show and where the plus stands, by reading the active objects back as a text
 * of three characters. The x of an object is its column: 0 for the plus, 1 for the tens and 2 for
 * the ones.
 */
#include "TextPlus2Digits.h"
#include "engine/TestWorld.h"

namespace ui {
namespace {

TEST(TextPlus2DigitsTest, ThePlusStandsBeforeTheFirstDigit) {
  engine::TestWorld world;
  engine::SceneObject& root = world.scenes.Active();
  const auto add = [&](const std::string& name, float x) {
    engine::SceneObject& object = root.AddChild(name);
    object.transform.SetPosition(engine::Vector2{x, 0});
    return engine::Ref<engine::SceneObject>(&object);
  };
  // OnCreate reads the place of the plus, so the fields are filled in here and not after Add.
  TextPlus2Digits& number = root.AddChild("Number").Add<TextPlus2Digits>([&](TextPlus2Digits& text) {
    text.plus = add("+", 0);
    for (int digit = 0; digit < 10; ++digit) {
      text.digits1.push_back(add(std::to_string(digit), 1));
      text.digits0.push_back(add(std::to_string(digit), 2));
    }
  });
  const auto shown = [&](int value) {
    number.SetValue(value);
    std::string text(3, ' ');
    // The object "Number" is a child as well; its longer name keeps it out.
    for (const auto* object : root.Children())
      if (object->IsActive() && object->name.size() == 1)
        text[size_t(object->transform.Position().x)] = object->name[0];
    return text;
  };
  EXPECT_EQ(shown(42), "+42");
  EXPECT_EQ(shown(7), " +7");
  // Coming after 7, this also shows that the plus goes back to its first place.
  EXPECT_EQ(shown(10), "+10");
  EXPECT_EQ(shown(0), " +0");
}

}  // namespace
}  // namespace ui
