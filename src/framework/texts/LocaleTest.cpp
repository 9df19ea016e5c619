/*
 * Tests texts, plurals, numbers, times, dates, emoji and language switches against two small
 * tables kept in memory. The fixture mounts them with their settings for each test, and the
 * resource is then found by name through the assets. Most expectations on texts go through the
 * language that Speak has loaded, while others name a culture directly.
 */
#include "Emoji.h"
#include "LocaleExtension.h"
#include "LocaleProviderResource.h"
#include "StringUtils.h"
#include "ToolkitTextLocalizeView.h"
#include "engine/TestWorld.h"
#include "engine/content/TestContent.h"
#include "engine/picture/TextMesh.h"
#include "engine/platform/Device.h"
#include "framework/values/DateTime.h"
#include "framework/values/StringConverter.h"

namespace framework {
namespace {

struct LocaleTest : testing::Test {
  LocaleTest() {
    // Table a has a byte order mark, "\r\n" endings and uneven rows: "play" has more cells than
    // there are languages, "quoted" holds doubled quotes and a line break, "short" has no texts,
    // and the last row has no line end. Table b lists the languages in the opposite order and has
    // "first" as well.
    Mount({{"settings/texts.json", R"({
              "languageCodes": [["English", "en"], ["Russian", "ru"]],
              "similarityOfLanguages": [["Belarusian", "Russian"]]
            })"},
           {"texts/a.csv",
            "\xEF\xBB\xBFkey,en,ru\r\n"
            "play,Play,Играть,more,than,there,are,languages\r\n"
            "quoted,\"\"\"Hi\"\", she said,\r\nand left\",\r\n"
            "\r\n"
            "short\r\n"
            "first,,один"},
           {"texts/b.csv",
            "key,ru,en\n"
            "first,два,two\n"
            "won,\"{name} выиграл {coins:N0} {@coins:монету,монеты,монет} :)\","
            "\"{name} won {coins:N0} {@coins:coin,coins} :)\"\n"
            "days,\"{value} {@value:день,дня,дней}\",\"{value} {@value:day,days}\"\n"
            "hours,\"{value} {@value:час,часа,часов}\",\"{value} {@value:hour,hours}\"\n"}});
  }
  void Mount(engine::TestContent::Files files) {
    world.assets.Mount("", std::make_unique<engine::TestContent>(std::move(files)));
  }
  LocaleProviderResource& Texts() { return *world.assets.Find<LocaleProviderResource>("texts"); }
  void Speak(const std::string& locale) {
    // Set before Initialize, which reads the choice to pick the language.
    Texts().GetLocaleSettings().SetCurrentLocale(locale);
    Texts().Initialize();
  }
  const ILocale& Current() { return Locale::CurrentLocale(); }

