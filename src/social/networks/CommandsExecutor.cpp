/*
 * Runs queued tasks one after another: Add starts the Work loop unless it is running already, and
 * Work ends once the queue is empty.
 */
#include "CommandsExecutor.h"

namespace social {

using namespace engine;

void CommandsExecutor::Add(Task<> command) {
  _waiting.push_back(std::move(command));
  if (!std::exchange(_isWorking, true)) _tasks.Run(Work());
}

Task<> CommandsExecutor::Work() {
  while (!_waiting.empty()) {
    Task<> command = std::move(_waiting.front());
    _waiting.pop_front();
    co_await _tasks.Run(std::move(command));
  }
  _isWorking = false;
}

void CommandsExecutor::ClearAllCommands() {
  // Stops the Work loop too, which then can't reset _isWorking itself; left true, it would keep
  // Add from ever starting a new loop.
  _tasks.StopAll();
  _waiting.clear();
  _isWorking = false;
}

}  // namespace social
