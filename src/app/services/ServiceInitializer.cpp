/*
 * Turns the functions given to ServiceInitializer into the framework's own initializers, one kind
 * for services made at once and one for those that take time. Registration only stores a function;
 * when an app is filled, it adds the initializer if the project has that feature. The framework
 * then asks for the dependencies and starts the making.
 */
#include "ServiceInitializer.h"

#include "Projects.h"
#include "engine/World.h"
#include "framework/services/AppCoreFiller.h"

namespace app {

using namespace engine;
using framework::IAppContext;
using Instance = std::shared_ptr<Object>;
using Names = std::vector<std::string>;

static void AddDependencies(const IAppContext& context, const Names& needs) {
  for (const std::string& name : needs) context.AddDependency(name);
}

namespace {

class SynchronousInitializer : public framework::ISynchronousServiceInitializer {
 public:
  SynchronousInitializer(Names needs, std::function<Instance()> make)
      : _needs(std::move(needs)), _make(std::move(make)) {}
  void InquiryForDependencies(const IAppContext& context) override { AddDependencies(context, _needs); }
  Instance Initialize() override { return _make(); }

 private:
  const Names _needs;
  const std::function<Instance()> _make;
};

// Makes a service in a task and hands it to the context when done, trying again for as long as
// that fails.
class AsyncInitializer : public framework::IAsyncServiceInitializer {
 public:
  AsyncInitializer(Names needs, std::function<Task<Instance>()> make)
      : _needs(std::move(needs)), _make(std::move(make)) {}
  void InquiryForDependencies(const IAppContext& context) override {
    // Kept because InitializeAsync gets no context, while Make needs one to deliver the service.
    _context = context;
    AddDependencies(context, _needs);
    // Stops a making that is still under way when the service data are cleaned; otherwise it could
    // deliver its instance afterwards.
    context.RegisterServiceDataCleaner([this] { _tasks.StopAll(); });
  }
  void InitializeAsync() override { _tasks.Run(Make()); }

 private:
  Task<> Make() {
    // Null means failure, whether the function threw or returned nothing. The next try comes two
    // seconds later, and the loop has no limit.
    Instance instance;
    while (!(instance = co_await TryMake())) co_await RealSeconds(2);
    _context.AddAsyncInitializedService(instance);
  }
  // Turns an exception into null, so that Make can wait outside the handler: C++ allows no
  // co_await inside a catch block.
  Task<Instance> TryMake() {
    try {
      co_return co_await _make();
    } catch (...) {
      World::Current().ReportError();
    }
    co_return nullptr;
  }

  const Names _needs;
  const std::function<Task<Instance>()> _make;
  IAppContext _context;
  Tasks _tasks;
};

}  // namespace

void ServiceInitializer::AddTo(framework::App& app, const std::string& name, Names needs,
                               std::function<Instance()> make) {
  app.AddServiceInitializer(name,
                            std::make_unique<SynchronousInitializer>(std::move(needs), std::move(make)));
}

void ServiceInitializer::AddTo(framework::App& app, const std::string& name, Names needs,
                               std::function<Task<Instance>()> make) {
  app.AddServiceInitializer(name, std::make_unique<AsyncInitializer>(std::move(needs), std::move(make)));
}

// The project is checked when the app is filled and not here, because this runs before main(),
// when IsInProject can't be asked yet.
void ServiceInitializer::Register(std::function<void(framework::App&)> addTo, std::source_location where) {
  framework::AppCoreFiller::Add([addTo = std::move(addTo), where](framework::App& app) {
    if (IsInProject(where)) addTo(app);
  });
}

}  // namespace app
