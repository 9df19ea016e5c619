/*
 * Plays the hunt against the server's own code and compares what both make of it. The rules tests
 * give the same digs to a backend meadow and to the client's state, or read single figures and
 * levels from JSON. The other tests share a fixture: they change the server by Switch, let world
 * time pass so that requests and replies can run, and then look at the presenter, the inventory
 * and the money. What is checked before time passes is the client's own forecast; what is checked
 * afterwards may hold the server's answer.
 */
#include <gtest/gtest.h>

#include <algorithm>
#include <random>

#include "IHuntGames.h"
#include "TreasureHuntPromo.h"
#include "TreasureHuntWindow.h"
#include "app/player/UserServices.h"
#include "app/services/TestGame.h"
#include "backend/commands/Meadow.h"
#include "events/inventory/InventoryPresenter.h"
#include "ui/windows/WindowManager.h"

namespace events::treasure_hunt {

using framework::JsonObject;

namespace {

// Goes row by row, x running fastest. The width is taken from the first row, which is touched only
// when there is a row at all, so an empty map gives an empty list.
std::vector<Cell> CellsOf(const TreasureHuntEventLevel& level) {
  std::vector<Cell> cells;
  for (int y = 0; y < int(level.map.size()); ++y)
    for (int x = 0; x < int(level.map[0].size()); ++x) cells.push_back({x, y});
  return cells;
}

// The server's state as its client reads it.
TreasureHuntEventConfig Read(const backend::Meadow& meadow, const std::map<int, int>& icons) {
  JsonObject config(R"({"exp": {"need": 1}, "minigames": []})");
  config.Set("level", JsonObject(backend::Json(meadow.Write()).Write()));
  auto games = config.GetArray("minigames");
  // The rows go in through games after it was taken from config, so this relies on both meaning
  // the same array. The map hands out its ids in ascending order, which keeps the rows in the same
  // order for each comparison.
  for (const auto& [id, count] : icons) games.Add(JsonObject{{"id", id}, {"count", count}, {"target", 3}});
  return config.ToObject<TreasureHuntEventConfig>();
}

// Both states must hold a level, as it is read here without a check.
void ExpectSame(const TreasureHuntEventConfig& ours, const TreasureHuntEventConfig& servers) {
  const TreasureHuntEventLevel &a = *ours.level, &b = *servers.level;
  EXPECT_EQ(a.map, b.map);
  EXPECT_EQ(a.tasks, b.tasks);
  EXPECT_EQ(a.misses, b.misses);
  EXPECT_EQ(a.bonus, b.bonus);
  EXPECT_EQ(a.openedCells, b.openedCells);
  EXPECT_EQ(a.levelReward.coins, b.levelReward.coins);
  EXPECT_EQ(a.levelFinished, b.levelFinished);
  EXPECT_EQ(ours.minigames, servers.minigames);
}

// The player sees what their own game makes of a step, and is paid what the server makes of it.
TEST(TreasureHuntRulesTest, AThousandLevelsEndAsTheyDoOnTheServer) {
  engine::TestWorld world;
  // The fixed seed brings the same meadows and the same order of digging in each run, so a failure
  // can be repeated.
  std::mt19937_64 random(7);
  // Ends with the first level that fails; otherwise one wrong rule would be reported hundreds of
  // times.
  for (int i = 0; i < 1000 && !testing::Test::HasFailure(); ++i) {
    // The first argument runs from 1 to 8 and starts over: i = 7 gives 8, i = 8 gives 1 again.
    backend::Meadow meadow(1 + i % 8, 10, random);
    // Row 100 begins with 0 to 3 icons. With i = 3 it is already full, as Read sets a target of 3.
    std::map<int, int> icons{{100, i % 4}, {101, 0}, {102, 2}};
    TreasureHuntEventConfig ours = Read(meadow, icons);
    std::vector<Cell> cells = CellsOf(*ours.level);
    std::ranges::shuffle(cells, random);
    int64_t paid = 0, expected = 0;
    for (const Cell cell : cells) {
      if (ours.level->levelFinished) break;
      // A cell that our own copy shows as open is left out on both sides, so Dig and AfterStep get
      // the same cells in the same order.
      if (ours.level->At(cell) != CLOSED_ID) continue;
      const auto [content, coins] = meadow.Dig({cell.x, cell.y});
      paid += coins;
      // The test keeps the server's rows itself: content that is one of the three ids raises its
      // count, anything else leaves the rows alone.
      if (icons.contains(content)) ++icons[content];
      ours = ours.AfterStep(cell);
      // Every fiftieth level, 20 of the 1000, is compared after each step, which tells where the
      // two part. The others are compared only at their end.
      if (i % 50 == 0) ExpectSame(ours, Read(meadow, icons));
    }
    ExpectSame(ours, Read(meadow, icons));
    EXPECT_TRUE(ours.level->levelFinished);
    // Paid is the sum of what Dig returned step by step, expected the sum of the rewards in our
    // own tasks. A figure paid twice, or not at all, makes them differ.
    for (const TreasureHuntTaskProgress& task : ours.level->tasks) expected += task.reward;
    EXPECT_EQ(paid, expected);
  }
}

// A figure of three columns and two rows, an L:  1 1 1
//                                                1 0 0
TEST(TreasureHuntRulesTest, FiguresLieAsTheyAreTurned) {
  // The index is the rotation, in quarter turns clockwise. An odd one swaps width and height, so
  // the figure of 3 by 2 becomes one of 2 by 3.
  const std::vector<std::vector<std::string>> turned{
      {"111", "100"}, {"11", "01", "01"}, {"001", "111"}, {"10", "10", "11"}};
  for (int rotation = 0; rotation < 4; ++rotation) {
    // The start is x = 1, y = 2 and stays the upper left corner of the turned figure. After one
    // quarter the cells (1,2), (2,2), (2,3) and (2,4) belong to it, while (1,3) and (1,4) are
    // empty.
    const auto task = JsonObject{{"rotation", rotation},
                                 {"start", framework::JsonArray{1, 2}},
                                 {"mask", JsonObject(R"({"m": [[1, 1, 1], [1, 0, 0]]})").GetArray("m")}}
                          .ToObject<TreasureHuntTaskProgress>();
    const auto& rows = turned[size_t(rotation)];
    for (int y = 0; y < int(rows.size()); ++y)
      for (int x = 0; x < int(rows[0].size()); ++x)
        EXPECT_EQ(task.FindCellAt({1 + x, 2 + y}).has_value(), rows[size_t(y)][size_t(x)] == '1')
            << "at " << x << "," << y << " after " << rotation << " quarters";
  }
}

TEST(TreasureHuntRulesTest, WhatMakesNoSenseIsRefused) {
  engine::TestWorld world;
  // Builds a level with just the fields that reading needs, so each case below changes only the
  // map or the task.
  const auto read = [](const std::string& map, const std::string& task) {
    const std::string level =
        R"({"levelReward": {"booster": {}}, "misses": [], "map": )" + map + R"(, "tasks": [)" + task + "]}";
    JsonObject(level).ToObject<TreasureHuntEventLevel>();
  };
  const std::string map = "[[-1, -1], [-1, -1]]", task = R"({"start": [0, 0], "mask": [[1, 1]]})";
  // The good pair comes first: it shows that the frame around map and task can be read, and so the
  // throws below are due to what was changed.
  EXPECT_NO_THROW(read(map, task));
  EXPECT_ANY_THROW(read("[[-1, -1], [-1]]", task));
  EXPECT_ANY_THROW(read("[]", task));
  EXPECT_ANY_THROW(read("[[-1]]", task)) << "the figure is larger";
  // In turn: a start with one coordinate only, a mask whose rows differ in length, and a rotation
  // beyond 3.
  EXPECT_ANY_THROW(read(map, R"({"start": [0], "mask": [[1]]})"));
  EXPECT_ANY_THROW(read(map, R"({"start": [0, 0], "mask": [[1, 1], [1]]})"));
  EXPECT_ANY_THROW(read(map, R"({"start": [0, 0], "mask": [[1]], "rotation": 4})"));
}

// A hunt on the real local server, an hour long.
struct TreasureHuntTest : testing::Test {
  // The order of these members matters. The game is built on the server, the presenters are looked
  // up once the game is there, and tasks, being last, is destroyed first, while all that its
  // coroutines use still exists.
  backend::Server server{{.seed = 1, .slots = "content/slots/Starter.json"}};
  app::TestGame game{server};
  TreasureHuntPresenter& hunt = TheEvent();
  inventory::InventoryPresenter& inventory = inventory::InventoryPresenter::Current();
  engine::Tasks tasks;

