/*
 * Keeps a table of the commands by name and checks arguments that come with a call. Static
 * Commands objects fill the table as they are constructed, each entry with the source file it came
 * from, and Find uses that place to pick the one that belongs to the project.
 */
#include "Commands.h"

#include <map>

namespace backend {

namespace {

struct Known {
  Commands::Command command;
  std::source_location where;
};

}  // namespace

const std::string& Call::TextToKeep(std::string_view name) const {
  constexpr size_t longest = 5000;  // the phones' tokens for messages are the longest
  const std::string& text = arguments[name].Text();
  if (text.size() > longest) throw CommandError(WrongRequest, "This text is too long");
  return text;
}

int Call::Choice(std::string_view name) const {
  constexpr int64_t most = 1000;
  // The range is checked before the number becomes an int, which could otherwise cut a huge one
  // down to a valid choice. So 1000 passes, and 1001 gives -1.
  const int64_t number = arguments[name].Integer(-1);
  return number < 0 || number > most ? -1 : int(number);
}

// Filled before main() begins, and never changed after.
static std::multimap<std::string, Known, std::less<>>& KnownCommands() {
  // Made on first use, so it is ready whichever file's static objects are constructed first.
  static std::multimap<std::string, Known, std::less<>> commands;
  return commands;
}

Commands::Commands(std::initializer_list<std::pair<std::string_view, Answer>> answers, Needs needs,
                   std::source_location where) {
  for (const auto& [name, answer] : answers) KnownCommands().emplace(name, Known{{answer, needs}, where});
}

const Commands::Command* Commands::Find(std::string_view name, Project project) {
  const Command* found = nullptr;
  const auto [begin, end] = KnownCommands().equal_range(name);
  for (auto known = begin; known != end; ++known) {
    if (!IsIn(project, known->second.where)) continue;
    if (found) throw std::logic_error("Two files answer " + std::string(name));
    found = &known->second.command;
  }
  return found;
}

}  // namespace backend
