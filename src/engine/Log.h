#pragma once

#include <array>
#include <functional>
#include <string>
#include <string_view>

#include "Describe.h"
#include "Event.h"

namespace engine {

class World;

// The running game's log. Lines may come from any thread; subscribers get them on the main one.
class Log {
 public:
  enum class Level { Error, Assert, Warning, Log, Exception };
  enum class Stack { None, ScriptOnly, Full };
  struct Line {
    Level level;
    std::string message;
    std::string stack;  // where it was written, or the error thrown, if the level asks for it
  };

  explicit Log(World& world) : _world(world) {}

  void Write(Level level, std::string_view message);
  void Write(Line line);  // as it is, with no other stack

  // Which levels tell where they were written.
  Stack StackOf(Level level) const { return _stacks[size_t(level)]; }
  void SetStackOf(Level level, Stack stack) { _stacks[size_t(level)] = stack; }

  Event<const Line&> Written;
  // Where lines are kept for people to read: the error output, unless replaced.
  std::function<void(const Line&)> output = Print;

 private:
  static void Print(const Line& line);

  World& _world;
  bool _hasSubscriberFailed = false;  // while it is told
  std::array<Stack, 5> _stacks{Stack::None, Stack::None, Stack::None, Stack::None, Stack::Full};
};
DESCRIBE_ENUM(Log::Level, Error, Assert, Warning, Log, Exception)

}  // namespace engine
