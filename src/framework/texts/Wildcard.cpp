#include "Wildcard.h"

#include <unicode/utf8.h>

#include <optional>

namespace framework {

static bool IsLineBreak(char letter) { return letter == '\n' || letter == '\r'; }

static size_t LengthOfFirstCharacter(std::string_view text) {
  size_t length = 1;
  while (length < text.size() && U8_IS_TRAIL(text[length])) ++length;
  return length;
}

// A "*" takes as little as possible, and more each time that the rest doesn't fit. Only the last one has to
// be tried again.
bool Wildcard::Match(std::string_view text) const {
  struct Place {
    std::string_view pattern, text;
  };
  Place now{_pattern, text};
  std::optional<Place> star;
  while (!now.text.empty()) {
    const char expected = now.pattern.empty() ? '\0' : now.pattern.front();
    if (expected == '*') {
      now.pattern.remove_prefix(1);
      star = now;
    } else if (expected == '?' && !IsLineBreak(now.text.front())) {
      now.pattern.remove_prefix(1);
      now.text.remove_prefix(LengthOfFirstCharacter(now.text));
    } else if (now.pattern.starts_with(now.text.front()) && expected != '?') {
      now.pattern.remove_prefix(1);
      now.text.remove_prefix(1);
    } else if (star && !IsLineBreak(star->text.front())) {
      star->text.remove_prefix(1);
      now = *star;
    } else {
      return false;
    }
  }
  return now.pattern.find_first_not_of('*') == now.pattern.npos;
}

}  // namespace framework
