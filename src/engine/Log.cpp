/*
 * Hands each line to the output and then to the subscribers, on the main thread; lines from other
 * threads are posted there first.
 */
#include "Log.h"

#include <cstdio>

#include "During.h"
#include "ErrorStack.h"
#include "World.h"

namespace engine {

void Log::Write(Level level, std::string_view message) {
  // The stack is taken here, on the writer's thread, before the line may be posted.
  Write({level, std::string(message), StackOf(level) == Stack::None ? "" : StackHere()});
}

void Log::Write(Line line) {
  if (!_world.IsMainThread()) {
    _world.Post([this, line = std::move(line)] { Write(line); });
    return;
  }
  if (output) output(line);
  try {
    Written.Fire(line);
  } catch (...) {
    if (_hasSubscriberFailed) return;  // the subscriber would also fail on the line about its error
    const During telling(_hasSubscriberFailed);
    _world.ReportError();
  }
}

void Log::Print(const Line& line) {
  std::fprintf(stderr, "%s: %s\n%s", NameOf(line.level).data(), line.message.c_str(), line.stack.c_str());
}

}  // namespace engine
