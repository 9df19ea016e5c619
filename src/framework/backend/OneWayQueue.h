#pragma once

#include "Command.h"
#include "engine/Event.h"
#include "engine/Task.h"

namespace framework {

// Commands that must reach the server some time. Each stays in a file until the server has answered it, so
// that neither a restart nor a crash of the game loses it.
class OneWayQueue {
 public:
  OneWayQueue();
  void Add(const Command& command);
  void AddReport(const Command& report);  // may push out the oldest reports of its name
  bool Clear();

 private:
  engine::Task<> SendForEver();
  engine::Task<> SendAll();
  void Remove(int count);
  void Changed();
  engine::Task<> SaveAfterFrame();
  bool Save();
  void LoseFrames(bool paused);

  CommandsPack _commands;
  int _left = 0;  // so many of the first commands are being sent
  bool _isSaved = true;
  bool _hasFrames = true;  // neither paused nor quitting
  engine::Connections _connections;
  engine::Tasks _tasks;
};

}  // namespace framework
