#include "AndroidJava.h"

#include "engine/World.h"
#include "framework/log/Log.h"

namespace framework {

static const engine::PerWorld<AndroidJava::Receiver> current;

void AndroidJava::SetReceiver(Receiver receiver) { *current = std::move(receiver); }
bool AndroidJava::IsAvailable() { return bool(*current); }

Json AndroidJava::CallStatic(const std::string& className, const std::string& method,
                             const JsonArray& arguments) {
  if (const Receiver receiver = *current) return receiver(className, method, arguments);
  Log::Trace("Nobody to call here: {0}.{1}", className, method);
  return nullptr;
}

}  // namespace framework
