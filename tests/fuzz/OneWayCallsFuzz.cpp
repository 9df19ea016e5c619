/*
 * Stores the input as the saved queue before the network service starts, then adds a report and
 * steps the world until the file holds an empty list.
 */
#include "engine/World.h"
#include "engine/platform/Files.h"
#include "framework/backend/BackEndRequest.h"
#include "framework/backend/CannedBackend.h"
#include "framework/backend/NetworkService.h"

using namespace framework;

// Whatever the file holds, the queue starts, takes new reports and gets rid of all.
extern "C" int LLVMFuzzerTestOneInput(const char* data, size_t size) {
  engine::World world;
  world.log.output = nullptr;
  engine::Files::Write("oneWayCalls.json", {data, size});
  NetworkService::Init(CannedBackend(), R"({"commands":[]})", 0);
  NetworkService::SetupSessionIdentifier("s1");
  BackEndRequest::CallOneWay("report", {});
  const auto saved = [] { return engine::Files::Read("oneWayCalls.json"); };
  world.Step(0);
  if (!saved()->contains("report")) std::abort();
  for (int i = 0; i < 1000 && saved() != "[]"; ++i) world.Step(3);
  // The loop also ends after 1000 steps, so the file is looked at once more.
  if (saved() != "[]") std::abort();
  return 0;
}
