/*
 * Writes lines to the engine's log with their secrets hidden, and keeps the latest ones for error
 * reports. Calls that write a line end in WriteLine, which starts the log on first use, masks the
 * text, writes it and adds it to the buffer. The state is held per world and belongs to the main
 * thread, so other threads post their part. Exceptions take a separate way: they go to a handler,
 * or wait until InitExceptionLogger brings one.
 */
#include "Log.h"

#include <vector>

#include "LogBuffer.h"
#include "engine/World.h"
#include "framework/device/Platform.h"
#include "framework/json/JsonText.h"

namespace framework {

using Level = engine::Log::Level;
using Stack = engine::Log::Stack;

void LogBuffer::AddStringLog(std::string line) {
  // At the limit the oldest line makes room.
  if (_lines.size() == MAX_STRINGS) _lines.pop_front();
  _lines.push_back(std::move(line));
}

std::string LogBuffer::GetLog(bool newestFirst) const {
  size_t size = 0;
  for (const std::string& line : _lines) size += line.size() + 1;
  std::string text;
  text.reserve(size);
  for (size_t i = 0; i < _lines.size(); ++i) {
    // With three lines, newestFirst reads them as 2, 1, 0.
    text += _lines[newestFirst ? _lines.size() - 1 - i : i];
    text += '\n';
  }
  return text;
}

namespace {

struct LogState {
  bool started = false;
  LogBuffer buffer;
  std::function<void(const std::exception_ptr&, bool)> exceptionLogger;
  std::vector<std::exception_ptr> pendingExceptions;
};

}  // namespace

static const engine::PerWorld<LogState> state;

// What the log keeps belongs to the main thread; other threads hand it their lines.
template <class Call>
static void OnMainThread(Call call) {
  engine::World& world = engine::World::Current();
  if (world.IsMainThread())
    call();
  else
    world.Post(std::move(call));
}

static void Start() {
  if (std::exchange(state->started, true)) return;
  constexpr std::string_view started = "BrannockFramework log started.";
  engine::Log& log = engine::World::Current().log;
  log.SetStackOf(Level::Log, Stack::None);
  log.SetStackOf(Level::Error, Stack::Full);  // reports tell errors apart by their place, not by their text
  log.Write(Level::Log, started);
  state->buffer.AddStringLog(std::string(started));
}

// Hands a line to the engine's log with `write`, and keeps it.
template <class Write>
static void WriteLine(std::string_view message, const Write& write) {
  // From another thread the start and the buffering are only posted, while the engine's log gets
  // the line at once. Such a line may therefore come before the one that announces the start.
  OnMainThread(Start);
  std::string shown = HideSecrets(message);
  write(engine::World::Current().log, shown);
  OnMainThread([shown = std::move(shown)]() mutable { state->buffer.AddStringLog(std::move(shown)); });
}
static void WriteLine(Level level, std::string_view message) {
  WriteLine(message, [=](engine::Log& log, std::string_view shown) { log.Write(level, shown); });
}
static void WriteLineWithoutStack(Level level, std::string_view message) {
  // The stack is passed empty, so reports tag such a line by its message.
  WriteLine(message, [=](engine::Log& log, const std::string& shown) { log.Write({level, shown, {}}); });
}

void Log::Trace(std::string_view message) { WriteLine(Level::Log, message); }
void Log::Warning(std::string_view message) { WriteLine(Level::Warning, message); }
void Log::WarningWitoutStack(std::string_view message) { WriteLineWithoutStack(Level::Warning, message); }
void Log::WarningIfFail(const std::function<bool()>& test, std::string_view message) {
  if (!test()) Warning(message);
}
void Log::Error(std::string_view message) { WriteLine(Level::Error, message); }
void Log::ErrorWitoutStack(std::string_view message) { WriteLineWithoutStack(Level::Error, message); }

void Log::Error(const engine::SceneObject& context, std::string_view message) {
  // The name is added after masking and only for the engine's log; the buffer keeps the line
  // without it.
  WriteLine(message, [&](engine::Log& log, std::string_view shown) {
    log.Write(Level::Error, fmt::format("{} ({})", shown, context.name));
  });
}

static std::string ThreadTag() {
  if (engine::World::Current().IsMainThread()) return "";
  return fmt::format(" #{}", Platform::CurrentManagedThreadId());
}

void Log::Write(std::string_view group, std::string_view message) {
  // The group must match exactly, case included. "Net" gives a plain line: "[Net]:  text" from the
  // main thread, "[Net] #7:  text" from thread 7.
  const Level level = group == "Warning" ? Level::Warning : group == "Error" ? Level::Error : Level::Log;
  WriteLine(level, fmt::format("[{}]{}:  {}", group, ThreadTag(), message));
}

std::string Log::GetBuffer(bool newestFirst) { return state->buffer.GetLog(newestFirst); }

void Log::WriteException(const std::exception_ptr& error, bool sendLocalState) {
  OnMainThread([=] {
    if (state->exceptionLogger)
      state->exceptionLogger(error, sendLocalState);
    else
      state->pendingExceptions.push_back(error);
  });
}

void Log::InitExceptionLogger(std::function<void(const std::exception_ptr&, bool)> logger) {
  // Set before the loop, so that a WriteException from within the handler goes to the handler and
  // doesn't grow the list that is being read. The list doesn't keep sendLocalState, so held errors
  // are passed with false. An empty handler leaves them waiting.
  state->exceptionLogger = std::move(logger);
  if (!state->exceptionLogger) return;
  for (const auto& error : state->pendingExceptions) state->exceptionLogger(error, false);
  state->pendingExceptions.clear();
}

}  // namespace framework
