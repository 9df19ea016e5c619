#pragma once

#include <map>
#include <optional>
#include <string>
#include <string_view>
#include <vector>

#include "Locale.h"
#include "engine/TypeInfo.h"

namespace framework {

// A text with named places for values:
//
//   {name}                         the value
//   {coins:N0}                     a number by a format of Culture
//   {@coins:coin, coins}           one of two forms for the number, or one of three: монета, монеты, монет
//   {~name}                        nothing, but the text is only valid with this value
class StringTemplate {
 public:
  using Parameters = std::map<std::string, engine::Scalar, std::less<>>;

  explicit StringTemplate(std::string text);  // an error when a place has no end
  // None for an empty text.
  static std::optional<StringTemplate> From(std::string text);

  int CountTemplates() const { return int(_substitutions.size()); }
  // Whether there is a value for each place.
  bool IsValid(const Parameters& parameters) const;

  // Places without a value stay as they are.
  std::string ToString(const Parameters& parameters, const Culture& culture = Locale::CurrentCulture()) const;
  // The values are the members of a described record.
  template <class Record>
  std::string ToString(const Record& record) const {
    return ToString(ParametersOf(engine::TypeOf<Record>(), const_cast<Record*>(&record)));
  }
  const std::string& ToString() const { return _template; }

  friend bool operator==(const StringTemplate& a, const StringTemplate& b) {
    return a._template == b._template;
  }
  friend bool operator==(const StringTemplate& a, std::string_view text) { return a._template == text; }

  // Which form of a word goes with a number.
  static int RussianPlural(int64_t number);
  static int EnglishPlural(int64_t number);

 private:
  struct Substitution {
    size_t start = 0, length = 0;
    std::string name;
    std::string format = {};
    std::vector<std::string> plural = {};
    bool isEmpty = false;

    std::optional<std::string> TextOf(const engine::Scalar& value, const Culture& culture) const;
    const std::string& SelectPlural(const engine::Scalar& value) const;
  };
  static Parameters ParametersOf(const engine::TypeInfo& type, void* record);
  void Parse();
  Substitution ReadPlace(size_t start, size_t nameEnd, size_t end) const;
  [[noreturn]] void RefuseOpenPlace(size_t start) const;

  std::string _template;
  std::vector<Substitution> _substitutions;
};

}  // namespace framework
