/*
 * Plays the VIP status and the VIP room in a whole game against a backend server that runs within
 * the test. Switch changes what the server holds, and the game learns of it with its next request,
 * so most steps switch, ask and then let the world's own time pass. Windows are not looked at on a
 * screen: Opens asks the window manager whether one is due and cancels it, so that the next check
 * sees only what came after.
 */
#include "VipStatusLobbyController.h"
#include "app/player/UserServices.h"
#include "app/services/TestGame.h"
#include "backend/TestClient.h"
#include "commerce/vip_room/VipRoomPresenter.h"
#include "engine/platform/Preferences.h"
#include "ui/windows/WindowManager.h"

namespace commerce {
namespace {

using engine::Preferences;
using ui::WindowType;

struct VipTest : testing::Test {
  backend::Server server;
  // Declared after the server, so that the game is destroyed first and has its server to the end.
  std::unique_ptr<app::TestGame> game = std::make_unique<app::TestGame>(server);

  void Ask(app::IEventPresenter& presenter) const {
    presenter.RequestConfig();
    game->world.Pass(1);
  }
  int64_t Money() const {
    // Asks the server anew, so the sum includes what was paid since the last request.
    app::ServiceProvider::userServices->RequestUserData();
    game->world.Pass(1);
    return app::ServiceProvider::userServices->Money();
  }
  // Whether the player is to see it; it is forgotten then.
  static bool Opens(WindowType type) {
    ui::WindowManager& windows = ui::WindowManager::Current();
    const bool opens = windows.WillOpenWindow(type);
    windows.CancelWindow(type);
    return opens;
  }
};

TEST_F(VipTest, TheBonusIsPaidOnceADayAndLastsLongerThanTheStatus) {
  VipStatusPresenter& vip = VipStatusPresenter::Current();
  const int64_t before = Money(), now = int64_t(game->world.Now().utc);
  // There is neither status, bonus nor sale yet, so the plain offer is what fits.
  vip.OpenWindow();
  EXPECT_TRUE(Opens(WindowType::BuyVipStatusWindow));
  EXPECT_EQ(Preferences::GetInteger("VipWasActivated"), 0);

  server.Switch("set vip.until " + std::to_string(now + 100));
  Ask(vip);
  EXPECT_TRUE(vip.IsVip() && vip.IsBonusReady());
  // The status was set to last 100 seconds, so 110 more are past its end, while the bonus remains.
  game->world.Pass(110);
  Ask(vip);
  EXPECT_TRUE(!vip.IsVip() && vip.IsBonusReady());
  EXPECT_EQ(Preferences::GetInteger("VipWasActivated"), 1) << "there is still something to claim";
  vip.OpenWindow();
  EXPECT_TRUE(Opens(WindowType::VipStatusWindow));

  int claimed = 0, refused = 0;
  // The first claim is paid and the second refused, which is why the money grows by 50'000 and not
  // by 100'000.
  for (int i = 0; i < 2; ++i) {
    vip.TakeReward([&](const auto&) { ++claimed; }, [&](const std::string&) { ++refused; });
    game->world.Pass(1);
  }
  EXPECT_EQ(claimed, 1);
  EXPECT_EQ(refused, 1);
  EXPECT_TRUE(game->world.TakeErrors().contains("VIP bonus is not ready"));
  EXPECT_EQ(Money(), before + 50'000);
  // With the bonus claimed as well, nothing is left of the status and the stored value goes to 0.
  EXPECT_EQ(Preferences::GetInteger("VipWasActivated"), 0);

  server.Switch("set vip.nextBonusAt 0");
  Ask(vip);
  EXPECT_TRUE(vip.IsBonusReady());
  server.Switch("lose vip.bonusClaim");
  vip.TakeReward(nullptr, nullptr);
  // Long enough for the claim to fail and for the state that TakeReward then requests to arrive.
  game->world.Pass(20);
  EXPECT_FALSE(vip.IsBonusReady()) << "it was paid, though the answer is lost";
  // The lost answer has left errors of its own, which are expected here.
  game->world.TakeErrors();
}

TEST_F(VipTest, TheRoomOpensOnceToWhoeverHasTheCoins) {
  VipRoomPresenter& room = VipRoomPresenter::Current();
  EXPECT_FALSE(room.IsAvailable());
  EXPECT_EQ(room.MoneyToUnlock(), 500'000);
  Ask(room);
  EXPECT_FALSE(Opens(WindowType::VipRoomAvailableWindow));
  // Exactly the sum that MoneyToUnlock names, so the coins are no longer what is missing.
  server.Switch("set money 500000");
  Ask(room);
  EXPECT_FALSE(room.IsAvailable()) << "its slots aren't in sight yet";
  server.Switch("set level 10");
  Ask(room);
  EXPECT_TRUE(room.IsAvailable());
  EXPECT_TRUE(Opens(WindowType::VipRoomAvailableWindow));
  // Once unlocked, the room stays open with 5 coins left, and isn't announced a second time.
  server.Switch("set money 5");
  Ask(room);
  EXPECT_TRUE(room.IsAvailable());
  EXPECT_FALSE(Opens(WindowType::VipRoomAvailableWindow));

  // Another account has to earn it anew.
  backend::TestClient other(server.Url(), "other");
  other.CreateUser();
  app::ServiceProvider::userServices->UpdateUserIdAndTokenAsync(other.user["uid"].Text(),
                                                                other.user["token"].Text(), nullptr, nullptr);
  game->world.Pass(5);
  EXPECT_FALSE(room.IsAvailable());
  EXPECT_EQ(room.MoneyToUnlock(), 500'000);
}

TEST(VipOnIslandsTest, TheStatusOpensTheRoomForAsLongAsItLasts) {
  backend::Server server{{.seed = 1, .project = backend::Project::Cobbleton}};
  app::TestGame game(server, "cobbleton");
  VipRoomPresenter& room = VipRoomPresenter::Current();
  std::vector<bool> news;
  const engine::Connection tile =
      room.OnAvailabilityChanged.Connect([&] { news.push_back(room.IsAvailable()); });
  server.Switch("set vip.until " + std::to_string(int64_t(game.world.Now().utc) + 100));
  VipStatusPresenter::Current().RequestConfig();
  game.world.Pass(1);
  EXPECT_EQ(news, std::vector{true});
  // Nobody asks here: the presenter's own wait notices the end of the status and requests the
  // state that shuts the room.
  game.world.Pass(110);
  EXPECT_EQ(news, (std::vector{true, false})) << "whatever scene the player is in";
}

TEST(VipOnIslandsTest, WhoIsLetInByTheStatusIsNotToldThatTheRoomIsOpen) {
  backend::Server server{{.seed = 1, .project = backend::Project::Cobbleton}};
  app::TestGame game(server, "cobbleton");
  VipRoomPresenter::Current().RequestConfig();
  server.Switch("set vip.until 99999999999");
  VipStatusPresenter::Current().RequestConfig();
  game.world.Pass(1);
  // The room is reported as open to a player whom the status already lets in, so there is nothing
  // to announce.
  VipRoomPresenter::Current().Open({.available = true});
  EXPECT_FALSE(ui::WindowManager::Current().WillOpenWindow(WindowType::VipRoomAvailableWindow));
}

// A slot may ask for the offer long after the sale began.
TEST_F(VipTest, OnlyASaleThatRunsIsOffered) {
  auto& slot = game->world.scenes.Active().Add<VipStatusWindowInSlotProcessor>();
  game->world.Pass(1);
  // The component looks for a slot to join when it starts, and this scene has none. The error is
  // taken here, and ApplyState is called by hand below.
  EXPECT_TRUE(game->world.TakeErrors().contains("has no slot to join"));
  const auto state = std::make_shared<app::IExtraContainer>();
  state->extra = {{"windows", framework::JsonArray{"BuyVipStatusDiscountWindow"}}};
  const auto offers = [&](const std::string& change) {
    server.Switch("set vip." + change);
    slot.ApplyState({.machine = nullptr, .spin = state, .parameters = nullptr});
    game->world.Pass(1);
    return Opens(WindowType::BuyVipStatusDiscountWindow);
  };
  // A sale until second 1 is long over, though the slot still asks for its window.
  EXPECT_FALSE(offers("saleUntil 1"));
  EXPECT_TRUE(offers("saleUntil 99999999999"));
  // The sale set in the line before still runs, so it is the status alone that holds the offer
  // back.
  EXPECT_FALSE(offers("until 99999999999")) << "it was bought";
}

TEST_F(VipTest, ARoomThatWasOpenIsNoNewsAtTheNextStart) {
  server.Switch("set level 10");
  server.Switch("set money 500000");
  Ask(VipRoomPresenter::Current());
  Opens(WindowType::VipRoomAvailableWindow);
  // The old game has to go first: the assignment alone would build the new one while the old one
  // still lived.
  game.reset();
  game = std::make_unique<app::TestGame>(server);
  // Nothing is asked for here, so the room must be known as open from the start of the game.
  EXPECT_TRUE(VipRoomPresenter::Current().IsAvailable());
  EXPECT_FALSE(Opens(WindowType::VipRoomAvailableWindow));
}

}  // namespace
}  // namespace commerce
