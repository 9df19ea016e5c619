/*
 * Checks the life of the services themselves: how they start in waves, stall, fail, restart and
 * give way to another product. The fixture joins a local server, a test run and a log that the
 * tests search for messages. Most of the tests start the services with Initialize() or by first
 * use, let IsReadyWithin() run the world, and then reset or switch to see what remains. One extra
 * service that can be told to fail is registered beside the real ones.
 */
#include <gtest/gtest.h>

#include "GlobalComponents.h"
#include "ISlotGameInterface.h"
#include "ServiceInitializer.h"
#include "SettingsPrefab.h"
#include "SlotGameStart.h"
#include "SlotGlobalEvents.h"
#include "TestGame.h"
#include "app/player/ClientInfo.h"
#include "app/player/UserServices.h"
#include "app/rewards/LevelUpInfoParser.h"
#include "app/slot/SlotSpinServices.h"
#include "engine/platform/Device.h"

namespace app {
namespace {

using engine::Ref;
using engine::Task;

struct Moody : engine::Object {};
constexpr Service<Moody> moody{"moody"};
// How many more attempts to make the service will fail. The count stops at 0: with 2, the first
// two attempts throw and the third succeeds.
int badDays = 0;

// The lambda is static, so the coroutine holds no pointer to a lambda object that could be gone
// when it resumes.
const ServiceInitializer moodyInitializer(
    moody, Needs(), []() static->Task<std::shared_ptr<Moody>> {
      if (badDays > 0 && badDays--) throw std::runtime_error("Not today");
      co_return std::make_shared<Moody>();
    });

// The whole start against the local backend, without the features above this folder.
struct ServicesTest : testing::Test {
  ServicesTest() {
    world.scenes.builtIn = {"Start"};
    // Any scene name is accepted and gives a scene with nothing in it.
    world.scenes.sources.push_back([](std::string_view) { return [](engine::SceneObject&) {}; });
    written =
        world.log.Written.Connect([this](const engine::Log::Line& line) { log += line.message + "\n"; });
  }
  bool IsReadyWithin(double seconds) { return run.IsReadyWithin(seconds); }

  // The order of these members matters: the run uses the server, the world is a reference into the
  // run, and the connection must end before the log it writes to.
  backend::Server server;
  TestRun run{"", server};
  engine::TestWorld& world = run.world;
  std::string log;
  engine::Connection written;
};

TEST_F(ServicesTest, TheFirstUseStartsThemAllInWaves) {
  EXPECT_EQ(AppMicroServices::TryGetService<UserServices>("userServices"), nullptr);
  EXPECT_FALSE(AppMicroServices::IsStarted());
  EXPECT_EQ(*ServiceProvider::projectType, ProjectType::VelmoraSlots);
  // Find() gives null for a service that isn't ready, while the arrow throws.
  EXPECT_EQ(ServiceProvider::userServices.Find(), nullptr);
  EXPECT_THROW(ServiceProvider::userServices->Money(), framework::InvalidOperationError);
  ASSERT_TRUE(IsReadyWithin(5));
  EXPECT_GT(ServiceProvider::userServices->Money(), 0);
  EXPECT_NE(log.find("g:0) Init service: <b>userInfo"), log.npos);
  EXPECT_NE(log.find("g:1) Init service: <b>slotGameInterface"), log.npos);
  EXPECT_THROW(ServiceProvider::slotGameInterface->Get<Moody>(), framework::NotSupportedError);
  EXPECT_THROW(ServiceProvider::slotSpinNotifications->RegisterParser(std::make_shared<LevelUpInfoParser>()),
               framework::ArgumentError)
      << "there is one already";
}

TEST_F(ServicesTest, AStalledStartSaysWhyAndCanBeginAnew) {
  server.Switch("hang session.start");
  ServiceProvider::Initialize();
  EXPECT_FALSE(IsReadyWithin(12));
  EXPECT_NE(log.find("[App.Init] Waits for userInfo\n"), log.npos);
  const std::string player = ServiceProvider::clientInfo->User()->UserId();

  server.Switch("ok");
  GlobalComponents::ResetGame();
  world.Pass(1.2);
  EXPECT_EQ(world.scenes.Active().name, "Start");
  ASSERT_TRUE(IsReadyWithin(5));
  EXPECT_EQ(ServiceProvider::clientInfo->User()->UserId(), player);
  // A Ref doesn't keep the service alive; it turns false once the object is gone, which the last
  // check relies on.
  const Ref<UserServices> old = ServiceProvider::userServices.Find();

  GlobalComponents::ResetGame();
  world.Pass(1.2);
  ASSERT_TRUE(IsReadyWithin(5));
  EXPECT_FALSE(old);
}

TEST_F(ServicesTest, TheOldSceneHasThemToItsEnd) {
  struct Reader : engine::Component {
    // Uses the service on each late update, where the arrow would throw if the services went
    // before the scene did.
    void OnLateUpdate() override { ServiceProvider::userServices->Money(); }
  };
  ServiceProvider::Initialize();
  ASSERT_TRUE(IsReadyWithin(5));
  const Ref<Reader> reader = &world.scenes.Active().AddChild("").Add<Reader>();
  GlobalComponents::ResetGame();
  world.Pass(1.2);
  EXPECT_FALSE(reader);
}

TEST_F(ServicesTest, OneThatFailsIsMadeAgain) {
  badDays = 2;
  ServiceProvider::Initialize();
  // The first failure already happens inside Initialize(), the second during the waits below.
  // Taking the errors empties the list, so each check sees one.
  EXPECT_EQ(world.TakeErrors(), "Not today\n");
  EXPECT_FALSE(IsReadyWithin(3));
  EXPECT_TRUE(IsReadyWithin(3));
  EXPECT_EQ(world.TakeErrors(), "Not today\n");
}

TEST_F(ServicesTest, PlayersReadOfTooLittleMemoryInTheirLanguage) {
  engine::Device::Facts().memory = 100;
  // The inner parentheses make this one macro argument, and the comma operator runs Initialize()
  // before the wait.
  ASSERT_TRUE((ServiceProvider::Initialize(), IsReadyWithin(5)));
  EXPECT_NE(log.find("[Toast] This device is low on memory."), log.npos) << log;
  world.TakeErrors();
}

TEST_F(ServicesTest, AnotherProductBeginsWithTheNextReset) {
  ASSERT_TRUE((ServiceProvider::Initialize(), IsReadyWithin(5)));
  ServiceProvider::SwitchProjectType(ProjectType::CobbletonSlots);
  EXPECT_FALSE(ServiceProvider::IsInitialized());
  // The settings depend on the project type, so it has to go too for the next start to load those
  // of the other product.
  EXPECT_FALSE(ServiceProvider::projectType.IsInitialized());
  EXPECT_EQ(ServiceProvider::clientInfo.Find(), nullptr);
}

TEST_F(ServicesTest, FeaturesHearThatThePlayerIsBack) {
  // Its OnCreate() sets up the application events that SlotGlobalEvents passes on as OnResume.
  world.scenes.Active().AddChild("").Add<SlotGameStart>();
  int returns = 0;
  const auto connection = ServiceProvider::globalEvents->OnResume.Connect([&] { ++returns; });
  world.Pause(true);
  world.Pause(false);
  EXPECT_EQ(returns, 1);
}

}  // namespace
}  // namespace app
