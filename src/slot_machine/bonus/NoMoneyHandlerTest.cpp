/*
 * Runs the whole chain against a test server, with fake offers that log their names, so that a
 * test compares the order as one string. Refuse plays one refused spin and returns what came.
 * Calls within a test build on each other, because the server keeps the fact that the player has
 * been without coins. Flags of the fake choose what happens, such as a purchase or a bank that
 * fails.
 */
#include "INoMoneyOffers.h"
#include "NoMoneyHandler.h"
#include "app/player/User.h"
#include "app/services/TestGame.h"
#include "engine/touch/TouchItem.h"
#include "framework/scene/LoadScene.h"
#include "slot_machine/machine/TestMachine.h"

namespace slot_machine {
namespace {

// Writes down what comes. Each window closes at once.
struct Offers : engine::Object, INoMoneyOffers, app::IOffersToUser {
  void TryOpenPiggyBank(Next next) override { Show("pig", next); }
  void ShowBank(const std::string& source, Next next) override {
    if (bankFails) throw std::runtime_error("no bank");
    // Set before Show calls next, so that the stop test already sees the purchase when the chain
    // goes on.
    isRich = buysInBank;
    Show(source, next);
  }
  bool IsInited() const override { return true; }
  void GetPromos(const std::string& eventId, const std::string&, std::function<void(bool)> onFinish,
                 std::function<void(bool)> promoResult) override {
    // Reports the promo as shown, which makes the chain wait for promoResult.
    onFinish(true);
    Show(eventId, [=] { promoResult(false); });
  }
  void PromoteEmail(Next next) override { Show("email", next); }
  void PromoteGameId(Next next) override { Show("id", next); }
  bool TryShowVideoAd(const std::string&) override {
    log += "ad ";
    return true;
  }
  bool IsVideoAdOpen() const override { return isAdOpen; }
  void Show(const std::string& name, const Next& next) {
    log += name + " ";
    next();
  }

  std::string log;
  bool bankFails = false;
  bool buysInBank = false;
  bool isRich = false;
  bool isAdOpen = false;
};

class Loader : public framework::SceneLoaderComponent {
 public:
  void StartLoadScene() override { isLoading = true; }
  bool isLoading = false;
  DESCRIBE(Loader, (SceneLoaderComponent))
};

struct NoMoneyHandlerTest : testing::Test {
  backend::Server server;
  app::TestGame game{server};
  engine::TestWorld& world = game.world;
  TestMachine& machine = TestMachine::Make(world);
  std::shared_ptr<Offers> offers = std::make_shared<Offers>();

  NoMoneyHandlerTest() {
    INoMoneyOffers::SetCurrent(offers);
    app::User::UseOffers(offers.get());
    world.scenes.Active().name = "Slot";
  }
  void TakeFreeCoins() {
    // Puts the hourly bonus far into the future, so that it gives no reason to go to the lobby and
    // the chain can reach the ad.
    server.Switch("set hourlyBonus.readyAt 9999999999");
  }
  // What the player sees after a spin that they can't pay for.
  std::string Refuse() {
    int ends = 0;
    NoMoneyHandler::Current().HandleNoMoney(
        &machine, [this] { return !offers->isRich; }, [&] { ++ends; });
    // Has to cover the 1.5 seconds of reading and the answers of the server. The end must then
    // have come exactly once, neither lost nor doubled.
    world.Pass(5);
    EXPECT_EQ(ends, 1);
    return std::exchange(offers->log, "");
  }
};

TEST_F(NoMoneyHandlerTest, OffersFollowEachOtherUntilThePlayerCanSpin) {
  TakeFreeCoins();
  EXPECT_EQ(Refuse(), "pig bank.Slot.no_money no_coins email id ad ");
  // The bank has moved behind the promo, as the first run left its mark on the server.
  EXPECT_EQ(Refuse(), "pig no_coins bank.Slot.no_money email id ad ");
  offers->buysInBank = true;
  EXPECT_EQ(Refuse(), "pig no_coins bank.Slot.no_money ");
}

TEST_F(NoMoneyHandlerTest, GoesToTheLobbyForFreeCoins) {
  // Free coins wait this time, so the run ends before the ad even without a button.
  EXPECT_EQ(Refuse(), "pig bank.Slot.no_money no_coins email id ") << "there is no way to the lobby yet";
  engine::SceneObject& button = world.Root().AddChild("back");
  button.tag = "LobbyButton";
  button.Add<engine::TouchItem>();
  Loader& loader = button.Add<Loader>();
  // The same refusal is played with and without an open ad, so only the ad can explain the
  // difference.
  offers->isAdOpen = true;
  Refuse();
  EXPECT_FALSE(loader.isLoading);
  offers->isAdOpen = false;
  Refuse();
  EXPECT_TRUE(loader.isLoading);
}

TEST_F(NoMoneyHandlerTest, LeavesAPlayerAloneWhoHasLeftTheSlot) {
  engine::SceneObject& button = world.Root().AddChild("back");
  button.tag = "LobbyButton";
  button.Add<engine::TouchItem>();
  Loader& loader = button.Add<Loader>();
  server.Switch("delay * 1");
  int ends = 0;
  NoMoneyHandler::Current().HandleNoMoney(
      &machine, [] { return true; }, [&] { ++ends; });
  // Goes while the first step is still waiting. The empty reference stops the chain, and the end
  // is reported all the same.
  machine.Owner().Destroy();
  world.Pass(5);
  EXPECT_FALSE(loader.isLoading);
  EXPECT_EQ(ends, 1);
}

TEST_F(NoMoneyHandlerTest, AlsoEndsWhenAnOfferFailsAndAfterAReset) {
  TakeFreeCoins();
  offers->bankFails = true;
  // The bank throws before it logs, so only its name is missing.
  EXPECT_EQ(Refuse(), "pig no_coins email id ad ");
  EXPECT_EQ(world.TakeErrors(), "no bank\n");

  app::ServiceProvider::Reset();
  world.Pass(5);
  // With requests failing, the error callbacks have to carry the chain on to the ad.
  server.Switch("fail * 500");
  EXPECT_EQ(Refuse(), "pig no_coins email id ad ");
  world.TakeErrors();
}

}  // namespace
}  // namespace slot_machine
