/*
 * Checks that a word takes the form its number needs in the language of the moment, and that
 * decimals get that language's separator. The texts come from a small table mounted in the test
 * world, so they must be mounted before the provider is initialised.
 */
#include "CountedWord.h"
#include "Number.h"
#include "engine/TestWorld.h"
#include "engine/content/TestContent.h"
#include "engine/picture/TextMesh.h"
#include "framework/texts/LocaleProviderResource.h"

namespace ui {
namespace {

TEST(CountedWordTest, NumbersAreWrittenAsThePlayersLanguageDoes) {
  engine::TestWorld world;
  // English has two forms here and Russian three: for one, for a few such as 2, and for many such
  // as 5.
  world.assets.Mount(
      "", std::make_unique<engine::TestContent>(engine::TestContent::Files{
              {"settings/texts.json", R"({"languageCodes": [["English", "en"], ["Russian", "ru"]]})"},
              {"texts/a.csv",
               "key,en,ru\n"
               "spins,\"{@value:SPIN,SPINS}\",\"{@value:СПИН,СПИНА,СПИНОВ}\"\n"}}));
  world.assets.Find<framework::LocaleProviderResource>("texts")->Initialize();

  engine::SceneObject& scene = world.scenes.Active();
  auto& number = scene.AddChild("Number").Add<engine::TextMesh>();
  engine::SceneObject& word = scene.AddChild("Word");
  const auto& label = word.Add<engine::TextMesh>();
  word.Add<CountedWord>([&](CountedWord& counted) {
    counted.key = "spins";
    counted.number = &number;
  });
  struct Case {
    const char *locale, *number, *word;
  };
  // Between the second case and the third the number stays 5, so the word changes only because the
  // language switch cleared what was remembered.
  for (const auto& [locale, count, expected] :
       {Case{"en", "1", "SPIN"}, {"en", "5", "SPINS"}, {"ru", "5", "СПИНОВ"}, {"ru", "2", "СПИНА"}}) {
    framework::Locale::SwitchLocale(locale);
    number.SetText(count);
    // The word is written in OnLateUpdate, so a frame has to pass first.
    world.Step(0.1);
    EXPECT_EQ(label.Text(), expected) << count;
  }
  // The last case left the language at Russian, which writes a comma.
  EXPECT_EQ(Decimal(1.2f), "1,2");
  framework::Locale::SwitchLocale("en");
  EXPECT_EQ(Decimal(1.2f), "1.2");
}

}  // namespace
}  // namespace ui
