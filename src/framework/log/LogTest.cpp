/*
 * Drives the log through its public functions and checks two results: the lines that a listener
 * collects in written, each with its level and a mark if it has a stack, and the lines that
 * GetBuffer has kept. Exceptions go to a reporter instead, which the last test sets itself.
 */
#include <gtest/gtest.h>

#include <thread>

#include "Log.h"
#include "engine/TestWorld.h"
#include "framework/values/Errors.h"

namespace framework {

struct LogTest : testing::Test {
  engine::TestWorld world;
  std::string written;
  // Declared after written and so destroyed before it, as the listener appends to that string.
  engine::Connection connection = world.log.Written.Connect([this](const engine::Log::Line& line) {
    written += fmt::format("{}{} {}\n", NameOf(line.level), line.stack.empty() ? "" : "+stack", line.message);
  });
  LogTest() { world.log.output = nullptr; }
};

TEST_F(LogTest, LinesGoToTheirLevelAndIntoTheBuffer) {
  world.log.SetStackOf(engine::Log::Level::Warning, engine::Log::Stack::Full);
  Log::Trace("Bundle {0} of {1}", 2, "wheel");
  // A lone argument picks the plain overload, so the braces aren't read as a format.
  Log::Warning("{not a format}");
  Log::WarningWitoutStack("quiet {}", 1);
  Log::WarningIfFail([] { return true; }, "never");
  Log::Write("Warning", "low");
  // Net names no level, so this line goes out as Log.
  Log::Write("Net", "ok");
  const std::string kept =
      "BrannockFramework log started.\nBundle 2 of wheel\n{not a format}\nquiet 1\n[Warning]:  low\n[Net]:  "
      "ok\n";
  EXPECT_EQ(Log::GetBuffer(false), kept);
  EXPECT_EQ(written,
            "Log BrannockFramework log started.\nLog Bundle 2 of wheel\nWarning+stack {not a format}\n"
            "Warning quiet 1\nWarning+stack [Warning]:  low\nLog [Net]:  ok\n");

  for (int i = 1; i <= 101; ++i) Log::Trace("line {}", i);
  EXPECT_TRUE(Log::GetBuffer(false).starts_with("line 2\nline 3\n"));
  EXPECT_TRUE(Log::GetBuffer(true).starts_with("line 101\nline 100\n"));
}

TEST_F(LogTest, TheObjectOfAnErrorIsOnlyShown) {
  Log::Error(world.scenes.Active().AddChild("Label"), "Key is missing");
  EXPECT_TRUE(written.ends_with("Error+stack Key is missing (Label)\n"));
  EXPECT_TRUE(Log::GetBuffer(true).starts_with("Key is missing\n"));
  EXPECT_TRUE(world.TakeErrors().contains("Key is missing"));
}

TEST_F(LogTest, OtherThreadsWriteToo) {
  std::thread([] { Log::Write("Net", "ready"); }).join();
  world.Step(0.1);
  const std::string kept = Log::GetBuffer(true);
  EXPECT_TRUE(kept.starts_with("[Net] #") && kept.contains(":  ready\n")) << kept;
}

TEST_F(LogTest, ExceptionsWaitForTheirReporter) {
  const auto fail = [](const char* message) { return std::make_exception_ptr(Error(message)); };
  std::string reported;
  const auto report = [&](const std::exception_ptr& error, bool sendLocalState) {
    try {
      std::rethrow_exception(error);
    } catch (const Error& caught) {
      reported += fmt::format("{} {}, ", caught.what(), sendLocalState);
    }
  };
  // Errors that had to wait are reported with false, even the first, which was given true. Setting
  // the reporter twice neither repeats them nor doubles the third.
  Log::WriteException(fail("first"), true);
  Log::WriteException(fail("second"));
  for (int i = 0; i < 2; ++i) Log::InitExceptionLogger(report);
  Log::WriteException(fail("third"), true);
  EXPECT_EQ(reported, "first false, second false, third true, ");
}

}  // namespace framework
