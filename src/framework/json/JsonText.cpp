/*
 * Turns Json values into compact ASCII text, and takes secrets out of text meant for logs.
 * WriteJson and WriteJsonForLog both run one JsonWriter over the value; only the second has texts
 * under secret keys replaced. HideSecrets works on free text without parsing it: it stops at a
 * colon or equals sign, reads the key backwards from there and the value forwards. IsSecret
 * decides for both ways, so a new secret name belongs there. FormatJsonString only lays out
 * finished text.
 */
#include "JsonText.h"

#include <fmt/format.h>
#include <unicode/utf16.h>
#include <unicode/utf8.h>

#include <algorithm>
#include <cctype>
#include <charconv>
#include <cmath>

#include "JsonStorage.h"
#include "framework/values/Errors.h"

namespace framework {

// Short names must match as a whole, since as parts they would hit unrelated keys: "design"
// contains "sign". The longer parts match anywhere and in any case: "accessToken" becomes
// "accesstoken", which contains "token".
static bool IsSecret(std::string_view key) {
  std::string name(key);
  for (char& letter : name) letter = char(std::tolower(static_cast<unsigned char>(letter)));
  static constexpr std::string_view parts[] = {"token", "receipt", "signature", "password", "secret"};
  return name == "sid" || name == "sign" || name == "gameid" || name == "device_notify" || name == "email" ||
         std::ranges::any_of(parts, [&](std::string_view part) { return name.find(part) != name.npos; });
}

namespace {

class JsonWriter {
 public:
  explicit JsonWriter(bool showSecrets) : _showSecrets(showSecrets) {}

  void Write(const Json& value) {
    switch (value.GetKind()) {
      case Json::Kind::Null:
        return Append("null");
      case Json::Kind::Boolean:
        return Append(*value.AsBoolean() ? "true" : "false");
      case Json::Kind::Integer:
        return Append(fmt::format_int(*value.AsInteger()).c_str());
      case Json::Kind::Double:
        return WriteNumber(*value.AsReal());
      case Json::Kind::Float:
        // Narrowed to float first, so that the shortest digits are those of a float: 0.1f gives
        // 0.1, and not 0.10000000149011612 as its double would.
        return WriteNumber(float(*value.AsReal()));
      case Json::Kind::Text:
        return WriteText(*value.AsText());
      case Json::Kind::Object:
        return WriteObject(value.AsObject());
      case Json::Kind::Array:
        return WriteArray(value.AsArray());
    }
  }
  std::string Take() { return std::move(_text); }

 private:
  void Append(std::string_view text) { _text += text; }

  // The shortest text that gives the same number again.
  template <class Number>
  void WriteNumber(Number number) {
    if (!std::isfinite(number)) return Append("null");
    const Number size = std::abs(number);
    // Zero and sizes from 1e-5 up to, but not including, 1e15 get no exponent, which keeps them
    // well within the 32 characters below; 1e15 itself becomes 1e+15.
    const bool plain = size == 0 || (size >= Number(1e-5) && size < Number(1e15));
    char text[32];
    // Adding zero turns -0 into 0.
    const auto end = std::to_chars(text, text + sizeof text, number + Number(0),
                                   plain ? std::chars_format::fixed : std::chars_format::scientific);
    _text.append(text, end.ptr);
  }

  void WriteText(std::string_view text) {
    _text += '"';
    for (int32_t i = 0, size = int32_t(text.size()); i < size;) {
      UChar32 character;
      U8_NEXT(text.data(), i, size, character);
      WriteCharacter(character < 0 ? 0xFFFD : character);
    }
    _text += '"';
  }
  void WriteCharacter(UChar32 character) {
    static constexpr std::string_view special = "\"\\\b\f\n\r\t";
    // The range is checked first because the cast to char drops high bits: U+010A would be taken
    // for a line break. The index found here picks the letter from the string below, so both must
    // keep the same order: a line break has index 4, which is n.
    const size_t found = character < 127 ? special.find(char(character)) : special.npos;
    if (found != special.npos) {
      _text += '\\';
      _text += "\"\\bfnrt"[found];
    } else if (character >= 32 && character < 127) {
      _text += char(character);
    } else if (character > 0xFFFF) {
      WriteUnit(U16_LEAD(character));
      WriteUnit(U16_TRAIL(character));
    } else {
      WriteUnit(unsigned(character));
    }
  }
  void WriteUnit(unsigned unit) { fmt::format_to(std::back_inserter(_text), "\\u{:04x}", unit); }

