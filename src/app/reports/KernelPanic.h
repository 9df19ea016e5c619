#pragma once

#include <string>
#include <vector>

#include "engine/Ref.h"
#include "engine/Task.h"
#include "engine/TypeInfo.h"

namespace app {

// Shows the player what the game can't go on without.
class KernelPanicHandler : public engine::Object {
 public:
  virtual void ShowCrilicalMessageToUser(const std::string& message) = 0;
  DESCRIBE(KernelPanicHandler, ())
};

// Shows each message once, one after another, in the way of the system.
class KernelPanicHandlerAndroidToast : public KernelPanicHandler {
 public:
  static constexpr double TOAST_TIME = 5;  // seconds

  void ShowCrilicalMessageToUser(const std::string& message) override;
  DESCRIBE(KernelPanicHandlerAndroidToast, (KernelPanicHandler))

 private:
  engine::Task<> ShowAll();

  std::vector<std::string> _messages;  // all that were shown or wait
  size_t _shown = 0;
  engine::TaskHandle _loop;
  engine::Tasks _tasks;
};

// What the player is told when the log has an error with a certain text in it.
struct CriticalErrorFiter {
  std::string trigger;
  std::string message;  // the key of its text
  DESCRIBE(CriticalErrorFiter, (), trigger, message)
};

// Looks through the errors of the log for those that the player should know of, and for too little memory at
// the start. Errors from before there are settings are looked through as soon as there are.
class KernelPanic : public engine::Object {
 public:
  static constexpr int MEMORY_WARNING_LIMIT = 450;  // megabytes, as the others
  static constexpr int MEMORY_WARNING_LIMIT_ANDROID = 600;
  static constexpr int MEMORY_WARNING_LIMIT_WO_ETC2_RGBA8_SUPPORT = 800;
  static constexpr auto MEMORY_WARNING = "RAM too low for this game";

  static void Init();
  void Initialize(engine::Ref<KernelPanicHandler> handler);

  std::vector<CriticalErrorFiter> filters;  // the first filter that fits counts
  DESCRIBE(KernelPanic, (), filters)

 private:
  static void OnLog(const std::string& log);
  void Process(const std::string& log) const;

  engine::Ref<KernelPanicHandler> _handler;
};

}  // namespace app
