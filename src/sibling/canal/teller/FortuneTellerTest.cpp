/*
 * Runs the fortune teller against a test server and checks that a purchase brings its coins with
 * no one waiting for it, and which reminders a period leads to. Set puts tokens and a period on
 * the server, asks for them and lets time pass, so the new state is there before anything is
 * checked.
 */
#include <gtest/gtest.h>

#include "DwFortuneTeller.h"
#include "app/player/UserServices.h"
#include "app/services/TestGame.h"
#include "notifications/Notification.h"

namespace sibling::canal {
namespace {

using namespace std::chrono;
using notifications::Notification;

struct FortuneTellerTest : testing::Test {
  backend::Server server{{.project = backend::Project::Duskwater}};
  app::TestGame game{server, "duskwater"};
  DwFortuneTeller& teller = DwFortuneTeller::Current();

  // Both arguments are JSON texts. Without the passing second the reply wouldn't have come yet.
  void Set(const std::string& tokens, const std::string& fortunes) {
    server.Switch("set park.tokens " + tokens);
    server.Switch("set park.fortunes " + fortunes);
    teller.RequestConfig();
    game.world.Pass(1);
  }
  // How long before the end of the period the player is called back.
  std::vector<std::string> Reminders() {
    std::vector<std::string> reminders;
    const auto add = [&](const Notification& reminder, notifications::Moment when) {
      if (reminder.name.starts_with("fortune_teller"))
        reminders.push_back(reminder.name + " " +
                            std::to_string(round<hours>(*reminder.expiresOn - when).count()));
    };
    // Collects what would be scheduled through the add callback. The hours are those from the
    // reminder to the end, rounded, so one set 8 hours ahead reads "fortune_teller_8 8".
    Notification::SetNotifications([](auto all) { return all; }, add);
    return reminders;
  }
};

// Whoever has left the booth by the time of the answer has the coins all the same.
TEST_F(FortuneTellerTest, CoinsAreThePlayersWhateverCloses) {
  game.world.Pass(1);
  EXPECT_FALSE(teller.CanMadeNextPrediction());
  EXPECT_ANY_THROW(teller.MakePrediction(nullptr));
  Set(R"({"1":1,"2":1})", "{}");
  ASSERT_TRUE(teller.CanMadeNextPrediction());
  const int64_t before = app::ServiceProvider::userServices->Money();
  // An empty callback stands for a booth that has been closed.
  teller.MakePrediction(nullptr);
  game.world.Pass(2);
  EXPECT_EQ(app::ServiceProvider::userServices->Money(), before + 60);
  // The tokens were just enough for one prediction and are spent.
  EXPECT_FALSE(teller.CanMadeNextPrediction());
}

TEST_F(FortuneTellerTest, CallsPlayersBackWhoKnowHer) {
  game.world.Pass(1);
  const auto period = [&](int told, hours left) {
    const int64_t end = system_clock::to_time_t(notifications::Now() + left);
    return R"({"number":1,"told":)" + std::to_string(told) + R"(,"endAt":)" + std::to_string(end) + "}";
  };
  using List = std::vector<std::string>;
  // Nothing received and no tutorial played, so even 30 hours bring no early reminder; three are
  // open, so no late one either.
  Set("{}", period(0, 30h));
  EXPECT_EQ(Reminders(), List{}) << "who has never been there";
  // One received shows that she is known. Two are still open, which is too many for the late
  // reminder.
  Set("{}", period(1, 10h));
  EXPECT_EQ(Reminders(), List{"fortune_teller_8 8"});
  Set("{}", period(2, 10h));
  EXPECT_EQ(Reminders(), (List{"fortune_teller_8 8", "fortune_teller_4 4"}));
  // Six hours are too few for the early reminder but enough for the late one.
  Set("{}", period(2, 6h));
  EXPECT_EQ(Reminders(), List{"fortune_teller_4 4"});
  Set("{}", period(3, 30h));
  EXPECT_EQ(Reminders(), List{});
}

}  // namespace
}  // namespace sibling::canal
