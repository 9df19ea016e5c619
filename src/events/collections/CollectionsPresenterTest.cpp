/*
 * Drives the collections presenter against a backend::Server held by the fixture, with time moved
 * on by hand through game.world.Pass. The tests set the number of packs on the server by a
 * command, let the presenter ask, and compare what it and the player's balance then show.
 */
#include <gtest/gtest.h>

#include "CollectionsPresenter.h"
#include "app/player/User.h"
#include "app/services/TestGame.h"

namespace events::collections {
namespace {

struct CollectionsPresenterTest : testing::Test {
  backend::Server server;
  app::TestGame game{server};
  CollectionsPresenter& collections = CollectionsPresenter::Current();

  void Refresh() {
    collections.RequestConfig();
    game.world.Pass(1);
  }
  CollectionsPresenter::Cards UnpackAll() {
    CollectionsPresenter::Cards unpacked;
    // The answer fills the local variable by reference, so time has to pass before it is returned.
    // Without an answer the list stays empty.
    collections.Unpack(true, [&](const auto& cards) { unpacked = cards; });
    game.world.Pass(3);
    return unpacked;
  }
};

// Whoever lets go of them, also a window that is closed, hands them over.
TEST_F(CollectionsPresenterTest, TheCoinsForACardArriveOnceItIsTaken) {
  server.Switch("set collectionPacks 20");
  auto cards = UnpackAll();
  const int64_t before = app::User::Money();
  const auto known =
      std::ranges::find_if(cards, [](const UnpackedCard& card) { return card.entry.compensation > 0; });
  ASSERT_NE(known, cards.end()) << cards.size();
  const int64_t coins = known->entry.compensation;
  // Lets go of all the other cards, so their coins come in first. The balance taken after this
  // contains them, and the last card can be measured alone.
  cards = {*known};
  game.world.Pass(1);
  const int64_t held = app::User::Money();
  EXPECT_GT(held, before);
  cards.clear();
  EXPECT_EQ(app::User::Money(), held + coins);
  app::ServiceProvider::userServices->RequestUserData();
  game.world.Pass(1);
  EXPECT_EQ(app::User::Money(), held + coins) << "as the server has booked it";
}

TEST_F(CollectionsPresenterTest, PacksOfAnyRewardAreKnownAtOnce) {
  Refresh();
  const int packs = collections.Now().packsToUnlock;
  // Counts up from whatever number the server started with, so the test doesn't depend on it.
  server.Switch("set collectionPacks " + std::to_string(packs + 3));
  Refresh();
  EXPECT_EQ(collections.Now().packsToUnlock, packs + 3);
}

TEST_F(CollectionsPresenterTest, NothingIsUnpackedWithoutAPack) {
  server.Switch("set collectionPacks 0");
  EXPECT_TRUE(UnpackAll().empty());
  EXPECT_TRUE(game.world.TakeErrors().contains("Nothing to unpack"));
  EXPECT_EQ(collections.Now().packsToUnlock, 0);
}

}  // namespace
}  // namespace events::collections
