/*
 * Checks what the game learns from its device: a lasting id, which addresses it may open, a clock
 * that counts sleep, and local times and dates. Tests that need game state make a TestWorld of
 * their own, so zone and facts set in one don't carry over. The boot clock is tried in a child
 * process, because the test moves that process into another time namespace.
 */
#include <fcntl.h>
#include <sched.h>
#include <unistd.h>

#include <filesystem>
#include <fstream>

#include "Device.h"
#include "DeviceClock.h"
#include "LocalTime.h"
#include "engine/TestWorld.h"

namespace engine {
namespace {

using namespace std::chrono_literals;

TEST(DeviceTest, ItKeepsItsId) {
  const std::string folder = testing::TempDir() + "DeviceTest." + std::to_string(getpid());
  const auto run = [](const std::string& folder) {
    TestWorld world;
    world.folder = folder;
    // Id gives a reference into the world's state; the lambda returns a copy, made before the
    // world goes.
    return Device::Id();  // and then the game is killed
  };
  const std::string id = run(folder);
  EXPECT_EQ(id.size(), 32);
  EXPECT_EQ(run(folder), id);
  EXPECT_NE(run(""), id);
  std::filesystem::remove_all(folder);
  TestWorld world;
  EXPECT_TRUE(Device::Facts().isAppFromStore);
  Device::RunAs(Platform::Desktop);
  EXPECT_EQ(Device::Facts().kind, DeviceKind::Desktop);
  EXPECT_FALSE(Device::Facts().isAppFromStore);
}

TEST(DeviceTest, OnlyWebPagesAreOpened) {
  TestWorld world;
  // Those with a blank or a line break are refused although their scheme is right.
  for (const auto* address :
       {"", "file:///etc/hostname", "-h", "javascript:alert()", "https://a b", "http://a\n", "ftp://a"})
    EXPECT_FALSE(Device::OpenAddress(address)) << address;
  EXPECT_TRUE(Device::OpenAddress("HTTPS://example.org/?a=$(b)&c"));
  EXPECT_EQ(Device::OpenedAddresses(), std::vector<std::string>{"HTTPS://example.org/?a=$(b)&c"});
}

// For this process the device has slept for an hour, where the system lets it think so.
static void PretendSleep() {
  // A new time namespace needs rights that a new user namespace can give. Where neither works, the
  // clocks are compared without a sleep.
  if (unshare(CLONE_NEWTIME) != 0 && unshare(CLONE_NEWUSER | CLONE_NEWTIME) != 0) return;
  std::ofstream("/proc/self/timens_offsets") << "boottime 3600 0";
  // The new namespace is at first only for children, and its offsets can't be set any more once a
  // process is in it: hence first write, then enter.
  setns(open("/proc/self/ns/time_for_children", O_RDONLY | O_CLOEXEC), CLONE_NEWTIME);
}

TEST(DeviceDeathTest, ItsClockCountsItsSleep) {
  const auto compareClocks = [] {
    PretendSleep();
    double uptime = 0;  // sleep included
    std::ifstream("/proc/uptime") >> uptime;
    std::_Exit(std::abs(SecondsSinceBoot() - uptime) < 1 ? 0 : 1);
  };
  EXPECT_EXIT(compareClocks(), testing::ExitedWithCode(0), "");
}

TEST(LocalTimeTest, TheClockFollowsItsZone) {
  TestWorld world;
  LocalTime::SetZone("Europe/Riga");
  // 1774742400 is midnight UTC. Riga is two hours ahead, so a second earlier it is 1:59:59 there;
  // an hour after midnight it is three hours ahead, and 4:00.
  const struct {
    double utc;
    LocalTime::Moment local;
  } cases[] = {
      {1774742399, std::chrono::local_days(2026y / 3 / 29) + 1h + 59min + 59s},
      {1774742400 + 3600, std::chrono::local_days(2026y / 3 / 29) + 4h},  // the clocks went forward at 3
      {1774742400 + 1800.25, std::chrono::local_days(2026y / 3 / 29) + 2h + 30min + 250ms},
  };
  for (const auto& [utc, local] : cases) {
    EXPECT_EQ(LocalTime::FromUtc(utc), local);
    EXPECT_EQ(LocalTime::ToUtc(local), utc);
  }
  EXPECT_THROW(LocalTime::SetZone("Europe/Nowhere"), std::invalid_argument);
}

TEST(LocalTimeTest, DatesAreWrittenInTheDevicesLanguage) {
  TestWorld world;
  const LocalTime::Moment lastDay = std::chrono::local_days(2026y / 12 / 31) + 23h;
  EXPECT_EQ(LocalTime::ShortDate(lastDay), "12/31/26");
  EXPECT_EQ(Device::LanguageName(), "English");
  // Changed facts count from the next call on, without a new world.
  Device::Facts().locale = "ru_RU";
  EXPECT_EQ(LocalTime::ShortDate(lastDay), "31.12.2026");
  EXPECT_EQ(Device::LanguageName(), "Russian");
}

TEST(LocalTimeTest, PatternsAreFilledWithTheWordsOfALanguage) {
  TestWorld world;
  LocalTime::SetZone("Europe/Riga");  // whose clocks skip this hour
  // It must be written as it stands and not moved to 4:05. GMT is quoted in the pattern, so its
  // letters aren't read as fields.
  const LocalTime::Moment moment = std::chrono::local_days(2026y / 3 / 29) + 3h + 5min;
  EXPECT_EQ(LocalTime::Format(moment, "MMMM d, ha 'GMT'", "en"), "March 29, 3AM GMT");
  EXPECT_EQ(LocalTime::Format(moment, "d MMMM, HH:mm", "ru"), "29 марта, 03:05");
}

}  // namespace
}  // namespace engine
