/*
 * Fills named places in a text with values. The constructor parses the template once into a list
 * of places, ordered by start and never overlapping, and ToString walks that list, copying the
 * stretches between places and asking each place for its text. Places are stored as byte offsets
 * into the template, so the template must not change after Parse. Plural places bypass number
 * formatting: their value is turned into a count, which picks one of the listed forms.
 */
#include "StringTemplate.h"

#include <fmt/format.h>
#include <unicode/unistr.h>

#include <algorithm>
#include <cmath>

#include "StringUtils.h"
#include "framework/values/Errors.h"
#include "framework/values/StringConverter.h"

namespace framework {

StringTemplate::StringTemplate(std::string text) : _template(std::move(text)) { Parse(); }

std::optional<StringTemplate> StringTemplate::From(std::string text) {
  if (text.empty()) return {};
  return StringTemplate(std::move(text));
}

// A "{" within a name means that neither the earlier "{" nor this one begins a place.
void StringTemplate::Parse() {
  // Every pass sets next before the loop step reads it. In "{{name} {coins}" the "{" at 1 ends the
  // first name, the search goes on from 2, and the only place found starts at 8.
  for (size_t start = _template.find('{'), next; start != _template.npos; start = _template.find('{', next)) {
    const size_t nameEnd = _template.find_first_of("{:}", start + 1);
    if (nameEnd == _template.npos) RefuseOpenPlace(start);
    next = nameEnd + 1;
    if (_template[nameEnd] == '{') continue;
    // Searching from nameEnd itself makes end equal to nameEnd for "{name}", which is how
    // ReadPlace knows that there is no specification.
    const size_t end = _template.find('}', nameEnd);
    if (end == _template.npos) RefuseOpenPlace(start);
    next = end + 1;
    _substitutions.push_back(ReadPlace(start, nameEnd, end));
  }
}

static std::vector<std::string> SplitForms(std::string_view list) {
  std::vector<std::string> forms;
  // The bound includes list.size(), so "a," gives "a" and an empty form, and an empty list gives
  // one empty form rather than none.
  for (size_t start = 0, end; start <= list.size(); start = end + 1) {
    end = std::min(list.find(',', start), list.size());
    forms.emplace_back(StringUtils::Trim(list.substr(start, end - start)));
  }
  return forms;
}

StringTemplate::Substitution StringTemplate::ReadPlace(size_t start, size_t nameEnd, size_t end) const {
  const char modifier = _template[start + 1];
  const bool isModified = modifier == '~' || modifier == '@';
  // The flag adds one to step over "~" or "@". Such a modifier can't be the end of the name, so
  // nameEnd is never before this position.
  const size_t name = start + 1 + isModified;
  Substitution place{.start = start,
                     .length = end + 1 - start,
                     .name = _template.substr(name, nameEnd - name),
                     .isEmpty = modifier == '~'};
  if (nameEnd == end) return place;
  const std::string specification = _template.substr(nameEnd + 1, end - nameEnd - 1);
  if (modifier == '@')
    place.plural = SplitForms(specification);
  else
    place.format = specification;
  return place;
}

// Counts in UTF-16 units.
void StringTemplate::RefuseOpenPlace(size_t start) const {
  const auto text = icu::UnicodeString::fromUTF8(_template);
  const int32_t position = icu::UnicodeString::fromUTF8(_template.substr(0, start)).length();
  // Begins five units before the place and then moves back to a space, comma or brace, or to the
  // start, so that the excerpt doesn't open in mid-word.
  int32_t first = std::max(position - 5, 0);
  while (first > 0 && !std::u16string_view(u" ,{}").contains(text[first])) --first;
  std::string excerpt;
  text.tempSubStringBetween(first, std::min(position + 10, text.length())).toUTF8String(excerpt);
  throw ArgumentError(fmt::format("Token '}}' expected from the {} position near '{}'.", position, excerpt),
                      "template");
}

bool StringTemplate::IsValid(const Parameters& parameters) const {
  return std::ranges::all_of(_substitutions,
                             [&](const Substitution& place) { return parameters.contains(place.name); });
}

std::string StringTemplate::ToString(const Parameters& parameters, const Culture& culture) const {
  std::string text;
  size_t done = 0;
  for (const Substitution& place : _substitutions) {
    const auto parameter = parameters.find(place.name);
    // As done isn't moved here, the unfilled place is copied along with the next stretch of the
    // template.
    if (parameter == parameters.end()) continue;
    text.append(_template, done, place.start - done);
    done = place.start + place.length;
    if (place.isEmpty) continue;
    const auto value = place.TextOf(parameter->second, culture);
    // A parameter that is present but holds no value loses only the braces: "{none:N0}" becomes
    // "none:N0".
    text += value ? *value : _template.substr(place.start + 1, place.length - 2);
  }
  return text.append(_template, done);
}

std::optional<std::string> StringTemplate::Substitution::TextOf(const engine::Scalar& value,
                                                                const Culture& culture) const {
  // Forms go first because texts can be counted too. Below, a format is applied to numbers only
  // and is ignored for texts and truth values.
  if (!plural.empty()) return SelectPlural(value);
  if (const auto* text = std::get_if<std::string>(&value)) return *text;
  if (const auto* integer = std::get_if<int64_t>(&value)) return culture.Format(*integer, format);
  if (const auto* real = std::get_if<double>(&value)) return culture.Format(*real, format);
  if (const auto* truth = std::get_if<bool>(&value)) return StringConverter::ToString(*truth);
  return {};
}

static int64_t ToCount(const engine::Scalar& value) {
  if (const auto* text = std::get_if<std::string>(&value)) return StringConverter::ToInt64(*text);
  if (const auto* integer = std::get_if<int64_t>(&value)) return *integer;
  if (const auto* truth = std::get_if<bool>(&value)) return *truth;
  if (const auto* real = std::get_if<double>(&value)) {
    // Halves go to the even neighbour in the default rounding mode, so 1.5 and 2.5 both count as
    // 2.
    const double whole = std::nearbyint(*real);
    // The negated comparison refuses NaN as well, which would fail any plain comparison, and keeps
    // the cast below within the range of int64_t.
    if (!(std::abs(whole) < 0x1p63)) throw OverflowError("Number is too large to be counted");
    return int64_t(whole);
  }
  // An empty value counts as one and so takes the first form.
  return 1;
}

const std::string& StringTemplate::Substitution::SelectPlural(const engine::Scalar& value) const {
  const int64_t count = ToCount(value);
  // The number of forms picks the rule: two are English, three are Russian, and any other number
  // gives the first form. TextOf calls this only when there is at least one.
  if (plural.size() == 2) return plural[size_t(EnglishPlural(count))];
  if (plural.size() == 3) return plural[size_t(RussianPlural(count))];
  return plural.front();
}

// Converts before negating, because -INT64_MIN would overflow as a signed number.
static uint64_t WithoutSign(int64_t number) { return number < 0 ? -uint64_t(number) : uint64_t(number); }

int StringTemplate::RussianPlural(int64_t number) {
  const uint64_t tens = WithoutSign(number) % 100, last = tens % 10;
  // Must come before the tests of the last digit: 111 leaves 11 and takes form 2, while 21 goes on
  // and takes form 0.
  if (tens >= 11 && tens <= 19) return 2;
  if (last == 1) return 0;
  return last >= 2 && last <= 4 ? 1 : 2;
}
int StringTemplate::EnglishPlural(int64_t number) { return WithoutSign(number) != 1; }

// Fields that aren't scalars are left out, so places that name them count as places without a
// value.
StringTemplate::Parameters StringTemplate::ParametersOf(const engine::TypeInfo& type, void* record) {
  Parameters parameters;
  for (const auto& field : type.fields)
    if (const engine::TypeInfo& own = field.type(); own.kind == engine::TypeInfo::Kind::Scalar)
      parameters.emplace(field.name, own.get(field.of(record)));
  return parameters;
}

}  // namespace framework