  void WriteObject(const JsonObject& object) {
    Enter();
    // The first member takes the bracket out of `separator`. If it is still there at the end, the
    // object was empty and both brackets are written at once.
    char separator = '{';
    for (const auto& [key, value] : object) {
      _text += std::exchange(separator, ',');
      WriteText(key);
      _text += ':';
      // Only a text directly under the key is replaced; objects and arrays are walked, and keys
      // inside them are judged on their own.
      if (!_showSecrets && value.AsText() && IsSecret(key))
        WriteText("...");
      else
        Write(value);
    }
    Append(separator == '{' ? "{}" : "}");
    --_depth;
  }
  void WriteArray(const JsonArray& array) {
    Enter();
    char separator = '[';
    for (const Json& item : array) {
      _text += std::exchange(separator, ',');
      Write(item);
    }
    Append(separator == '[' ? "[]" : "]");
    --_depth;
  }
  // An object that holds itself would never end.
  void Enter() {
    if (++_depth > detail::maxJsonDepth) throw InvalidOperationError("JSON is nested too deeply");
  }

  const bool _showSecrets;
  std::string _text;
  int _depth = 0;
};

}  // namespace

static std::string Write(const Json& value, bool showSecrets) {
  JsonWriter writer(showSecrets);
  writer.Write(value);
  return writer.Take();
}
std::string WriteJson(const Json& value) { return Write(value, true); }
std::string WriteJsonForLog(const Json& value) { return Write(value, false); }

static constexpr std::string_view spaceAndQuotes = " \"'\\";

// The key that a colon or an equals sign belongs to.
static std::string_view FindKeyBefore(std::string_view text, size_t sign) {
  const size_t last = sign == 0 ? text.npos : text.find_last_not_of(spaceAndQuotes, sign - 1);
  if (last == text.npos) return {};
  const std::string_view before = text.substr(0, last + 1);
  const auto isPartOfKey = [](unsigned char letter) { return std::isalnum(letter) || letter == '_'; };
  const auto key = std::find_if_not(before.rbegin(), before.rend(), isPartOfKey).base();
  return before.substr(size_t(key - before.begin()));
}

// The value that begins there, without its quotes. In JSON within JSON these are escaped themselves, and what
// is escaped once more belongs to the value.
static std::string_view FindValue(std::string_view text, size_t begin) {
  begin = std::min(text.find_first_not_of(' ', begin), text.size());
  const size_t quote = std::min(text.find_first_not_of('\\', begin), text.size());
  if (quote == text.size() || (text[quote] != '"' && text[quote] != '\''))
    return text.substr(begin, text.find_first_of(" \t\r\n\"'\\,;&)}]", begin) - begin);

  const std::string_view value = text.substr(quote + 1);
  // The value ends at the first quote of the same kind with no more backslashes before it than the
  // opening one had. If \" opens a\\\"b\", the quote after a has three and is passed over; the one
  // after b has one and ends the value. Without such a quote all the rest counts as value.
  for (size_t end = 0; (end = value.find(text[quote], end)) != value.npos; ++end) {
    const size_t length = value.substr(0, end).find_last_not_of('\\') + 1;
    if (end - length <= quote - begin) return value.substr(0, length);
  }
  return value;
}

std::string HideSecrets(std::string_view text) {
  std::string shown;
  size_t rest = 0;
  // Going on from `rest` skips the signs inside a value that is already hidden.
  for (size_t sign = 0; (sign = text.find_first_of(":=", std::max(sign, rest))) != text.npos; ++sign) {
    if (!IsSecret(FindKeyBefore(text, sign))) continue;
    const std::string_view value = FindValue(text, sign + 1);
    if (value.empty() || value.front() == ':') continue;  // a name of C++
    const size_t begin = size_t(value.data() - text.data());
    // For sid=a1&x=2 the value begins at 4 and has 2 characters: "sid=" and the dots are added,
    // and `rest` becomes 6.
    shown += text.substr(rest, begin - rest);
    shown += "...";
    rest = begin + value.size();
  }
  shown += text.substr(rest);
  return shown;
}

std::string JsonHelper::FormatJsonString(std::string_view json, std::string_view indent) {
  std::string text;
  int depth = 0;
  const auto breakLine = [&] {
    text += '\n';
    for (int i = 0; i < depth; ++i) text += indent;
  };
  bool inString = false;
  bool escaped = false;
  for (const char c : json) {
    if (c == '"' && !escaped) inString = !inString;
    // A backslash that is escaped itself escapes nothing, so the string "a\\" ends at its last
    // quote.
    escaped = c == '\\' && !escaped;
    if (inString || c == '"') {
      text += c;
      continue;
    }
    if (c == '}' || c == ']') {
      // Lowered before the break, so that the bracket lines up with the line that opened it.
      --depth;
      breakLine();
    }
    text += c;
    if (c == '{' || c == '[') ++depth;
    if (c == '{' || c == '[' || c == ',') breakLine();
    if (c == ':') text += ' ';
  }
  return text;
}

}  // namespace framework
