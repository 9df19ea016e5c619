#pragma once

#include <functional>
#include <string>
#include <string_view>

namespace framework {

// Matches whole texts: "*" stands for any run of characters and "?" for one, but neither for a line break.
class Wildcard {
 public:
  explicit Wildcard(std::string pattern) : _pattern(std::move(pattern)) {}

  bool Match(std::string_view text) const;
  static std::function<bool(std::string_view)> IsMatch(std::string pattern) {
    return [wildcard = Wildcard(std::move(pattern))](std::string_view text) { return wildcard.Match(text); };
  }

 private:
  std::string _pattern;
};

}  // namespace framework
