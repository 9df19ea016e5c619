/*
 * Checks on the local server when the stamp and reward windows would open. The fixture starts the
 * event and brings in a player with one stamp; Show() then changes the card on the server,
 * requests it and lets half a second pass for the reply. Opens() also cancels the window it asks
 * about, so the next expectation sees only what came later.
 */
#include <gtest/gtest.h>

#include "CashbackPresenter.h"
#include "app/services/TestGame.h"
#include "ui/windows/WindowManager.h"

namespace events::cashback {
namespace {

using enum ui::WindowType;

// A card for stamps on the real local server.
struct CashbackTest : testing::Test {
  backend::Server server{{.seed = 1, .slots = "content/slots/Starter.json"}};
  app::TestGame game{server};
  CashbackPresenter& card = TheEvent();

  CashbackTest() {
    server.Switch("set events.cashback 864000");
    card.RequestConfig();
    game.world.Pass(0.5);
    // The card counts as unseen from here, so the stamp of Show(1) isn't celebrated.
    card.OnPlayerChanged();
    Show(1);
  }
  ~CashbackTest() { game.world.TakeErrors(); }

  void Show(int stamps, bool canCollect = false) {
    server.Switch("set running.cashback.stamps " + std::to_string(stamps));
    if (canCollect) server.Switch(R"(set cashback {"stamps":4,"money":5000})");
    card.RequestConfig();
    game.world.Pass(0.5);
  }
  // Whether it would open now; it doesn't any more.
  static bool Opens(ui::WindowType window) {
    const bool opens = ui::WindowManager::Current().WillOpenWindow(window);
    ui::WindowManager::Current().CancelWindow(window);
    return opens;
  }
};

TEST_F(CashbackTest, CelebratesNewStampsOnly) {
  EXPECT_FALSE(Opens(CashbackStampWindow)) << "nobody has seen the card before";
  Show(2);
  EXPECT_TRUE(Opens(CashbackStampWindow));
  Show(2);
  EXPECT_FALSE(Opens(CashbackStampWindow));
  Show(0);
  EXPECT_FALSE(Opens(CashbackStampWindow)) << "a new card";
  card.OnPlayerChanged();
  // 3 is more than the 0 before, and would be celebrated if the change of player hadn't come
  // between.
  Show(3);
  EXPECT_FALSE(Opens(CashbackStampWindow)) << "another player's";
  EXPECT_FALSE(Opens(CashbackRewardWindow));
}

TEST_F(CashbackTest, AClaimThatFailsIsOfferedAgainOnlyLater) {
  Show(0, true);
  EXPECT_TRUE(Opens(CashbackRewardWindow));
  server.Switch("fail cashBack.claimMoney 500");
  engine::Tasks tasks;
  tasks.Run(card.Claim(&game.world.Root().AddChild("Button")));
  game.world.Pass(2);
  // The coins are still there, but the claim was marked before its request failed.
  EXPECT_FALSE(Opens(CashbackRewardWindow)) << "the player couldn't get out of it";
  card.OfferReward();
  game.world.Pass(0.1);
  EXPECT_TRUE(Opens(CashbackRewardWindow));
}

}  // namespace
}  // namespace events::cashback
