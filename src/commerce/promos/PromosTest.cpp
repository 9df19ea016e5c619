/*
 * Runs the offers against a test server and a whole test game, from the question for an offer to
 * the answer its asker gets. The fixture keeps one server through restarts, so what a test
 * switches on it lasts into the next game. Other tests raise the shop's signals directly or read a
 * reply without any request.
 */
#include "PromosWithTimerPresenter.h"
#include "app/features/FeatureManagersContainer.h"
#include "app/player/UserServices.h"
#include "app/services/TestGame.h"
#include "lobby/LobbyPromoController.h"
#include "ui/windows/WindowManager.h"

namespace commerce {
namespace {

using namespace engine;

// A player who has spun often enough to be made offers, in a new run of the game.
struct PromosTest : testing::Test {
  // Declared before the game, so it is destroyed after it.
  backend::Server server;
  std::unique_ptr<app::TestGame> game;
  std::string log;

  PromosTest() {
    game = std::make_unique<app::TestGame>(server);
    server.Switch("set offers.spins 25");
    server.Switch("set exp 10");
    Restart();
  }
  void Restart() {
    // The old game goes first; make_unique alone would build the new one while the old still
    // lived.
    game.reset();
    game = std::make_unique<app::TestGame>(server);
    game->world.scenes.Active().AddChild("Lobby").Add<lobby::LobbyPromoController>();
    ui::WindowManager::Current().AllowOpenWindows(true);
  }
  // Whether a window was to open for it; the game may wait for the answer, so there has to be one.
  std::string Ask(const std::string& event) {
    // "none" remains if the callback never comes, which tells a lost answer from the refusal
    // "nothing".
    std::string answer = "none";
    app::User::GetPromos(event, "here", [&](bool isShown) { answer = isShown ? "shown" : "nothing"; });
    // This is well beyond the 5 seconds that an offer waits for the shop and the 2 it waits after
    // other windows.
    game->world.Pass(40);
    // A window left open or queued would make WaitForRest() give up the next offer.
    ui::WindowManager::Current().CancelWindow(ui::WindowType::PromosWindow);
    return answer;
  }
};

TEST_F(PromosTest, EveryQuestionForAnOfferEnds) {
  const struct {
    const char* server;
    const char* event;
    // The cases run in order on one server and one game, and build on each other: the end of the
    // starter offer and level 40 hold for the later ones.
    const char* expected;
  } cases[] = {{"ok", "login", "nothing"},  // while the offer for new players stands
               {"set offers.starterEnd 1", "login", "shown"},
               {"ok", "login", "nothing"},  // once a day
               {"ok", "no_coins", "shown"},
               {"ok", "get_bonus", "nothing"},
               {"ok", "level_up", "nothing"},  // this level opens a slot
               {"set level 40", "level_up", "shown"},
               {"fail purchase.promos 500", "no_coins", "nothing"},
               {"break purchase.promos", "no_coins", "nothing"}};
  for (const auto& [trouble, event, expected] : cases) {
    SCOPED_TRACE(std::string(trouble) + " " + event);
    server.Switch(trouble);
    EXPECT_EQ(Ask(event), expected);
    EXPECT_FALSE(app::User::PromoInProgress());
    // The failing cases log errors on purpose, so these are taken before the next case.
    game->world.TakeErrors();
  }
}

TEST_F(PromosTest, AnOfferForNewPlayersIsSoldOnceToEach) {
  const auto& offers = *app::ServiceProvider::featureManagersContainer->Get<PromosWithTimerPresenter>();
  const auto& shop = app::IPurchases::Current();
  EXPECT_TRUE(offers.HasPromo());
  // Another product's purchase leaves the offer standing; only its own ends it.
  game->world.Raise(shop.OnPurchaseSuccess, "coins_1");
  EXPECT_TRUE(offers.HasPromo());
  game->world.Raise(shop.OnPurchaseSuccess, "promo_starter");
  EXPECT_FALSE(offers.HasPromo());
  const auto& user = *app::ServiceProvider::userServices;
  game->world.Raise(user.OnUserInitialized, user.CurrentProfile());  // as another player
  game->world.Pass(2);
  EXPECT_TRUE(offers.HasPromo());
}

TEST_F(PromosTest, AnOfferThatCannotBeSoldIsLeftOut) {
  // The first offer names a product that the shop doesn't know and the second names none, so only
  // the third remains.
  const framework::JsonObject reply(R"({"promos": [
    {"id": 1, "purchases": [{"productId": "unknown"}]}, {"id": 2, "purchases": [{"coins": 5}]},
    {"id": 3, "purchases": [{"productId": "coins_1", "price": 1}]}]})");
  const auto found = reply.ToObject<Promos>();
  game->world.TakeErrors();
  ASSERT_EQ(found.promos.size(), 1u);
  EXPECT_EQ(found.promos[0].id, 3);
  // PromoData::OnRead() replaces the price with the shop's own text, whatever the reply's 1 says.
  EXPECT_EQ(found.promos[0].purchases[0].localizedPrice, "$1.99") << "the shop knows better";
}

TEST_F(PromosTest, WithoutAShopThereAreNoOffers) {
  server.Switch("fail purchase.configuration 500");
  // The shop's configuration has to fail for a new game, since the first one started before the
  // switch.
  Restart();
  // FindPromos() gives up on the shop after its patience, and the asker still hears "nothing".
  EXPECT_EQ(Ask("no_coins"), "nothing");
  game->world.TakeErrors();
}

}  // namespace
}  // namespace commerce
