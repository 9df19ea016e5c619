#include "Commands.h"

#include <map>

namespace backend {

// Filled before main() begins, and never changed after.
static std::map<std::string, Commands::Command, std::less<>>& KnownCommands() {
  static std::map<std::string, Commands::Command, std::less<>> commands;
  return commands;
}

Commands::Commands(std::initializer_list<std::pair<std::string_view, Answer>> answers, Needs needs) {
  for (const auto& [name, answer] : answers) KnownCommands()[std::string(name)] = {answer, needs};
}

const Commands::Command* Commands::Find(std::string_view name) {
  const auto command = KnownCommands().find(name);
  return command == KnownCommands().end() ? nullptr : &command->second;
}

}  // namespace backend
