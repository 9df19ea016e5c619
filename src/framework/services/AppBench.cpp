/*
 * Measures how long an app takes to bake and start fifty linked services, and how long one lookup
 * of a started service takes. The services report themselves from within InitializeAsync, so
 * Initialize returns with the start complete and StartFiftyServices can abort otherwise.
 */
#include "App.h"
#include "engine/Bench.h"
#include "engine/World.h"

namespace framework {
namespace {

struct Service : engine::Object {};

struct Initializer : IAsyncServiceInitializer {
  explicit Initializer(int index) : index(index) {}
  void InquiryForDependencies(const IAppContext& given) override {
    context = given;
    // Service 49 asks for 24 and 16. Service 0 gets 0 from both divisions and asks for nothing, so
    // there is no cycle.
    for (const int needed : {index / 2, index / 3})
      if (needed != index) context.GetService<Service>("service" + std::to_string(needed));
  }
  void InitializeAsync() override { context.AddAsyncInitializedService(std::make_shared<Service>()); }
  int index;
  IAppContext context;
};

void StartFiftyServices(App& app) {
  for (int i = 0; i < 50; ++i)
    app.AddServiceInitializer("service" + std::to_string(i), std::make_unique<Initializer>(i));
  app.BakeInitialization();
  app.Initialize();
  if (!app.IsInitialized()) std::abort();
}

MEASURE(FiftyServicesStart, 1) {
  engine::World world;
  return engine::Limit(
      [] {
        App app;
        StartFiftyServices(app);
      },
      0.001);
}

MEASURE(ServiceIsFoundByItsName, 1) {
  engine::World world;
  App app;
  StartFiftyServices(app);
  return engine::Limit([&] { app.GetService<Service>("service49")->GetInstance(); }, 100e-9);
}

}  // namespace
}  // namespace framework
