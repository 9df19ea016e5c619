#include "engine/World.h"
#include "framework/backend/BackEndRequest.h"
#include "framework/backend/CannedBackend.h"
#include "framework/backend/NetworkService.h"

using namespace framework;

// Whatever the server answers, each command ends in one of its callbacks, and reports go on.
extern "C" int LLVMFuzzerTestOneInput(const char* data, size_t size) {
  engine::World world;
  world.log.output = nullptr;
  bool broken = false;
  // Connected before Init, so that exceptions logged during the start count too; once set, the
  // flag stays set.
  const engine::Connection errors = world.log.Written.Connect(
      [&](const engine::Log::Line& line) { broken |= line.level == engine::Log::Level::Exception; });
  NetworkService::Init(CannedBackend(), {data, size}, 0);
  int answers = 0;
  BackEndRequest::Call(
      "slot.spin", {}, [&](const JsonObject&) { ++answers; }, [&](const BackEndResult&) { ++answers; });
  NetworkService::SetupSessionIdentifier("s1");
  BackEndRequest::CallOneWay("report", {});
  for (int i = 0; i < 4; ++i) world.Step(3);
  // Both callbacks raise one counter: 0 means that the command was never answered within the four
  // steps, 2 that it was answered twice.
  if (answers != 1 || broken) std::abort();
  return 0;
}
