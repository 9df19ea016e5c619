/*
 * Searches the log's errors for known texts and shows the player the message that belongs to each.
 * Init listens to the log and checks the memory; what it finds waits in a queue of the world until
 * Initialize sets an instance, whose filters then go through it. The toast handler keeps a list of
 * messages, and one task shows them in turn.
 */
#include "KernelPanic.h"

#include <algorithm>
#include <deque>

#include "engine/World.h"
#include "engine/content/Settings.h"
#include "engine/platform/Device.h"
#include "framework/device/Launchers.h"
#include "framework/log/ExceptionLogger.h"
#include "framework/log/Log.h"
#include "framework/texts/Locale.h"

namespace app {

REGISTER_SETTINGS(KernelPanic)
REGISTER_SETTINGS(KernelPanicHandler)
REGISTER_SETTINGS(KernelPanicHandlerAndroidToast)

using Level = engine::Log::Level;

void KernelPanicHandlerAndroidToast::ShowCrilicalMessageToUser(const std::string& message) {
  // The list is never emptied, so a message that comes back much later is dropped too.
  if (std::ranges::count(_messages, message) > 0) return;
  _messages.push_back(message);
  // A running loop finds the new message by itself. A second one would show toasts at the same
  // time.
  if (!_loop.IsRunning()) _loop = _tasks.Run(ShowAll());
}

engine::Task<> KernelPanicHandlerAndroidToast::ShowAll() {
  co_await engine::NextFrame();
  // Goes by index and reads the size anew each round, since messages may be added during the wait.
  while (_shown < _messages.size()) {
    framework::Toast::Show(_messages[_shown++]);
    co_await engine::Seconds(TOAST_TIME);
  }
}

namespace {

struct Watch {
  engine::Connection written;
  bool isStarted = false;
  std::deque<std::string> logs;  // lines that came before there was an instance
  engine::Ref<KernelPanic> instance;
};

}  // namespace

static const engine::PerWorld<Watch> watch;

// Android devices without ETC2_RGBA8 need more: 700 megabytes are enough with it, but bring the
// warning without it.
static int MemoryLimit() {
  const engine::DeviceFacts& facts = engine::Device::Facts();
  if (facts.platform != engine::Platform::Android) return KernelPanic::MEMORY_WARNING_LIMIT;
  return facts.Supports("ETC2_RGBA8") ? KernelPanic::MEMORY_WARNING_LIMIT_ANDROID
                                      : KernelPanic::MEMORY_WARNING_LIMIT_WO_ETC2_RGBA8_SUPPORT;
}

void KernelPanic::Init() {
  if (std::exchange(watch->isStarted, true)) return;
  watch->written = engine::World::Current().log.Written.Connect([](const engine::Log::Line& line) {
    if (line.level != Level::Log && line.level != Level::Warning) OnLog(line.message + line.stack);
  });
  framework::Log::Trace("Supported alpha textures: {0}",
                        framework::ExceptionLogger::SupportedAlphaTextures());
  if (engine::Device::Facts().memory >= MemoryLimit()) return;
  framework::Log::Trace(MEMORY_WARNING);
  // Handed over directly, so it reaches the filters whatever the level of the line above.
  OnLog(MEMORY_WARNING);
}

void KernelPanic::Initialize(engine::Ref<KernelPanicHandler> handler) {
  Init();
  // The first instance stays; later calls change nothing.
  if (watch->instance) return;
  _handler = std::move(handler);
  watch->instance = this;
  // Handler and instance are set by now, so the waiting lines can be shown, the oldest first.
  for (const std::string& log : std::exchange(watch->logs, {})) Process(log);
}

void KernelPanic::OnLog(const std::string& log) {
  if (watch->instance) return watch->instance->Process(log);
  constexpr size_t longest = 100;
  watch->logs.push_back(log);
  // Keeps the latest 100 lines.
  if (watch->logs.size() > longest) watch->logs.pop_front();
}

// The trigger may stand in the message or in the stack, as both come joined. Without a handler
// nothing is shown.
void KernelPanic::Process(const std::string& log) const {
  const auto filter = std::ranges::find_if(
      filters, [&](const CriticalErrorFiter& candidate) { return log.contains(candidate.trigger); });
  if (filter != filters.end() && _handler)
    _handler->ShowCrilicalMessageToUser(framework::Locale::GetText(filter->message));
}

}  // namespace app
