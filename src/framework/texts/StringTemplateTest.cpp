/*
 * Checks templates and wildcards against tables of inputs and expected results. The template
 * tables are filled with a fixed English culture, so that their separators don't depend on the
 * current one. Failures print the input in most loops, since one test runs through many cases.
 */
#include "StringTemplate.h"
#include "Wildcard.h"
#include "engine/TestWorld.h"
#include "framework/values/Errors.h"

namespace framework {
namespace {

struct Reward {
  std::string name;
  int64_t coins;
  DESCRIBE(Reward, (), name, coins)
};

struct StringTemplateTest : testing::Test {
  // Members are built in the order of declaration, so the world exists before the culture is
  // looked up.
  engine::TestWorld world;
  const Culture& english = Culture::Named("en");
};

TEST_F(StringTemplateTest, PutsValuesIntoTheirPlaces) {
  // "none" is a parameter without a value, while "gone" in the cases below is no parameter at all.
  // The first loses its braces, the second stays as written.
  const StringTemplate::Parameters parameters{
      {"name", "Ann"}, {"coins", 12345}, {"rate", 1.25}, {"none", {}}, {"on", true}};
  // For the three forms, 12345 leaves 45 and then 5, which picks the third, and the uneven spaces
  // check that forms are trimmed.
  const std::pair<const char*, const char*> cases[] = {
      {"no place", "no place"},
      {"{name} won {coins}!", "Ann won 12345!"},
      {"{coins:N0} and {rate:0.0}", "12,345 and 1.3"},
      {"{name:N0} is {on}", "Ann is True"},
      {"a{~name}b", "ab"},
      {"{~gone}{gone:N0}", "{~gone}{gone:N0}"},
      {"{none:N0}", "none:N0"},
      {"{{name} {coins}", "{{name} 12345"},
      {"a } b {name}", "a } b Ann"},
      {"{@coins:монета, монеты ,монет}", "монет"},
      {"{@name}", "Ann"},
  };
  for (const auto& [text, filled] : cases)
    EXPECT_EQ(StringTemplate(text).ToString(parameters, english), filled) << text;

  // Russian groups are parted by a no-break space, not by a plain one.
  EXPECT_EQ(StringTemplate("{coins:N0}").ToString(parameters, Culture::Named("ru")), "12\u00a0345");
  EXPECT_TRUE(StringTemplate("{name}{~coins}").IsValid(parameters));
  EXPECT_FALSE(StringTemplate("{name}{~gone}").IsValid(parameters));

  EXPECT_EQ(StringTemplate("{name}: {coins} {@coins:coin,coins}").ToString(Reward{"Bob", 2}), "Bob: 2 coins");
}

TEST_F(StringTemplateTest, ChoosesTheFormThatGoesWithANumber) {
  const auto choose = [&](const char* forms, engine::Scalar value) {
    return StringTemplate(std::string("{@n:") + forms + "}").ToString({{"n", std::move(value)}}, english);
  };
  for (const int64_t n : {1, 21, 101, -1}) EXPECT_EQ(choose("a,b,c", n), "a") << n;
  for (const int64_t n : {2, 3, 4, 22}) EXPECT_EQ(choose("a,b,c", n), "b") << n;
  for (const int64_t n : {0, 5, 11, 12, 14, 111}) EXPECT_EQ(choose("a,b,c", n), "c") << n;
  for (const int64_t n : {1, -1}) EXPECT_EQ(choose("a,b", n), "a") << n;
  for (const int64_t n : {0, 2, 21}) EXPECT_EQ(choose("a,b", n), "b") << n;
  // The size of this number ends in 08, so the last digit 8 takes the third form.
  EXPECT_EQ(choose("a,b,c", INT64_MIN), "c");
  // No rule fits four forms, so the first is used whatever the number.
  EXPECT_EQ(choose("a,b,c,d", 5), "a");
  EXPECT_EQ(choose("a,b", "2"), "b");
  // 1.5 is rounded to 2 before the form is chosen.
  EXPECT_EQ(choose("a,b", 1.5), "b");
  EXPECT_EQ(choose("a,b", {}), "a");
  EXPECT_THROW(choose("a,b", "many"), FormatError);
  EXPECT_THROW(choose("a,b", 1e300), OverflowError);
}

TEST_F(StringTemplateTest, RefusesAPlaceWithoutAnEnd) {
  // Positions are in UTF-16 units: "Привет, " takes 8 of them but 14 bytes.
  const std::pair<const char*, const char*> cases[] = {
      {"Hello {name", "Token '}' expected from the 6 position near 'Hello {name'."},
      {"Привет, {имя:N0", "Token '}' expected from the 8 position near 'Привет, {имя:N0'."},
      {"{", "Token '}' expected from the 0 position near '{'."},
  };
  for (const auto& [text, message] : cases) try {
      // The braces matter: with parentheses this line would declare a variable called text instead
      // of building a template from it.
      StringTemplate{text};
      ADD_FAILURE() << text;
    } catch (const ArgumentError& error) {
      EXPECT_STREQ(error.what(), message);
    }
}

TEST(WildcardTest, MatchesWholeTexts) {
  struct Case {
    const char* pattern;
    std::vector<const char*> matching, others;
  };
  // These cases expect letter case to count, "?" to take one whole character even if it has two
  // bytes, "." to stand for itself, and neither "*" nor "?" to take a line break.
  const Case cases[] = {
      {"a*b", {"ab", "axyb", "abab"}, {"Ab", "abc", "a\nb", ""}},
      {"a?c", {"abc", "aяc", "a?c", "a*c"}, {"ac", "abbc", "a\nc"}},
      {"*tip*_1", {"tip_1", "a_tip_2_1"}, {"tip_11"}},
      {"a.c", {"a.c"}, {"abc"}},
      {"", {""}, {"a"}},
      {"**", {"", "a"}, {"\r"}},
  };
  for (const auto& [pattern, matching, others] : cases) {
    for (const char* text : matching) EXPECT_TRUE(Wildcard(pattern).Match(text)) << pattern << " " << text;
    for (const char* text : others) EXPECT_FALSE(Wildcard(pattern).Match(text)) << pattern << " " << text;
  }
}

}  // namespace
}  // namespace framework
