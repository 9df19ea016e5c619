/*
 * Tests how App starts, cleans up and refuses misuse. The fixture's initializers take their
 * dependencies as names, and its subscribers and cleaners write into one log string, so a test
 * checks the order of events by comparing text. Asynchronous services stay pending until Report
 * delivers an instance, unless they are told to report at once. A test registers its services,
 * bakes and then initializes, because App refuses to start an unbaked sequence.
 */
#include <gtest/gtest.h>

#include "App.h"
#include "engine/TestWorld.h"
#include "framework/spare/services/AppServicesSimpleDump.h"

namespace framework {
namespace {

enum class Project { None, Slots };

struct Greeter {
  virtual ~Greeter() = default;
  virtual std::string Greet() = 0;
};
struct TestService : engine::Object, Greeter {
  explicit TestService(std::string name) : name(std::move(name)) {}
  std::string Greet() override { return "I am " + name; }
  std::string name;
};

using Needs = std::vector<std::string>;

struct AppTest : testing::Test {
  // Declared before app, so it exists while the app is built and is destroyed after it.
  engine::TestWorld world;
  App app;
  std::string log;
  engine::Connections connections;

  AppTest() {
    connections += app.OnGroupProcessingBegin.Connect([this] { log += "( "; });
    connections += app.OnGroupProcessingEnd.Connect([this] { log += ") "; });
    connections += app.OnAppInitializationProgress.Connect([this](const std::string& name, int index,
                                                                  int count, int group) {
      // The first of three services, named a and in group 0, is logged as "a1/3@0 ".
      log += name + std::to_string(index) + "/" + std::to_string(count) + "@" + std::to_string(group) + " ";
    });
  }

  struct Synchronous : ISynchronousServiceInitializer {
    Synchronous(AppTest& test, Needs needs) : test(test), needs(std::move(needs)) {}
    void InquiryForDependencies(const IAppContext& given) override {
      context = given;
      for (const auto& need : needs) context.GetService<TestService>(need);
      // Leaves "~a " in the log when service a is cleaned up, which makes the order of cleanup
      // visible.
      context.RegisterServiceDataCleaner([this] { test.log += "~" + context.Name() + " "; });
    }
    std::shared_ptr<engine::Object> Initialize() override {
      return std::make_shared<TestService>(context.Name());
    }
    AppTest& test;
    Needs needs;
    IAppContext context;
  };
  // With atOnce the report comes from inside InitializeAsync, while the app is still starting the
  // group. Without it nothing is reported and the start hangs until the test calls Report.
  struct Asynchronous : IAsyncServiceInitializer {
    Asynchronous(AppTest& test, Needs needs, bool atOnce)
        : test(test), needs(std::move(needs)), atOnce(atOnce) {}
    void InquiryForDependencies(const IAppContext& given) override {
      context = given;
      for (const auto& need : needs) context.GetService<TestService>(need);
      context.RegisterServiceDataCleaner([this] { test.log += "~" + context.Name() + " "; });
    }
    void InitializeAsync() override {
      if (atOnce) context.AddAsyncInitializedService(std::make_shared<TestService>(context.Name()));
    }
    AppTest& test;
    Needs needs;
    bool atOnce;
    IAppContext context;
  };

