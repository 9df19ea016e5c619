/*
 * Checks the device facts, frame rates, mail addresses and Android calls that the game relies on.
 * The tests change the pretended device or the world, then read the answers back. Frames come from
 * Step with a chosen length, so the expected rates can be worked out by hand.
 */
#include "AndroidJava.h"
#include "FPSInfo.h"
#include "Launchers.h"
#include "Platform.h"
#include "engine/TestWorld.h"
#include "engine/platform/Device.h"
#include "framework/values/Errors.h"

namespace framework {
namespace {

struct PlatformTest : testing::Test {
  engine::TestWorld world;
};

TEST_F(PlatformTest, PhonesAreSmall) {
  EXPECT_TRUE(Platform::IsDevicePhone());
  engine::Device::Facts().inches = 9.7f;
  EXPECT_FALSE(Platform::IsDevicePhone());
  // The testers' word outranks the 9.7 inches until the empty braces take it back.
  Platform::SetDevicePhone(true);
  EXPECT_TRUE(Platform::IsDevicePhone());
  Platform::SetDevicePhone({});
  engine::Device::RunAs(engine::Platform::Desktop);
  engine::Device::Facts().inches = 5;
  // Five inches would do for a phone, but not on a desktop.
  EXPECT_FALSE(Platform::IsDevicePhone());

  world.folder = "/games";
  EXPECT_EQ(Platform::TryGetPathInPersistentDataPath("queue"), "/games/queue");
  EXPECT_THROW(Platform::TryGetPathInPersistentDataPath(""), ArgumentNullError);
  world.folder = "";
}

TEST_F(PlatformTest, FramesAreMeasured) {
  EXPECT_FALSE(FPSInfo::IsFulfilled());
  for (int i = 0; i < 30; ++i) world.Step(0.25);
  EXPECT_FALSE(FPSInfo::IsFulfilled());
  EXPECT_EQ(FPSInfo::Max(), 60) << "the time of one frame is still unknown";
  // The 31st step completes the measurement: the longest frame gives 1 / 0.5 = 2 and the others
  // give 1 / 0.25 = 4.
  world.Step(0.5);
  EXPECT_TRUE(FPSInfo::IsFulfilled());
  EXPECT_EQ(FPSInfo::Min(), 2);
  EXPECT_EQ(FPSInfo::Max(), 4);
  EXPECT_EQ(Platform::Fps(), 4);
}

TEST_F(PlatformTest, MailsKeepTheirFields) {
  MailHelper::SendEmail("help@slots.example", "Spins & coins?", "a b");
  EXPECT_EQ(engine::Device::OpenedAddresses().back(),
            "mailto:help@slots.example?subject=Spins%20%26%20coins%3F&body=a%20b");
  // The later a=4 replaces a=1, while b without a value and c with two equals signs are dropped.
  EXPECT_EQ(WebGLUtils::ParseUrlParams("a=1&b&c=2=3&a=4"), (std::map<std::string, std::string>{{"a", "4"}}));
}

TEST_F(PlatformTest, CallsGoToAndroid) {
  Toast::Show("no coins");
  // Without a receiver the toast ends up among the errors.
  EXPECT_EQ(world.TakeErrors(), "[Toast] no coins\n");
  std::string log;
  AndroidJava::SetReceiver(
      [&](const std::string& type, const std::string& method, const JsonArray& arguments) {
        log += type + "." + method + arguments.ToString() + " ";
        return nullptr;
      });
  Toast::Show("no coins");
  AndroidIntent::Broadcast("open", {{"slot", 5}});
  // The intent travels as a single string of JSON, so its quotes are escaped within the argument
  // list.
  EXPECT_EQ(
      log,
      R"(Toast.Show["no coins"] IntentCreator.CreateAndBroadcast["{\"action\":\"open\",\"extras\":{\"slot\":5}}"] )");
}

}  // namespace
}  // namespace framework
