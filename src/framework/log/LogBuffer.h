#pragma once

#include <deque>
#include <string>

namespace framework {

// The last lines of the log, for error reports.
class LogBuffer {
 public:
  static constexpr size_t MAX_STRINGS = 100;

  void AddStringLog(std::string line);
  // Each line with its end.
  std::string GetLog(bool newestFirst) const;

 private:
  std::deque<std::string> _lines;
};

}  // namespace framework
