/*
 * Checks the texts that the game ships with, not the code that handles them. The tables of each
 * project are opened through ContentOf, and each row must have both languages, the same places in
 * both and known emoji. Another test cuts source and content files at their quotes and compares
 * the pieces with the keys in both directions: a key that is asked for must have a text, and a
 * text must be asked for somewhere.
 */
#include <regex>
#include <set>
#include <unordered_set>

#include "Emoji.h"
#include "LocaleFile.h"
#include "StringTemplate.h"
#include "backend/commands/Reminders.h"
#include "engine/TestWorld.h"
#include "engine/content/ContentOver.h"

namespace framework {
namespace {

// All places of a text by their names; places that choose a word also by the number of its forms, which the
// language decides.
std::set<std::string> PlacesIn(const std::string& text, const std::string& locale) {
  // Group 1 is the sign before the name, group 2 the name and group 4 what follows the colon.
  // "{@coins:монету,монеты,монет}" gives "@", "coins" and three forms.
  static const std::regex place("\\{([~@]?)([^{}:]*)(:([^}]*))?\\}");
  // In a set a repeated place counts once, and the order of places is free to differ between
  // languages.
  std::set<std::string> places;
  for (std::sregex_iterator found(text.begin(), text.end(), place), end; found != end; ++found) {
    const std::string forms = (*found)[4];
    const auto count = std::ranges::count(forms, ',') + 1;
    // A single form fits either language. A misfit puts the locale into the entry, so the sets of
    // the two languages differ and their comparison fails even when both are wrong.
    const bool fits = (*found)[1] != "@" || count == 1 || count == (locale == "ru" ? 3 : 2);
    places.insert((*found)[2].str() + (fits ? "" : " with the wrong number of forms for " + locale));
  }
  return places;
}

// Players would read "(seedling)".
std::string UnknownEmojiIn(const std::string& text) {
  // Digits, spaces and capitals keep a bracket from being taken for a code. A plain word such as
  // "(new)" does match, and is reported unless the list has it.
  static const std::regex code("\\([a-z_+-]+\\)");
  std::string unknown;
  for (std::sregex_iterator found(text.begin(), text.end(), code), end; found != end; ++found)
    if (!std::ranges::count(Emoji::GetAndroidEmojiCodes(), found->str(), &Emoji::Code::code))
      unknown += found->str();
  return unknown;
}

// Each of the three games has tables of its own beside the common ones.
constexpr const char* projects[] = {"velmora", "cobbleton", "duskwater"};
std::unique_ptr<engine::Content> ContentOf(const std::string& project) {
  return engine::PutOver(engine::OpenFolder("content"), engine::OpenFolder("content/projects/" + project));
}

// Keys are collected over all tables of one project, so a key that stands in two files is reported
// with both paths. A failed ASSERT leaves this function at once, because the lines below it use
// texts[0] and texts[1]; the caller still goes on to the next project.
void ExpectCompleteTexts(const engine::Content& content) {
  std::map<std::string, std::string> tables;
  for (const std::string& path : content.Paths()) {
    if (!path.starts_with("texts/")) continue;
    const LocaleFile file(*content.Read(path));
    ASSERT_EQ(file.locales, (std::vector<std::string>{"en", "ru"})) << path;
    for (const auto& [key, texts] : file.rows) {
      const std::string where = path + ": " + key;
      const auto [first, isNew] = tables.try_emplace(key, path);
      EXPECT_TRUE(isNew) << where << " stands in " << first->second << " too";
      ASSERT_EQ(texts.size(), 2) << where;
      EXPECT_TRUE(!texts[0].empty() && !texts[1].empty()) << where << " isn't translated";
      EXPECT_EQ(PlacesIn(texts[0], "en"), PlacesIn(texts[1], "ru")) << where;
      for (const std::string& text : texts) {
        EXPECT_NO_THROW(StringTemplate{text}) << where;
        EXPECT_EQ(UnknownEmojiIn(text), "") << where;
      }
    }
  }
  // Without this, content that has no tables would pass with nothing checked.
  EXPECT_FALSE(tables.empty());
}

TEST(TextsOfTheGameTest, AreCompleteInAllLanguages) {
  for (const std::string project : projects) {
    SCOPED_TRACE(project);
    ExpectCompleteTexts(*ContentOf(project));
  }
}

// These texts come from Reminders and not from the tables, so the test above doesn't reach them.
TEST(TextsOfTheGameTest, OfThePhoneHaveKnownEmoji) {
  using enum backend::Project;
  for (const backend::Project project : {Velmora, Cobbleton, Duskwater})
    for (const auto& [type, english, russian] : backend::Reminders::In(project))
      for (const auto* text : {english.title, english.message, russian.title, russian.message})
        EXPECT_EQ(UnknownEmojiIn(text), "") << text;
}

std::vector<std::string> FilesThatShowTexts() {
  std::vector<std::string> files;
  for (const std::string folder : {"src", "content"}) {
    const auto content = engine::OpenFolder(folder);
    for (const std::string& path : content->Paths()) {
      const bool isCode = (path.ends_with(".cpp") || path.ends_with(".h")) && !path.ends_with("test.cpp");
      if (isCode || (path.ends_with(".json") && !path.contains("pictures/")))
        files.push_back(*content->Read(path));
    }
  }
  return files;
}

TEST(TextsOfTheGameTest, AreThoseThatTheGameShows) {
  std::set<std::string> keys;
  // The keys of all projects go into one set, so a key passes when at least one project has a text
  // for it.
  for (const std::string project : projects) {
    const auto content = ContentOf(project);
    for (const std::string& path : content->Paths())
      if (path.starts_with("texts/"))
        for (const auto& row : LocaleFile(*content->Read(path)).rows) keys.insert(row.key);
  }

  std::vector<std::string_view> pieces;  // cut at each quote
  // The pieces, and the words made of them, are views into these strings, so this vector must stay
  // unchanged to the end of the test.
  const std::vector<std::string> files = FilesThatShowTexts();
  // The text a"b"c gives the pieces a, b and c. At the last piece end is npos, and npos + 1 wraps
  // to 0, so nothing is removed before the loop stops.
  for (std::string_view file : files)
    for (size_t end = 0; end != std::string_view::npos; file.remove_prefix(std::min(end + 1, file.size())))
      pieces.push_back(file.substr(0, end = file.find('"')));
  // Both neighbours of a piece are looked at, hence the bounds. In "ToolkitTextLocalizeView":
  // "key" the name stands two pieces before the key. A piece followed by " +" is just the
  // beginning of a key and is left out here.
  for (size_t i = 2; i + 1 < pieces.size(); ++i) {
    const bool isLabel = pieces[i - 2] == "ToolkitTextLocalizeView" && pieces[i - 1] == ": ";
    const bool isAsked = pieces[i - 1].ends_with("Locale::GetText(") && !pieces[i + 1].starts_with(" +");
    if (isLabel || isAsked) EXPECT_TRUE(keys.contains(std::string(pieces[i]))) << pieces[i] << " has no text";
  }

  // Some are found by their beginning: "phone_" + name, "hint_*".
  const std::unordered_set<std::string_view> words(pieces.begin(), pieces.end());
  for (const std::string& key : keys) {
    bool isUsed = words.contains(key);
    // For "phone_a_b" this tries "phone_" and "phone_*", then "phone_a_" and "phone_a_*".
    for (size_t end = key.find('_'); end != std::string::npos && !isUsed; end = key.find('_', end + 1))
      isUsed = words.contains(key.substr(0, end + 1)) || words.contains(key.substr(0, end + 1) + "*");
    EXPECT_TRUE(isUsed) << "Nothing shows " << key;
  }
}

}  // namespace
}  // namespace framework