  void Add(std::string name, Needs needs) {
    app.AddServiceInitializer(name, std::make_unique<Synchronous>(*this, std::move(needs)));
  }
  void AddAsync(std::string name, Needs needs, bool atOnce = false) {
    app.AddServiceInitializer(name, std::make_unique<Asynchronous>(*this, std::move(needs), atOnce));
  }
  // Plays the part of a service that finishes later: it hands a new instance to the app by name,
  // not through the initializer's context.
  void Report(std::string name) { app.AddAsyncInitializedService(name, std::make_shared<TestService>(name)); }
  // Empties the log as well, so that the next check sees only what happened since.
  std::string TakeLog() { return std::exchange(log, ""); }
};

// Gives the message of the exception thrown by the call, or an empty string if it returns
// normally. Exceptions not derived from std::exception pass through.
std::string ErrorOf(const std::function<void()>& call) {
  try {
    call();
  } catch (const std::exception& error) {
    return error.what();
  }
  return "";
}

// Though added in the order c, b, a, the services start by dependency: a is ready at once, so b
// may share its group, while c has to wait for the report of b.
TEST_F(AppTest, AGroupWaitsForTheReportsOfTheOneBefore) {
  Add("c", {"b"});
  AddAsync("b", {"a"});
  Add("a", {});
  const auto b = app.GetService<TestService>("b");
  const auto ready =
      b->OnInitialized.Connect([this](TestService& service) { log += "!" + service.name + " "; });
  EXPECT_EQ(ErrorOf([&] { app.Initialize(); }), "Initialization sequence not baked");
  app.BakeInitialization();
  app.Initialize();
  EXPECT_EQ(TakeLog(), "( a1/3@0 b2/3@0 ) ");
  // Before the report the handle exists but is empty: the nullable getter gives null and the other
  // one throws.
  EXPECT_EQ(b->GetInstanceNullable(), nullptr);
  EXPECT_EQ(ErrorOf([&] { b->GetInstance(); }), "Service not initialized yet: b");
  EXPECT_EQ(ErrorOf([&] { app.Initialize(); }), "Initialization already in progress");

  Report("b");
  // The handle's own subscribers hear of b before the next group begins.
  EXPECT_EQ(TakeLog(), "!b ( c3/3@1 ) ");
  EXPECT_TRUE(app.IsInitialized());
  EXPECT_EQ(ErrorOf([&] { Report("b"); }), "Service already initialized");

  app.CleanupService("b");
  // Dependents are cleaned first, so c goes before b. Service a stays, since it doesn't depend on
  // b.
  EXPECT_EQ(TakeLog(), "~c ~b ");
  app.Initialize();
  Report("b");
  EXPECT_EQ(TakeLog(), "( a1/3@0 b2/3@0 ) !b ( c3/3@1 ) ") << "a is kept";
  app.CleanupService("c");
  TakeLog();
  app.Initialize();
  // Groups without anything left to start are passed over, and the numbering covers the rest: c
  // was 3/3 in group 1 and is now 1/1 in group 0.
  EXPECT_EQ(TakeLog(), "( c1/1@0 ) ") << "the first group is complete";
}

// Here a reports before b of the same group has been started. The report must neither skip b nor
// let c begin early.
TEST_F(AppTest, AGroupThatIsReadyAtOnceStartsTheNext) {
  AddAsync("a", {}, true);
  Add("b", {});
  Add("c", {"a"});
  app.BakeInitialization();
  app.Initialize();
  EXPECT_EQ(TakeLog(), "( a1/3@0 b2/3@0 ) ( c3/3@1 ) ");
  EXPECT_TRUE(app.IsInitialized());
}

// The last service of the group reports from its own InitializeAsync, when nothing else is
// awaited. Even so, the end of the group must be logged before c begins.
TEST_F(AppTest, TheNextGroupWaitsForTheEndOfTheOneBefore) {
  Add("a", {});
  AddAsync("b", {"a"}, true);
  Add("c", {"b"});
  app.BakeInitialization();
  app.Initialize();
  EXPECT_EQ(TakeLog(), "( a1/3@0 b2/3@0 ) ( c3/3@1 ) ");
  EXPECT_TRUE(app.IsInitialized());
}

TEST_F(AppTest, AFailingSubscriberDoesNotHoldUpTheStart) {
  AddAsync("a", {});
  AddAsync("b", {"a"}, true);
  const auto a = app.GetService<TestService>("a");
  // Takes any arguments, so the one lambda fits the signatures of all four events.
  const auto fail = [](auto&&...) { throw Error("no picture"); };
  connections += a->OnInitialized.Connect(fail);
  connections += app.OnGroupProcessingBegin.Connect(fail);
  connections += app.OnAppInitializationProgress.Connect(fail);
  connections += app.OnGroupProcessingEnd.Connect(fail);
  app.BakeInitialization();
  app.Initialize();
  Report("a");
  EXPECT_TRUE(app.IsInitialized());
  // What the subscribers throw ends up with the world's errors and doesn't reach the caller of
  // Initialize or Report.
  EXPECT_TRUE(world.TakeErrors().contains("no picture"));
}

TEST_F(AppTest, AResetBreaksOffAStart) {
  Add("a", {});
  AddAsync("b", {"a"});
  Add("c", {"b"});
  app.BakeInitialization();
  app.Initialize();
  app.CleanupAllServices();
  // Only b and a are cleaned, in reverse order of their start. The log has no "~c", as c was never
  // reached.
  EXPECT_EQ(TakeLog(), "( a1/3@0 b2/3@0 ) ~b ~a ");
  Report("b");
  EXPECT_FALSE(app.GetService<TestService>("b")->IsInitialized()) << "this report came too late";

  // Breaks off two more starts, each of which leaves a report of b outstanding.
  for (int i = 0; i < 2; ++i) {
    app.Initialize();
    app.CleanupAllServices();
  }
  app.Initialize();
  Report("b");
  EXPECT_TRUE(app.IsInitialized());
  // The current start has had its report, so these two are put down to the two broken starts and
  // ignored. With none outstanding, the next one is an error.
  for (int i = 0; i < 2; ++i) Report("b");  // of the starts before
  EXPECT_EQ(ErrorOf([&] { Report("b"); }), "Service already initialized");
}

// The first start is broken off while b is pending. In the second start its report arrives while a
// is still awaited, and must not count for the b that comes later.
TEST_F(AppTest, AReportOfTheStartBeforeDoesNotRunAhead) {
  AddAsync("a", {});
  AddAsync("b", {"a"});
  app.BakeInitialization();
  app.Initialize();
  Report("a");
  app.CleanupAllServices();
  app.Initialize();
  Report("b");
  Report("a");
  // The early report of b was dropped, so after the report of a the app still waits for b.
  EXPECT_EQ(app.Awaited(), Needs{"b"});
  Report("b");
  EXPECT_TRUE(app.IsInitialized());
}

TEST_F(AppTest, AServiceMayBreakOffItsOwnStart) {
  struct Failing : ISynchronousServiceInitializer {
    explicit Failing(App& app) : app(app) {}
    std::shared_ptr<engine::Object> Initialize() override {
      // Resets the app only on the first call, because exchange returns the old value of failed.
      // The second start therefore runs through.
      if (!std::exchange(failed, true)) app.CleanupAllServices();
      return std::make_shared<TestService>("a");
    }
    App& app;
    bool failed = false;
  };
  app.AddServiceInitializer("a", std::make_unique<Failing>(app));
  Add("b", {});
  app.BakeInitialization();
  app.Initialize();
  // The group's end is still announced, so begin and end stay paired even in a broken start.
  EXPECT_EQ(TakeLog(), "( a1/2@0 ) ") << "b isn't started any more";
  EXPECT_FALSE(app.IsInitialized());
  app.Initialize();
  EXPECT_TRUE(app.IsInitialized());
}

// An AbsentService completes the wait for its name without filling the handle: a, which depends on
// it, starts, while OnInitialized of the absent one doesn't fire.
TEST_F(AppTest, AnAbsentServiceLetsTheOthersStart) {
  AddAsync("absent", {});
  Add("a", {"absent"});
  const auto absent = app.GetService<TestService>("absent");
  const auto ready = absent->OnInitialized.Connect([](TestService&) { FAIL(); });
  app.BakeInitialization();
  app.Initialize();
  EXPECT_EQ(app.Awaited(), Needs{"absent"});
  app.AddAsyncInitializedService("absent", std::make_shared<AbsentService>());
  EXPECT_TRUE(app.IsInitialized());
  EXPECT_FALSE(absent->IsInitialized());
  EXPECT_EQ(absent->GetInstanceNullable(), nullptr);
  EXPECT_EQ(ErrorOf([&] { absent->GetInstance(); }), "Service not initialized yet: absent");
}

TEST_F(AppTest, AServiceMayEndItself) {
  struct Reset : TestService {
    using TestService::TestService;
    void Run(App& app) {
      app.CleanupAllServices();
      // Writes to a member after the cleanup, which works only because the app's release of the
      // instance doesn't destroy it at once.
      name = "still here";
    }
  };
  app.AddAsyncInitializedService("reset", std::make_shared<Reset>("reset"));
  app.BakeInitialization();
  const engine::Ref<Reset> service = &app.GetService<Reset>("reset")->GetInstance();
  service->Run(app);
  EXPECT_EQ(service->name, "still here");
  // The instance outlives the call that cleaned it up and is gone after the next step of the
  // world, which empties the reference.
  world.Step(0.1);
  EXPECT_FALSE(service);
  // This service was added as a finished instance. After the reset there is no initializer to
  // build it again, so a new start is refused.
  EXPECT_EQ(ErrorOf([&] { app.Initialize(); }), "Service does not have registered initializer: reset");
}

TEST_F(AppTest, HandlesAreTyped) {
  app.AddAsyncInitializedService("greeter", std::make_shared<TestService>("greeter"));
  app.AddAsyncInitializedService("project", std::make_shared<Boxed<Project>>(Project::Slots));
  Add("later", {});
  EXPECT_EQ(app.GetService<Greeter>("greeter")->GetInstance().Greet(), "I am greeter");
  EXPECT_EQ(app.GetService<Project>("project")->GetInstance(), Project::Slots);
  // The instance is a TestService, but its handle was first requested as Greeter, and a request
  // for another type is refused.
  EXPECT_THROW(app.GetService<TestService>("greeter"), CastError);
  const auto later = app.GetService<Project>("later");
  // Without an instance an enum handle yields the enum's zero value, and a handle of a class type
  // yields null.
  EXPECT_EQ(ServiceHandlerExtension::TryGetInstance(later), Project::None);
  EXPECT_EQ(ServiceHandlerExtension::TryGetInstance(ServiceHandler<Greeter>()), nullptr);
}

TEST_F(AppTest, MisuseIsRefused) {
  Add("a", {"missing"});
  EXPECT_EQ(ErrorOf([&] { app.BakeInitialization(); }),
            "Service does not have registered initializer: missing");
  // The failed bake leaves the container open, so the missing service can still be added. It
  // closes a cycle between the two.
  Add("missing", {"a"});
  // Which service the message names depends on where the sort begins: from a the path runs a,
  // missing, a and names a. The test therefore compares only the start.
  EXPECT_TRUE(ErrorOf([&] { app.BakeInitialization(); }).starts_with("Cycle detected with service: "));
  EXPECT_EQ(ErrorOf([&] { Add("a", {}); }), "Trying to change service initializer");
  App other;
  other.BakeInitialization();
  EXPECT_EQ(ErrorOf([&] { other.GetService<TestService>("new"); }),
            "Initialization sequence already baked, so you can't add new service");
}

// The dump is taken after baking and without a start. The types of a and b are known because their
// dependents asked for them; nobody asked for c, so its brackets are empty.
TEST_F(AppTest, IsDumpedAsText) {
  Add("a", {});
  AddAsync("b", {"a"});
  app.AddServiceInitializer("c", std::make_unique<Synchronous>(*this, Needs{"a", "b"}));
  app.BakeInitialization();
  AppServicesSimpleDump dump;
  app.MakeDump(dump);
  EXPECT_EQ(dump.ToString(),
            "//serviceName [A|sync]|[S|ync] (TypeOfInstance)[: dependency[,dependency...]]\n"
            "\n// Group 1\n\na [S] (TestService)\nb [A] (TestService): a\n"
            "\n// Group 2\n\nc [S] (): a, b\n");
}

}  // namespace
}  // namespace framework
