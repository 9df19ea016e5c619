#pragma once

#include <map>
#include <string>
#include <string_view>

namespace backend {

// What goes wrong with a command's answer, as tests and testers ask for it.
struct Trouble {
  int code = 0;  // refused with it
  double delay = 0;
  double late = 0;      // reaches the server only after so many seconds; nobody hears of it then
  bool hang = false;    // never answered
  bool broken = false;  // carried out, but answered with something that is no JSON
  bool drop = false;    // neither carried out nor answered
  bool lose = false;    // carried out, but not answered
  bool once = false;    // is over after the next time

  void Add(const Trouble& other);
};

// The troubles in force, by command.
class Switches {
 public:
  // Takes one line, as in "fail slot.spin 500". False when it speaks of something else.
  bool Set(std::string_view verb, const std::string& command, const std::string& value);
  Trouble Of(std::string_view name) const;
  Trouble OfAddress(std::string_view address) const;  // the names are such as end it
  void EndOnce(std::string_view name);                // it has been met

 private:
  std::map<std::string, Trouble, std::less<>> _troubles;
};

}  // namespace backend
