#pragma once

#include <deque>

#include "Within.h"

namespace social {

// A network does one thing at a time: what it is asked for waits here for its turn. It goes on when nobody
// waits for the result any more.
class CommandsExecutor {
 public:
  // Gives nothing when the command has failed or was dropped.
  template <class T>
  engine::Task<std::optional<T>> Execute(engine::Task<T> command) {
    const engine::Answer<T> answer;
    Add(Deliver<T>(std::move(command), answer.Success()));
    co_return co_await answer;
  }
  // Nobody waits for this one.
  void Add(engine::Task<> command);
  bool IsCommandsInProgress() const { return _isWorking; }
  void ClearAllCommands();

 private:
  engine::Task<> Work();

  std::deque<engine::Task<>> _waiting;
  bool _isWorking = false;
  engine::Tasks _tasks;
};

}  // namespace social
