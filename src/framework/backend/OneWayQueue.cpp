/*
 * Keeps commands in memory and in a file, and sends them from the front of the queue in bunches.
 * SendForEver looks every few seconds whether there are commands, a session and a network, then
 * lets SendAll work through what is there. _left ties the parts together: it counts the commands
 * at the front that the current run still has to send, AddReport leaves those alone, and Clear
 * sets it to 0 to tell a running SendAll that they are gone. Changes are written at the end of the
 * frame, or at once when no frames run.
 */
#include "OneWayQueue.h"

#include "BackEndRequest.h"
#include "NetworkService.h"
#include "PlatformNetwork.h"
#include "engine/World.h"

namespace framework {

static constexpr auto persistentCommandsFileName = "oneWayCalls.json";
static constexpr int maxBunchSize = 8;
static constexpr double sendInterval = 5;  // seconds
static constexpr double pauseAfterFailure = 15;

OneWayQueue::OneWayQueue() : _commands(CommandsPack::Load(persistentCommandsFileName)) {
  engine::World& world = engine::World::Current();
  _connections += world.Paused.Connect([this](bool paused) { LoseFrames(paused); });
  _connections += world.Quitting.Connect([this] { LoseFrames(true); });
  _tasks.Run(SendForEver());
}

void OneWayQueue::Add(const Command& command) {
  _commands.Add(command);
  Changed();
}

// Reports are long, and the disk gets all of them with each change.
void OneWayQueue::AddReport(const Command& report) {
  constexpr int largestCount = 30;
  int count = 1;
  // Goes from the newest back, so a removal doesn't shift what is still to be visited, and stops
  // before the commands being sent. The new report counts as the first: with 30 of its name
  // waiting, the oldest makes 31 and goes.
  for (int i = _commands.Count() - 1; i >= _left; --i)
    if (_commands.GetAt(i).AsObject().GetString("cmd") == report.Name() && ++count > largestCount)
      _commands.RemoveAt(i);
  Add(report);
}

bool OneWayQueue::Clear() {
  _commands = CommandsPack();
  _left = 0;
  return Save();
}

// The disk is slow: what changes within a frame is written once.
void OneWayQueue::Changed() {
  // While paused or quitting, the end of the frame may never come.
  if (!_hasFrames)
    Save();
  else if (std::exchange(_isSaved, false))
    _tasks.Run(SaveAfterFrame());
}

engine::Task<> OneWayQueue::SaveAfterFrame() {
  co_await engine::EndOfFrame();
  // LoseFrames may have saved in the meantime.
  if (!_isSaved) Save();
}

bool OneWayQueue::Save() {
  // Set before the write, so a failed one is tried again only with the next change.
  _isSaved = true;
  return _commands.Save(persistentCommandsFileName);
}

void OneWayQueue::LoseFrames(bool paused) {
  _hasFrames = !paused;
  if (!_isSaved) Save();
}

engine::Task<> OneWayQueue::SendForEver() {
  while (true) {
    co_await engine::Seconds(sendInterval);
    if (_commands.Count() == 0) continue;
    if (!NetworkService::IsSessionIntialized() || !Platform::HasInternetConnection()) continue;
    _left = _commands.Count();
    co_await _tasks.Run(SendAll());
    // Something is left only after a failure. The next try then comes 15 + 5 = 20 seconds later.
    if (std::exchange(_left, 0) > 0) co_await engine::Seconds(pauseAfterFailure);
  }
}

// Commands that join meanwhile wait for the next time.
engine::Task<> OneWayQueue::SendAll() {
  int bunchSize = maxBunchSize;
  while (_left > 0) {
    const int size = std::min(_left, bunchSize);
    const auto request = std::make_shared<BackEndRequest>(_commands.Range(0, size));
    request->isCommandTypeAsync = true;
    co_await request->Process();
    if (_left == 0) co_return;  // cleared meanwhile

    const CommandResult error = request->Result().FatalError();
    const bool isUnreadable = error && error.Code() == ERR_REQUEST_FORMAT;
    if (isUnreadable && size > 1) {
      bunchSize = 1;  // finds the command that the server refuses, which would hold up the others for ever
      continue;
    }
    // A command refused on its own is dropped like an answered one. After other errors everything
    // stays in front, so the order holds.
    if (!error || isUnreadable) Remove(size);
    // Of the good replies, only the one that ends the run is passed on.
    if (error || _left == 0) BackEndRequest::HandleErrorResult(*request);
    if (error && !isUnreadable) co_return;
  }
}

void OneWayQueue::Remove(int count) {
  _commands.RemoveRange(0, count);
  _left -= count;
  Changed();
}

}  // namespace framework
