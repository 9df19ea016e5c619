/*
 * Holds the map of tutorials by name, which an AddTutorial enters when it is made and leaves when
 * it goes.
 */
#include "Tutorial.h"

#include "framework/values/Errors.h"

namespace lobby {

// Filled before main() begins.
static std::map<std::string, Tutorial, std::less<>>& Registered() {
  // Made on the first call, so an AddTutorial in another file can register before this file's own
  // statics are set up.
  static std::map<std::string, Tutorial, std::less<>> tutorials;
  return tutorials;
}
const std::map<std::string, Tutorial, std::less<>>& AllTutorials() { return Registered(); }

AddTutorial::AddTutorial(Tutorial tutorial, std::source_location where) : _name(tutorial.name) {
  constexpr size_t longest = 22;  // the server's keys have 25, of which "tc." takes three
  if (_name.empty()) throw framework::ArgumentError("Value cannot be null or empty.", "name");
  if (_name.size() > longest)
    throw framework::ArgumentError("Tutorial name is too long. Maximum 22 characters allowed by server.",
                                   "name");
  tutorial.where = where;
  // A second tutorial of the same name throws from the constructor, so no destructor runs to erase
  // the first.
  if (!Registered().try_emplace(_name, std::move(tutorial)).second)
    throw framework::ArgumentError("There are two tutorials " + _name, "name");
}

AddTutorial::~AddTutorial() { Registered().erase(_name); }

}  // namespace lobby
