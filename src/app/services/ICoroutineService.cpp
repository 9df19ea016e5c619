/*
 * Passes tasks on to the framework's CoroutineHelper and stops them through their own handles, so
 * it keeps no list of them. It needs no other service, so it can be made before any of them.
 */
#include "ICoroutineService.h"

#include "ServiceInitializer.h"
#include "framework/frame/CoroutineHelper.h"

namespace app {

using namespace engine;

namespace {

class CoroutineService : public Object, public ICoroutineService {
 public:
  TaskHandle Start(Task<> task) override { return framework::CoroutineHelper::Start(std::move(task)); }
  void Stop(const TaskHandle& task) override { task.Stop(); }
};

}  // namespace

static const ServiceInitializer coroutineServiceInitializer(ServiceProvider::coroutineService, Needs(), [] {
  return std::make_shared<CoroutineService>();
});

}  // namespace app
