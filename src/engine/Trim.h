#pragma once

#include <string_view>

namespace engine {

// Without the blanks and line breaks around it.
constexpr std::string_view Trim(std::string_view text) {
  constexpr auto blank = " \t\r\n";
  const size_t first = text.find_first_not_of(blank);
  return first == text.npos ? "" : text.substr(first, text.find_last_not_of(blank) - first + 1);
}

}  // namespace engine
