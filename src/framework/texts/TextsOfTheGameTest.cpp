#include <regex>

#include "LocaleFile.h"
#include "StringTemplate.h"
#include "engine/TestWorld.h"

namespace framework {
namespace {

// All places of a text by their names; places that choose a word also by the number of its forms, which the
// language decides.
std::set<std::string> PlacesIn(const std::string& text, const std::string& locale) {
  static const std::regex place("\\{([~@]?)([^{}:]*)(:([^}]*))?\\}");
  std::set<std::string> places;
  for (std::sregex_iterator found(text.begin(), text.end(), place), end; found != end; ++found) {
    const std::string forms = (*found)[4];
    const auto count = std::ranges::count(forms, ',') + 1;
    const bool fits = (*found)[1] != "@" || count == 1 || count == (locale == "ru" ? 3 : 2);
    places.insert((*found)[2].str() + (fits ? "" : " with the wrong number of forms for " + locale));
  }
  return places;
}

TEST(TextsOfTheGameTest, AreCompleteInAllLanguages) {
  const auto content = engine::OpenFolder("content");
  std::map<std::string, std::string> tables;
  for (const std::string& path : content->Paths()) {
    if (!path.starts_with("texts/")) continue;
    const LocaleFile file(*content->Read(path));
    ASSERT_EQ(file.locales, (std::vector<std::string>{"en", "ru"})) << path;
    for (const auto& [key, texts] : file.rows) {
      const std::string where = path + ": " + key;
      const auto [first, isNew] = tables.try_emplace(key, path);
      EXPECT_TRUE(isNew) << where << " stands in " << first->second << " too";
      ASSERT_EQ(texts.size(), 2) << where;
      EXPECT_TRUE(!texts[0].empty() && !texts[1].empty()) << where << " isn't translated";
      EXPECT_EQ(PlacesIn(texts[0], "en"), PlacesIn(texts[1], "ru")) << where;
      for (const std::string& text : texts) EXPECT_NO_THROW(StringTemplate{text}) << where;
    }
  }
  EXPECT_FALSE(tables.empty());
}

}  // namespace
}  // namespace framework