  engine::TestWorld world;
};

TEST_F(LocaleTest, FindsTextsInAllTables) {
  // Nothing is loaded yet, so the key comes back within a mark.
  EXPECT_EQ(Locale::GetText("play"), "NO_LOC(play)");
  Texts().Initialize();
  EXPECT_EQ(Current().locale, "en");
  EXPECT_EQ(Locale::GetText("play"), "Play");
  EXPECT_EQ(Locale::GetText("quoted"), "\"Hi\", she said,\nand left");
  EXPECT_EQ(Locale::GetText("short"), "short");
  EXPECT_EQ(Locale::GetText("first"), "first") << "an empty text of the first table hides the second one's";
  EXPECT_FALSE(LocaleExtension::Contains(Current(), "first"));
  // The provider keeps the empty text that the loaded language has left out.
  EXPECT_EQ(*Texts().GetText("en", "first"), "");
  EXPECT_EQ(Texts().GetText("de", "first"), nullptr);

  Speak("ru");
  // Both tables have a Russian text for this key; that of a.csv counts, as it is read first.
  EXPECT_EQ(Locale::GetText("first"), "один");
  // The Russian cell of this row is empty, so the key stands in for it.
  EXPECT_EQ(Locale::GetText("quoted"), "quoted");
}

TEST_F(LocaleTest, SpeaksTheLanguageOfTheDeviceUnlessToldOtherwise) {
  // Belarusian reaches "ru" through the similarity list. French has neither a similar language nor
  // a code, so the default, English, takes over.
  const std::pair<const char*, const char*> cases[] = {
      {"ru_RU", "ru"}, {"be_BY", "ru"}, {"fr_FR", "en"}, {"en_GB", "en"}};
  for (const auto& [device, spoken] : cases) {
    engine::Device::Facts().locale = device;
    // Needed in each round: Initialize writes the language it picked into the settings, so the
    // "ru" of the first round would otherwise hold for the rest.
    Texts().GetLocaleSettings().SetCurrentLocale("de");  // no table has it
    Texts().Initialize();
    EXPECT_EQ(Current().locale, spoken) << device;
  }
  Speak("ru");
  EXPECT_EQ(Current().locale, "ru");
  Locale::SwitchLocale("en");
  // SwitchLocale has stored "en" in the settings, so loading again picks it once more.
  Texts().Initialize();
  EXPECT_EQ(Current().locale, "en") << "the player's last choice holds";
}

TEST_F(LocaleTest, FillsTextsWithNamesNumbersAndEmoji) {
  const StringTemplate::Parameters ann{{"name", "Ann"}, {"coins", 1234}};
  Speak("en");
  // One text shows all steps: the name is put in, 1234 gets its group mark, the plural form is
  // chosen and ":)" becomes an emoji.
  EXPECT_EQ(LocaleExtension::GetText(Current(), "won", ann), "Ann won 1,234 coins \U0001F603");
  EXPECT_EQ(LocaleExtension::GetText(Current(), "days", 1), "1 day");
  EXPECT_EQ(LocaleExtension::GetText(Current(), "gone", ann), "(-)gone");
  // The parameters hold no "value", so the unfilled text comes back behind its mark.
  EXPECT_EQ(LocaleExtension::GetText(Current(), "days", ann), "(!){value} {@value:day,days}");
  EXPECT_EQ(LocaleExtension::GetText(Current(), "won", StringTemplate::Parameters()),
            "{name} won {coins:N0} {@coins:coin,coins} \U0001F603");

  // The culture left out of ToString must not be taken from the device, which would group with a
  // dot here.
  engine::Device::Facts().locale = "de_DE";
  EXPECT_EQ(StringTemplate("{coins:N0}").ToString(ann), "1,234") << "the game speaks English all the same";

  Speak("ru");
  // Russian takes the second form for 1234, which ends in 4 but not in 14, and the third form for
  // 11. Its groups are parted by a no-break space.
  EXPECT_EQ(LocaleExtension::GetText(Current(), "won", ann), "Ann выиграл 1\u00a0234 монеты \U0001F603");
  EXPECT_EQ(LocaleExtension::GetText(Current(), "days", 11), "11 дней");

  std::string text;
  // "play" is the one key with a Russian text that fits the pattern, so the random choice has a
  // certain result.
  EXPECT_TRUE(LocaleExtension::GetRandomText(Current(), {"p*y"}, text));
  EXPECT_EQ(text, "Играть");
  EXPECT_FALSE(LocaleExtension::GetRandomText(Current(), {"tip_*", "hint_?"}, text));
  // A failed search also clears the text left from the call before.
  EXPECT_EQ(text, "");
}

TEST_F(LocaleTest, WritesNumbersAsTheLanguageDoes) {
  struct Case {
    int64_t value;
    const char *english, *englishShort, *russian, *russianShort;
  };
  // At most one digit follows the dot: 2'050'000'000 is 2.05 billion and rounds up to 2.1B, while
  // 1'000 is a plain 1K. 999'999 rounds to 1000 thousands and keeps its K rather than turning into
  // 1M. Negative numbers are not shortened.
  const Case cases[] = {
      {0, "0", "0", "0", "0"},
      {999, "999", "999", "999", "999"},
      {1'000, "1,000", "1K", "1\u00a0000", "1K"},
      {1'500, "1,500", "1.5K", "1\u00a0500", "1,5K"},
      {999'999, "999,999", "1000K", "999\u00a0999", "1000K"},
      {1'234'567, "1,234,567", "1.2M", "1\u00a0234\u00a0567", "1,2M"},
      {2'050'000'000, "2,050,000,000", "2.1B", "2\u00a0050\u00a0000\u00a0000", "2,1B"},
      {3'000'000'000'000, "3,000,000,000,000", "3T", "3\u00a0000\u00a0000\u00a0000\u00a0000", "3T"},
      {-5'000, "-5,000", "-5000", "-5\u00a0000", "-5000"},
  };
  for (const char* language : {"en", "ru"}) {
    Speak(language);
    for (const auto& [value, english, englishShort, russian, russianShort] : cases) {
      const bool isEnglish = Current().locale == "en";
      EXPECT_EQ(LocaleExtension::GetNumberToText(Current(), value), isEnglish ? english : russian);
      EXPECT_EQ(LocaleExtension::GetNumberToTextWithLetters(Current(), value, 1),
                isEnglish ? englishShort : russianShort);
    }
  }
  // 1.5 thousands without digits after the dot round away from zero to 2.
  EXPECT_EQ(StringUtils::ToShortNumberString(1'500, Culture::Named("en"), 0), "2K");
  EXPECT_EQ(StringUtils::ToShortNumberString(2.5, Culture::Named("en")), "2.5");
  // Widened to a double, this float is about 0.1000000015; the default format must not show that
  // tail.
  EXPECT_EQ(Culture::Named("en").Format(double(0.1f)), "0.1");
  EXPECT_EQ(Culture::Named("en").Format(double(1 << 30)), "1073741824");
  // Rounds to zero, which must not keep the minus sign.
  EXPECT_EQ(Culture::Named("en").Format(-0.2, "0"), "0");
  EXPECT_EQ(Culture::Named("es").Format(int64_t(1234), "N0"), "1.234");
  for (const char* wrong : {"Z2", "N1x", "0.0.0", "#,", "hh:mm", "D999", "."})
    EXPECT_THROW(Culture::Named("en").Format(int64_t(1), wrong), FormatError) << wrong;
}

TEST_F(LocaleTest, WritesTimesAsTheLanguageDoes) {
  const StringUtils::LocTimeNames plural("days", "hours", "minutes", "seconds");
  struct Case {
    int64_t seconds;
    const char *english, *russian;
  };
  // Below 86'400 seconds, a full day, a clock is shown; from there on, days and hours. 90'061
  // seconds are a day, an hour, a minute and a second, of which "1d 1h" remains. 173'100 are two
  // days and five minutes, so the hours are left out.
  const Case cases[] = {
      {0, "00:00", "00:00"}, {3'661, "01:01:01", "01:01:01"}, {86'399, "23:59:59", "23:59:59"},
      {86'400, "1d", "1д"},  {90'061, "1d 1h", "1д 1ч"},      {173'100, "2d", "2д"}};
  Speak("en");
  for (const auto& [seconds, english, russian] : cases)
    EXPECT_EQ(StringUtils::TimeToTimerString(seconds), english);
  // 93'700 seconds are 1 day, 2 hours, 1 minute and 40 seconds; the two largest units are written.
  // The tables have no texts for minutes and seconds.
  EXPECT_EQ(StringUtils::TimeToFormatStringPlural(93'700, plural), "1 day 2 hours");
  Speak("ru");
  for (const auto& [seconds, english, russian] : cases)
    EXPECT_EQ(StringUtils::TimeToTimerString(seconds), russian);
  EXPECT_EQ(StringUtils::TimeToFormatStringPlural(93'700, plural), "1 день 2 часа");
}

TEST_F(LocaleTest, WritesDatesAsTheLanguageDoes) {
  const DateTime time = StringConverter::ToDateTime("2026-06-05T17:30:00");
  // The language sets the order of day and month as well as the words. A narrow no-break space
  // stands before PM in both.
  const std::tuple<const char*, const char*, const char*> cases[] = {
      {"MMMM d", "June 5", "5 июня"}, {"HH:mm", "17:30", "17:30"}, {"h a", "5\u202fPM", "5\u202fPM"}};
  for (const auto& [fields, english, russian] : cases) {
    EXPECT_EQ(Culture::Named("en").Format(time, fields), english);
    EXPECT_EQ(Culture::Named("ru").Format(time, fields), russian);
  }
}

TEST_F(LocaleTest, ASwitchOfLanguageChangesWhatIsShown) {
  Speak("en");
  engine::SceneObject& scene = world.scenes.Active();
  engine::SceneObject& button = scene.AddChild("Play");
  // This subscriber throws at a switch, and the label must get its new text all the same.
  auto broken = Locale::OnLocaleSwitch().Connect([] { throw std::runtime_error("broken"); });
  const auto& mesh = button.Add<engine::TextMesh>();
  auto& label = button.Add<ToolkitTextLocalizeView>([](auto& added) { added.key = "play"; });
  world.Step(0.1);
  EXPECT_EQ(mesh.Text(), "Play");
  Speak("ru");
  // No step lies between, so the switch itself has to update the mesh.
  EXPECT_EQ(mesh.Text(), "Играть");
  EXPECT_EQ(world.TakeErrors(), "broken\n") << "another subscriber's";
  // Dropped so that the later switch doesn't throw again.
  broken.Drop();

  label.sizeChangeMode = LocalizeLabelComponent::ESizeChange::ToUpper;
  label.UpdateText();
  EXPECT_EQ(mesh.Text(), "ИГРАТЬ");
  // The key "0" leaves the shown text as it is.
  label.SetKey("0");
  EXPECT_EQ(mesh.Text(), "ИГРАТЬ");
  label.SetKey("gone");
  // The message for a missing key is not put into capitals, though the mode still asks for them.
  EXPECT_EQ(mesh.Text(), "Key NotFound: gone");
  EXPECT_TRUE(world.TakeErrors().contains("Key NotFound: gone"));

  label.SetKey("play");
  label.Destroy();
  world.Step(0.1);
  // The label is destroyed, so this switch must not reach the mesh, which keeps its Russian text.
  Speak("en");
  EXPECT_EQ(mesh.Text(), "ИГРАТЬ");
}

TEST_F(LocaleTest, ALanguageOutlivesTheBundleOfItsTables) {
  Speak("ru");
  // Content without files is mounted under the same name, so the text has to come from the copy in
  // the loaded language.
  Mount({});
  EXPECT_EQ(Locale::GetText("play"), "Играть");
}

TEST_F(LocaleTest, EmojiDependOnThePlatform) {
  using engine::Platform;
  // "(Rocket)" is no code, since case counts. On Android ":-)" shares its emoji with ":)" and
  // comes back as ":)"; on an iPhone the two differ, so both return as they were.
  const std::tuple<Platform, const char*, const char*> cases[] = {
      {Platform::Android, "\U0001F603 \U0001F603 \u270B (Rocket)", ":) :) (highfive) (Rocket)"},
      {Platform::IPhone, "\uE056 \U0001F603 \uE012 (Rocket)", ":) :-) (highfive) (Rocket)"},
      {Platform::Desktop, ":) :-) (highfive) (Rocket)", ":) :-) (highfive) (Rocket)"}};
  for (const auto& [platform, emoji, codes] : cases) {
    engine::Device::RunAs(platform);
    EXPECT_EQ(Emoji::Process(":) :-) (highfive) (Rocket)"), emoji);
    EXPECT_EQ(Emoji::UnProcess(emoji), codes);
  }
}

}  // namespace
}  // namespace framework