  TreasureHuntTest() {
    server.Switch("set events.treasureHunt 3600");
    Refresh();
  }
  ~TreasureHuntTest() { game.world.TakeErrors(); }

  // Each request is followed by half a second of world time in which its reply can come in. Call
  // it after a Switch, or the client still shows what it knew before.
  void Refresh() {
    hunt.RequestConfig();
    game.world.Pass(0.5);
    inventory.RequestConfig();
    game.world.Pass(0.5);
  }
  int64_t Spades() const { return inventory.AmountOf(2); }
  // Asks the server anew instead of trusting what the client has counted, so a payment made twice
  // would show.
  int64_t Money() {
    app::ServiceProvider::userServices->RequestUserData();
    game.world.Pass(0.5);
    return app::ServiceProvider::userServices->CurrentProfile().money;
  }
  // Two figures lie in the first two cells, worth 100 coins each; elsewhere there is nothing.
  void SetLevel() {
    // The text starts in the middle of an object and closes it; each use below opens the object
    // with its own start. The mask is a single cell, so one dig finds a whole figure.
    const std::string figure = R"("id":1,"finished":false,"reward":100,"rotation":0,"open":[],"mask":[[1]]})";
    server.Switch(R"(set running.treasureHunt.level.tasks [{"start":[0,0],)" + figure +
                  R"(,{"start":[1,0],)" + figure + "]");
    server.Switch("set running.treasureHunt.level.misses []");
    Refresh();
  }
  std::vector<std::vector<int>> Map() const { return hunt.Now().level->map; }
};

// It may begin while the player is in a slot.
TEST_F(TreasureHuntTest, ItsGiftAndItsOfferAreKnownAsSoonAsItBegins) {
  server.Switch("set events.treasureHunt 0");
  // With no items left, whatever is counted further down must have come with the beginning of the
  // event.
  server.Switch("set items {}");
  Refresh();
  ASSERT_EQ(inventory.AmountOf(8), 0);
  server.Switch("set events.treasureHunt 3600");
  // Only the hunt's state is asked for. Refresh would ask for the inventory as well and hide it if
  // the news of the gift didn't get there.
  hunt.RequestConfig();
  game.world.Pass(0.5);
  EXPECT_EQ(Spades(), 10);
  EXPECT_EQ(inventory.AmountOf(8), 5);
  EXPECT_TRUE(app::PresenterOf<TreasureHuntPromo>().Running()) << "spades are sold";
}

// The second step begins before the first one has arrived.
TEST_F(TreasureHuntTest, StepsAreSeenAtOnceAndReachTheServerOnce) {
  server.Switch("lose eventTreasureHunt.makeStep");
  server.Switch("once eventTreasureHunt.makeStep");
  hunt.OpenTile({0, 0});
  hunt.OpenTile({1, 0});
  // The same cell once more: it is open by now and must cost nothing, so of the 10 spades 8 are
  // left and not 7.
  hunt.OpenTile({1, 0});
  const auto map = Map();
  // No time has passed since the digs, so these contents are the client's own. The map is indexed
  // by row first: the cell {1, 0} is map[0][1].
  EXPECT_NE(map[0][0], CLOSED_ID);
  EXPECT_NE(map[0][1], CLOSED_ID);
  EXPECT_EQ(Spades(), 8);
  hunt.RequestConfig();  // answers only when the steps are there
  game.world.Pass(90);
  EXPECT_EQ(Map(), map);
  // Until here the map could still be the forecast. The fresh state shows that the server has both
  // steps, and each of them once.
  Refresh();
  EXPECT_EQ(Map(), map);
  EXPECT_EQ(Spades(), 8);
}

TEST_F(TreasureHuntTest, WhatIsFoundIsPaidOnce) {
  SetLevel();
  const int64_t money = Money();
  hunt.OpenTile({0, 0});
  EXPECT_TRUE(hunt.Now().fastFortune.CanBeWon());
  game.world.Pass(1);
  EXPECT_EQ(Money(), money + 100);
  hunt.OpenTile({1, 0});
  EXPECT_TRUE(hunt.Now().level->levelFinished);

  server.Switch("lose eventTreasureHunt.claimReward");
  // The lambda captures nothing and gets hunt as a parameter. Captures would live in the temporary
  // lambda, which is gone while the coroutine still waits; parameters are kept in the coroutine's
  // own frame.
  tasks.Run([](auto* hunt) static->engine::Task<> {
    auto& world = engine::World::Current();
    co_await hunt->CollectLevelReward(&world.Root());
  }(&hunt));
  game.world.Pass(90);
  EXPECT_EQ(hunt.Now().level->levelNumber, 2) << "the server has paid; the state tells so";
  // The 200 are the two figures of 100 each. As the reply to the claim was lost, a reward paid
  // again on a second try would show here as a larger sum.
  EXPECT_EQ(Money(), money + 200 + 30 + 10);
}

TEST_F(TreasureHuntTest, TheServerDecidesWhetherALevelWasWonInTime) {
  SetLevel();
  hunt.OpenTile({0, 0});
  game.world.Pass(1);
  // Puts the start of the race far into the past on the server alone. The client doesn't know it
  // and still promises 10, until the reply to the last step replaces that by 0.
  server.Switch("set running.treasureHunt.hurrySince 0");
  hunt.OpenTile({1, 0});
  EXPECT_EQ(hunt.Now().level->levelReward.fastFortune, 10);
  game.world.Pass(1);
  EXPECT_EQ(hunt.Now().level->levelReward.fastFortune, 0);
}

TEST_F(TreasureHuntTest, TheChestOpensCellsAndTakesItsPriceOnce) {
  const auto open = [this] {
    // Stays empty if the coroutine hasn't ended after 90 seconds, so a call that hangs is told
    // apart from one that returned false.
    std::optional<bool> isOpen;
    tasks.Run([](auto* hunt, auto* isOpen) static->engine::Task<> { *isOpen = co_await hunt->OpenChest(); }(
        &hunt, &isOpen));
    game.world.Pass(90);
    return isOpen;
  };
  EXPECT_EQ(inventory.AmountOf(8), 5);
  server.Switch("lose eventTreasureHunt.chest");
  // The server did open the chest and only its answer was lost. The call therefore reports false,
  // yet the seven cells and the missing price of 5 are known afterwards.
  EXPECT_EQ(open(), false);
  EXPECT_EQ(hunt.Now().level->randomCells.size(), 7u) << "it was opened all the same";
  EXPECT_EQ(inventory.AmountOf(8), 0);
  server.Switch("ok");
  // With 6 in hand and a price of 5 exactly 1 must remain.
  server.Switch("set items.8 6");
  Refresh();
  EXPECT_EQ(open(), true);
  EXPECT_EQ(inventory.AmountOf(8), 1);
}

TEST_F(TreasureHuntTest, ASpinTellsTooLittleToMakeAnOldStateNew) {
  server.Switch("set events.treasureHunt 60");
  hunt.MarkAsOld();
  hunt.OnSpinStart();
  // The news holds only the progress in exp, nothing of the level or the time left, so the state
  // has to stay old until a full one has been fetched.
  hunt.OnSpinNews({JsonObject(R"({"exp": {"has": 1, "need": 10, "item": 3}})")});
  EXPECT_TRUE(hunt.IsOld());
  game.world.Pass(1);
  EXPECT_FALSE(hunt.IsOld());
  // The fixture began with an hour. At most 60 seconds can be left only if the new state was
  // really read.
  EXPECT_LE(hunt.Now().endIn.Left(), 60);
}

// A server may tell no end of it.
TEST_F(TreasureHuntTest, TheOfferHasNoButtonWithoutAHunt) {
  auto& promo = app::PresenterOf<TreasureHuntPromo>();
  const auto offer = std::make_shared<TreasureHuntPromoConfig>();
  offer->endIn = EventState::always;
  promo.SetState(offer);
  EXPECT_TRUE(promo.HasButton());
  bool isTold = false;
  // Asks for the button inside the callback: at the moment the offer's listeners are told, the
  // hunt must already count as gone.
  const engine::Connection change = promo.OnChange.Connect([&] { isTold = !promo.HasButton(); });
  hunt.ResetState();
  EXPECT_TRUE(isTold) << "the lobby takes the button down";
  EXPECT_TRUE(promo.Running());
}

// What comes after such a step, the server would refuse, too.
TEST_F(TreasureHuntTest, AStepThatNeverArrivesEndsTheGame) {
  server.Switch("fail eventTreasureHunt.makeStep 500");
  hunt.OpenTile({0, 0});
  hunt.OpenTile({1, 0});
  game.world.Pass(10);
  EXPECT_TRUE(ui::WindowManager::Current().WillOpenWindow(ui::WindowType::ResetGameWindow));
  server.Switch("ok");
  Refresh();
  // The server refused the step, so its state shows the cell closed again and the client's
  // forecast is dropped.
  EXPECT_EQ(Map()[0][0], CLOSED_ID);
}

// Two rows are full. One game is played to its end, the other one can't be had.
struct TestGames : IHuntGames {
  explicit TestGames(backend::Server& server) : server(server) {}
  engine::Task<bool> Play(int game, std::string eventName) override {
    // Keeps the calls in their order, each followed by a space, so that one comparison checks
    // which games were asked for, how often and when.
    played += eventName + std::to_string(game) + " ";
    if (game == 101) co_return false;
    co_await engine::Seconds(1);
    // A game that was played empties its row on the server. Row 101 never gets here and stays
    // full.
    server.Switch("set running.treasureHunt.rows." + std::to_string(game) + " 0");
    co_return true;
  }
  backend::Server& server;
  std::string played;
};

TEST_F(TreasureHuntTest, AFullRowOpensItsGameOnceForEachCell) {
  for (const std::string bundle : {"treasure_hunt/treasurehunt", "treasure_hunt/treasurehuntlobby"})
    game.world.assets.Mount(bundle, engine::OpenFolder("content/bundles/" + bundle));
  const auto games = std::make_shared<TestGames>(server);
  IHuntGames::SetCurrent(games);
  server.Switch("set running.treasureHunt.rows.100 3");
  server.Switch("set running.treasureHunt.rows.101 4");
  Refresh();

  const auto look =
      game.world.assets.Find<engine::SceneObject>("treasure_hunt/treasurehunt:TreasureHuntWindow");
  auto& window = *look->Clone(game.world.scenes.Active()).Get<TreasureHuntWindow>();
  window.Owner().SetActive(true);
  window.OpenWindow(std::make_shared<ui::BaseWindowInfo>(TreasureHuntWindow::type));
  // Long enough for both games one after the other. Game 101 was refused and its row is still
  // full, yet it is asked for only once until the next cell is dug.
  game.world.Pass(20);
  EXPECT_EQ(games->played, "TreasureHunt100 TreasureHunt101 ");
  EXPECT_EQ(hunt.Now().minigames[0].count, 0);
  // Ends the step of the tutorial that waits for a tap, so that the cell can be dug.
  window.tutorial->MakeInput();
  game.world.Pass(2);
  const int64_t spades = Spades();
  window.field->Owner().FindByPath("C3")->Get<TreasureHuntClosedTile>()->Open();
  game.world.Pass(5);
  EXPECT_EQ(Spades(), spades - 1) << "the player digs on";
  // After the dig only 101 is tried again; the row of 100 is empty.
  EXPECT_EQ(games->played, "TreasureHunt100 TreasureHunt101 TreasureHunt101 ") << "it may be there by now";
}

}  // namespace

}  // namespace events::treasure_hunt
