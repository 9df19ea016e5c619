/*
 * Follows log lines through ExceptionLogger to a sender that notes their messages, and checks
 * masking, thinning, the filter for warnings and the order of sending. The static helpers are then
 * checked on their own.
 */
#include "ExceptionLogger.h"
#include "Log.h"
#include "engine/TestWorld.h"
#include "framework/spare/log/QueueExceptionSender.h"
#include "framework/values/Errors.h"

namespace framework {
namespace {

struct Sender : QueueExceptionSender {
  bool IsReadyToSend() override { return true; }
  void Send(const JsonObject& data) override {
    messages += data.GetString("message") + " ";
    // Comes back to the logger in the middle of a report, and must not lead to another one.
    Log::Error("trouble while reporting");
  }
  void Finish() { OnSendComplete(); }
  std::string messages;
};

TEST(ExceptionLoggerTest, ReportsEachErrorOnceAndInTurn) {
  engine::TestWorld world;
  const auto sender = std::make_shared<Sender>();
  ExceptionLogger logger(sender, "1.2.3", 1, 60, std::make_shared<DefLogFilter>());
  // The limit is 1 in 60 seconds, so only the first of the three is sent.
  for (int i = 0; i < 3; ++i) world.log.Write(engine::Log::Level::Error, "sid=a1");
  Log::Trace("nothing");
  Log::Warning("nothing");
  Log::Warning("An error inside a tween callback was silently taken care of");
  world.Step(1);
  // The warning isn't sent yet: it waits until Finish completes the first report.
  EXPECT_EQ(sender->messages, "sid=... ");
  sender->Finish();
  EXPECT_TRUE(sender->messages.starts_with("sid=... An error inside")) << sender->messages;
  logger.Dispose();
  world.TakeErrors();

  using enum engine::Log::Level;
  EXPECT_EQ(ExceptionLogger::CalcThinnerTag("a", "place", Error),
            ExceptionLogger::CalcThinnerTag("b", "place", Error));
  EXPECT_NE(ExceptionLogger::CalcThinnerTag("a", "", Error), ExceptionLogger::CalcThinnerTag("b", "", Error));
  EXPECT_EQ(ExceptionLogger::SupportedAlphaTextures(), "RGBA32, RGBA4444, ETC2_RGBA8, ASTC_4x4, ETC2_RGBA8");
  EXPECT_THROW(ExceptionLogger(nullptr, "1", 1, 60, nullptr), ArgumentNullError);
}

}  // namespace
}  // namespace framework
