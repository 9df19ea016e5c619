/*
 * Checks time stamps, night hours and deadlines, and also file copying, saved files, event
 * thinning and the sorting of web errors. The clock of the test world moves only by SetUtc and
 * Step, so the expected times are exact. The file test works in a real temporary folder and clears
 * it before and after.
 */
#include <filesystem>
#include <fstream>

#include "NightShift.h"
#include "TimeUtils.h"
#include "engine/TestWorld.h"
#include "engine/platform/Files.h"
#include "framework/backend/WWWErrorByResponce.h"
#include "framework/device/FileHelper.h"
#include "framework/log/EventThinner.h"
#include "framework/values/Errors.h"
#include "framework/values/StringConverter.h"

namespace framework {
namespace {

struct TimeUtilsTest : testing::Test {
  engine::TestWorld world;
};

TEST_F(TimeUtilsTest, UnixTimeComesBack) {
  // 1970 has 365 days, so this is 1.75 seconds into 1971. A double holds 1.75 exactly, which lets
  // the difference below be compared with ==.
  world.SetUtc(86400 * 365 + 1.75);
  EXPECT_EQ(TimeUtils::GetTimeStamp(), "31536001");
  EXPECT_EQ(StringConverter::ServerDateToString(DateTime::UtcNow()), "1971-01-01T00:00:01.7500000Z");
  const DateTime stamp = TimeUtils::FromUnixTimestamp(31536000);
  EXPECT_EQ(TimeUtils::ToTimeStampAsLong(stamp), 31536000);
  EXPECT_EQ(TimeUtils::GetTimeDifference(stamp), 1.75);
  // Far beyond the calendar, so it must be refused before it is turned into ticks.
  EXPECT_THROW(TimeUtils::FromUnixTimestamp(1e300), OutOfRangeError);
}

TEST_F(TimeUtilsTest, NightsAreLeftAlone) {
  // Times inside the night move to 9:00 of the morning that ends it, and both bounds stay as they
  // are. The last case is in the night too but stays: it is 29 minutes after the time that the
  // shift's clock gives.
  const std::pair<const char*, const char*> cases[] = {
      {"2026-03-01T23:40:00", "2026-03-02T09:00:00"}, {"2026-03-02T03:00:00", "2026-03-02T09:00:00"},
      {"2026-03-01T21:59:00", "2026-03-01T21:59:00"}, {"2026-03-01T22:00:00", "2026-03-01T22:00:00"},
      {"2026-03-02T09:00:00", "2026-03-02T09:00:00"}, {"2026-03-01T00:29:00", "2026-03-01T00:29:00"},
  };
  const NightShift shift(22, 9, 30, [] { return StringConverter::ToDateTime("2026-03-01T00:00:00"); });
  for (const auto& [time, moved] : cases)
    EXPECT_EQ(StringConverter::ToString(shift.MoveTimeToNextMorning(StringConverter::ToDateTime(time))),
              moved);
}

TEST_F(TimeUtilsTest, AMarkIsReachedOnce) {
  TimeMark mark(3.5);
  world.Step(1);
  EXPECT_EQ(mark.GetTimeToFinishAsInt(), 2) << "2.5 goes to the even neighbour";
  EXPECT_TRUE(mark.IsActive());
  // Four seconds have passed in all, more than the 3.5 of the mark.
  world.Step(3);
  EXPECT_FALSE(mark.IsActive());
  EXPECT_FALSE(TimeMark().IsActive());
}

TEST_F(TimeUtilsTest, FoldersAreCopied) {
  namespace fs = std::filesystem;
  const fs::path folder = fs::path(testing::TempDir()) / "FoldersAreCopied";
  // An earlier run that broke off may have left files here.
  fs::remove_all(folder);
  fs::create_directories(folder / "source/inner");
  // The text starts with a UTF-8 byte order mark, which reading has to drop. The extension only
  // begins like .meta, so this file must be copied.
  std::ofstream(folder / "source/inner/a.metadata") << "\xEF\xBB\xBFtext";
  std::ofstream(folder / "source/a.meta") << "meta";
  // The target lies inside the source, so the copy must not go on to copy itself.
  FileHelper::CopyAllExceptMetaFile(folder / "source", folder / "source/copy");
  EXPECT_FALSE(fs::exists(folder / "source/copy/a.meta"));
  std::string content;
  EXPECT_TRUE(FileHelper::ReadFile(folder / "source/copy/inner/a.metadata", content));
  EXPECT_EQ(content, "text");
  EXPECT_FALSE(FileHelper::ReadFile(folder / "missing", content));

  for (const bool persistent : {true, false}) {
    // A persistent file is given by its bare name, any other by its full path.
    const std::string path = persistent ? "saved.json" : (folder / "saved.json").string();
    SaveLoad::SaveFile(path, {{"coins", 5}}, persistent);
    EXPECT_EQ(SaveLoad::LoadFile(path, persistent).GetInt("coins"), 5);
  }
  EXPECT_FALSE(SaveLoad::LoadFile("missing"));
  fs::remove_all(folder);
}

TEST_F(TimeUtilsTest, RepeatedEventsAreThinnedOut) {
  EventThinner<std::string> thinner(5, 60);
  for (int i = 0; i < 5; ++i) EXPECT_FALSE(thinner.IsShouldBeOmitted("a", true));
  world.Step(30);
  EXPECT_TRUE(thinner.IsShouldBeOmitted("a", true));
  EXPECT_FALSE(thinner.IsShouldBeOmitted("b", false));
  // At 89 seconds the first five are 89 seconds old and the sixth is 59.
  world.Step(59);
  EXPECT_FALSE(thinner.IsShouldBeOmitted("a", true)) << "only the sixth is younger than a minute";
  world.Step(60);
  EXPECT_FALSE(thinner.IsShouldBeOmitted("a", true));
}

TEST_F(TimeUtilsTest, ErrorsAreKnownByTheirTexts) {
  WWWErrorByResponce::RegisterTrigger(WWWErrorType::InvalidRequest, "no such bonus");
  // A known fragment anywhere in the error decides its type. Most types give a fixed text, but an
  // invalid request keeps the whole message, with its 5.
  const std::tuple<const char*, WWWErrorType, const char*> cases[] = {
      {"java.net.SocketException: reset", WWWErrorType::BadInternet,
       "Quality of Internet connection is poor."},
      {"404 Not Found", WWWErrorType::HostNotFound, "Cannot connect to destination host"},
      {"HTTP error: SQLSTATE[42]", WWWErrorType::SQLSTATE, "SQLSTATE"},
      {"no such bonus 5", WWWErrorType::InvalidRequest, "no such bonus 5"},
      {"", WWWErrorType::Undefined, ""},
  };
  for (const auto& [error, type, text] : cases) {
    EXPECT_EQ(WWWErrorByResponce::GetWWWErrorType(error), type) << error;
    EXPECT_EQ(WWWErrorByResponce::GetWWWErrorCommonText(error), text);
  }
}

}  // namespace
}  // namespace framework
