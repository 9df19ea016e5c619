/*
 * Keeps the troubles ordered for commands and answers which of them hold for a name or an address.
 * Set gathers orders for the same command in one entry, until "ok" clears it or EndOnce removes
 * one marked `once`. Of and OfAddress hand out copies, so the entries change only through Set and
 * EndOnce.
 */
#include "Switches.h"

#include <algorithm>
#include <stdexcept>

namespace backend {

// The first code other than 0 stays, the longer times win, and a flag holds if either side has it.
// `once` is left as it was; EndOnce reads it from the entry itself.
void Trouble::Add(const Trouble& other) {
  if (code == 0) code = other.code;
  delay = std::max(delay, other.delay);
  late = std::max(late, other.late);
  hang |= other.hang;
  broken |= other.broken;
  drop |= other.drop;
  lose |= other.lose;
}

namespace {

double ReadNumber(const std::string& text) {
  size_t length = 0;
  double number = -1;
  try {
    number = std::stod(text, &length);
  } catch (const std::logic_error&) {
  }
  // "5s" is refused since only one of its two characters was read, and an empty text since the
  // number stays -1. The negated range also refuses NaN, which fails both comparisons.
  if (length != text.size() || !(number >= 0 && number < 1e6))
    throw std::invalid_argument("Is no number: " + text);
  return number;
}

}  // namespace

bool Switches::Set(std::string_view verb, const std::string& command, const std::string& value) {
  if (verb == "ok") {
    if (command.empty() || command == "*") {
      _troubles.clear();
    } else {
      _troubles.erase(command);
    }
    return true;
  }

  static const std::map<std::string_view, bool Trouble::*> flags{{"hang", &Trouble::hang},
                                                                 {"break", &Trouble::broken},
                                                                 {"drop", &Trouble::drop},
                                                                 {"lose", &Trouble::lose},
                                                                 {"once", &Trouble::once}};
  static const std::map<std::string_view, double Trouble::*> times{{"delay", &Trouble::delay},
                                                                   {"late", &Trouble::late}};
  const auto flag = flags.find(verb);
  const auto time = times.find(verb);
  if (verb != "fail" && time == times.end() && flag == flags.end()) return false;
  if (command.empty()) throw std::invalid_argument("Names no command");
  // Read before the entry is made, so that a bad number leaves no empty trouble behind.
  const double number = flag == flags.end() ? ReadNumber(value) : 0;

  Trouble& trouble = _troubles[command];
  if (verb == "fail") {
    trouble.code = int(number);
  } else if (time != times.end()) {
    trouble.*time->second = number;
  } else {
    trouble.*flag->second = true;
  }
  return true;
}

Trouble Switches::Of(std::string_view name) const {
  const auto trouble = _troubles.find(name);
  return trouble == _troubles.end() ? Trouble() : trouble->second;
}

Trouble Switches::OfAddress(std::string_view address) const {
  Trouble all;
  // The slash makes a name match whole: "spin" fits "/slot/spin" but not "/respin".
  for (const auto& [name, trouble] : _troubles)
    if (address.ends_with("/" + name)) all.Add(trouble);
  return all;
}

void Switches::EndOnce(std::string_view name) {
  const auto trouble = _troubles.find(name);
  if (trouble != _troubles.end() && trouble->second.once) _troubles.erase(trouble);
}

}  // namespace backend
