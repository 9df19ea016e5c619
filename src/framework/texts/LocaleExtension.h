#pragma once

#include <string>
#include <string_view>
#include <vector>

#include "Locale.h"
#include "StringTemplate.h"

// Texts and numbers as one language writes them:
//
//   LocaleExtension::GetText(Locale::CurrentLocale(), "you_won", coins)
//   LocaleExtension::GetNumberToText(Locale::CurrentLocale(), balance)
namespace framework::LocaleExtension {

std::string GetText(const ILocale& locale, std::string_view key);  // the key itself when it has no text
// Fills the places of a StringTemplate, and codes become emoji. A missing text begins with "(-)" and one
// that lacks a parameter with "(!)".
std::string GetText(const ILocale& locale, std::string_view key,
                    const StringTemplate::Parameters& parameters);
std::string GetText(const ILocale& locale, std::string_view key, int64_t value,
                    const std::string& pluralKey = "value");

// The text of a random key among those that match the patterns (Wildcard); false when there is none.
bool GetRandomText(const ILocale& locale, const std::vector<std::string>& keyPatterns, std::string& text);
bool Contains(const ILocale& locale, std::string_view key);

std::string GetNumberToText(const ILocale& locale, int64_t value);  // 1,234,567
std::string GetNumberToTextWithLetters(const ILocale& locale, int64_t value,
                                       int numbersAfterDot = 2);  // 1.23M

}  // namespace framework::LocaleExtension
