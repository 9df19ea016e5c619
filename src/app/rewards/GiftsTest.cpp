/*
 * Plays gifts of the operators and gifts for links against a test server, and compares what the
 * player sees with what the server has booked. Ui logs windows, messages and refreshes and claims
 * each gift at once, while SlowUi keeps the claim until the test calls it. Start makes the game
 * and puts Ui in place, so it must run before a test touches the game.
 */
#include "AdminBonusController.h"
#include "DeepLinkReward.h"
#include "IRewardsUI.h"
#include "app/features/TestDeepLink.h"
#include "app/player/User.h"
#include "app/services/TestGame.h"
#include "framework/device/AndroidJava.h"

namespace app {
namespace {

// A player who takes each gift at once.
struct Ui : IRewardsUI {
  void ShowBonus(Bonus::Link bonus, std::function<void(const engine::Vector3&)> onClaim) override {
    log += bonus->message + "(" + std::to_string(bonus->money) + ") ";
    onClaim({});
  }
  void ShowMessage(const std::string& text) override { log += text; }
  // Fly keeps its default, which lands at once, so a flying reward shows up in the log just by its
  // refresh.
  void Refresh(ResourceType type) override { log += "refresh" + std::string(engine::NameOf(type)) + " "; }

  std::string log;
};

struct GiftsTest : testing::Test {
  backend::Server server;
  std::unique_ptr<TestGame> game;
  std::shared_ptr<Ui> ui = std::make_shared<Ui>();

  // The server gets the experience before the game is made from it; 0 gives a player who has never
  // played.
  void Start(int exp) {
    server.Switch("set exp " + std::to_string(exp));
    game = std::make_unique<TestGame>(server);
    IRewardsUI::SetCurrent(ui);
  }
  // What the player sees within a second.
  std::string Pass() {
    game->world.Pass(1);
    // Empties the log too, so each call returns only what is new since the last one.
    return std::exchange(ui->log, "");
  }
  // Notes the coins on screen before asking the server for its own count: if the two differ, a
  // gift was counted twice or not at all. The player starts with 10'000, so 500 more must give
  // 10'500.
  void ExpectServersMoney(int64_t more) {
    const int64_t shown = User::Money();
    ServiceProvider::userServices->RequestUserData();
    game->world.Pass(1);
    EXPECT_EQ(User::Money(), shown);
    EXPECT_EQ(shown, 10'000 + more);
  }
};

TEST_F(GiftsTest, OfTheOperatorsArePaidOnce) {
  server.Switch(R"(set adminBonus {"money":500,"x2Exp":60,"fwUpgrades":1,"message":"Sorry!"})");
  Start(10);
  // The second round has a new controller but sees nothing, since the first claim has used up the
  // gift. The refreshes come in the order of CompleteReward's table.
  for (const auto seen : {"Sorry!(500) refreshCoins refreshWOFUp refreshX2Exp ", ""}) {
    auto& controller = game->world.Root().AddChild("gifts").Add<AdminBonusController>();
    EXPECT_TRUE(controller.InProgress());
    EXPECT_EQ(Pass(), seen);
    EXPECT_FALSE(controller.InProgress());
  }
  ExpectServersMoney(500);
}

TEST_F(GiftsTest, WhoHasNeverPlayedGetsNone) {
  server.Switch(R"(set adminBonus {"money":500})");
  Start(0);
  auto& controller = game->world.Root().AddChild("gifts").Add<AdminBonusController>();
  EXPECT_EQ(Pass(), "");
  EXPECT_FALSE(controller.InProgress());
}

TEST_F(GiftsTest, ForALinkComeOnceARun) {
  Start(10);
  std::string link = "velmoraslots://promo/welcome";
  // The receiver holds link by reference, so changing the string below changes what the game finds
  // next.
  framework::AndroidJava::SetReceiver([&](const auto&, const auto&, const auto&) { return link; });
  const auto comeBack = [this] {
    game->world.Pause(true);
    game->world.Pause(false);
    return Pass();
  };
  DeepLinkReward::Process();
  EXPECT_EQ(Pass(), "A gift for you(1000) refreshCoins ");
  EXPECT_EQ(comeBack(), "");
  // The slash makes a new text for the game, but the server knows the gift and answers with an
  // error. That answer uses up the new link as well, so the next return is silent.
  link += "/";
  EXPECT_EQ(comeBack(), "You have had this gift already.");
  EXPECT_EQ(comeBack(), "");
  ExpectServersMoney(1000);
  link = "no link";
  EXPECT_NO_THROW(DeepLinkReward::Process());
  EXPECT_NE(game->world.TakeErrors(), "");

  game->world.Root().AddChild("test").Add<TestDeepLink>();
  game->world.Pass(2);
  EXPECT_EQ(Pass(), "A gift for you(1000) refreshCoins ");
}

TEST_F(GiftsTest, ForALinkCountThoughTheAnswerGetsLost) {
  Start(10);
  // The coins are booked but the answer never arrives, so no window opens; RefreshUserData has to
  // bring in the 1000.
  server.Switch("lose deepLink.track");
  DeepLinkReward::TestLink("velmoraslots://promo/welcome");
  Pass();
  EXPECT_NE(game->world.TakeErrors(), "");
  ExpectServersMoney(1000);
}

// A player who leaves a gift waiting.
struct SlowUi : IRewardsUI {
  void ShowBonus(Bonus::Link, std::function<void(const engine::Vector3&)> onClaim) override {
    claim = std::move(onClaim);
  }
  std::function<void(const engine::Vector3&)> claim;
};

TEST_F(GiftsTest, ForALinkAreShownOnceWhateverComesBeforeTheButton) {
  Start(10);
  const auto slow = std::make_shared<SlowUi>();
  IRewardsUI::SetCurrent(slow);
  int64_t coins = 0;
  for (const std::string promo : {"welcome", "friends"}) {
    DeepLinkReward::TestLink("velmoraslots://promo/" + promo);
    Pass();
    // Only the second gift has new user data arriving between window and button. Both must count
    // once: 1000, then 2000.
    if (promo == "friends") ServiceProvider::userServices->RequestUserData();
    Pass();
    slow->claim({});
    ExpectServersMoney(coins += 1000);
  }
}

}  // namespace
}  // namespace app
