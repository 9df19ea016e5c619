/*
 * Switches the language while the bonus game is open, so that its texts are checked along with
 * those of the slot.
 */
#include <gtest/gtest.h>

#include "StarterVisit.h"

namespace themes::starter {
namespace {

TEST(StarterSlotTest, SpeaksTheLanguageThatThePlayerSwitchesTo) {
  backend::Server server;
  server.Switch("next Starter choice");
  StarterVisit visit(server);
  ASSERT_TRUE(visit.WaitUntilReady());
  visit.display->Spin();
  while (!visit.BonusGame().Owner().IsActive()) visit.game.world.Step(0.1);

  // Lists each label that still has a Latin letter, with its path, so that a failure names the
  // text left untranslated. The letters are taken as unsigned because std::isalpha must not get
  // negative values, which bytes of Cyrillic text could be.
  const auto latinTexts = [&] {
    std::string found;
    for (const auto& label :
         visit.game.world.Root().FindAll<engine::TextMesh>(engine::SceneObject::Among::All))
      if (std::ranges::any_of(label->Text(), [](unsigned char letter) { return std::isalpha(letter); }))
        found += label->Owner().Path() + " \"" + label->Text() + "\"\n";
    return found;
  };
  EXPECT_EQ(visit.BonusGame().title->Text(), "PICK A CHEST!");
  framework::Locale::SwitchLocale("ru");
  EXPECT_EQ(latinTexts(), "");
  EXPECT_EQ(visit.display->Balance(), visit.Formatted(visit.display->Money()));
  EXPECT_EQ(visit.BonusGame().title->Text(), "ВЫБЕРИТЕ СУНДУК!");
}

}  // namespace
}  // namespace themes::starter
