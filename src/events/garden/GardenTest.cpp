/*
 * Checks the garden at three depths. First, random commands go straight to the server's handlers,
 * and each answer is compared with what the client's PlantsConfig would make of it. Then a single
 * plant is touched by a simulated finger and a Place logs the calls it gets. Last, the presenter
 * talks to a local server inside a test world, where trouble is switched on by text commands. Time
 * is simulated throughout: nothing is answered or grows until a test moves the clock or lets the
 * world pass.
 */
#include <gtest/gtest.h>

#include <algorithm>
#include <random>

#include "PlantsField.h"
#include "PlantsPresenter.h"
#include "app/player/UserServices.h"
#include "app/services/TestGame.h"
#include "backend/Game.h"
#include "engine/picture/Camera.h"
#include "engine/touch/Touches.h"

namespace events::garden {

using backend::Json;
using framework::JsonObject;

namespace {

// The server's rules without the way to it, and what a client makes of their answers.
struct GardenOnServer {
  engine::TestWorld world;
  backend::Game game{{.seed = 7, .slots = "content/slots/Starter.json"}};
  backend::Player player;
  backend::Moment now = 1'000'000;
  PlantsConfig state;

  // Money starts at 0 so that it can be compared with the coins collected at the end. The number
  // for the garden stays far ahead of the clock: 1'000'000 and at most 10'000 steps of 600 make
  // 7'000'000.
  GardenOnServer() {
    player.record["money"] = int64_t(0);
    player.record["events"]["garden"] = int64_t(1'000'000'000);
    Ask("config", {});
  }
  // The whole reply; nothing when the command is refused.
  JsonObject Ask(const std::string& deed, const Json::Object& arguments) {
    const Json data = arguments;
    backend::Call call{game, data, {}, now, player};
    try {
      const JsonObject reply(
          Json(backend::Commands::Find("eventPlant." + deed, game.project)->answer(call)).Write());
      // A refused command jumps past this line, so the player is taken back from the call only
      // after an answer.
      player = call.player;
      // A reply without a config leaves the last known state in place.
      if (const auto config = reply.GetObject("config")) state = config.ToObject<PlantsConfig>();
      return reply;
    } catch (const backend::CommandError&) {
      // An empty object counts as false, which is how the tests tell a refusal from an answer.
      return nullptr;
    }
  }
  void ExpectSame(const PlantsConfig& expected) const {
    EXPECT_EQ(expected.field, state.field);
    EXPECT_EQ(expected.inventory, state.inventory);
  }
};

// What the player sees of each move, merge and box is what the server has booked.
TEST(GardenRulesTest, TenThousandDeedsEndInTheSameStateOnBothSides) {
  GardenOnServer garden;
  garden.player.record["running"]["garden"]["step"] = 6;
  // The fixed seed repeats the same deeds in each run, so a failure can be found again.
  std::mt19937 random(5);
  const auto draw = [&](int from, int to) { return std::uniform_int_distribution(from, to)(random); };
  int64_t collected = 0;
  int merges = 0, highest = 0;
  // The loop stops at the first failure, because each later step would start from a state that
  // already differs.
  for (int i = 0; i < 10'000 && !testing::Test::HasFailure(); ++i) {
    const PlantsConfig before = garden.state;
    // Place 0 is the inventory and 1 to 9 are cells.
    const int place = draw(0, 9), target = draw(0, 9);
    // A cell decides the level itself, 0 when it is empty. For the inventory any level is drawn,
    // so moves of plants that aren't there are tried too.
    const int level = place > 0 ? before.GetFieldCell(place) : draw(1, 10);
    const bool isThere = level > 0 && (place > 0 || before.inventory.at(level) > 0);
    garden.now += draw(0, 600);
    switch (draw(0, 3)) {
      case 0: {
        const bool isMoved(
            garden.Ask("movePlant", {{"level", level}, {"fromField", place}, {"toField", target}}));
        // The server must refuse a plant that isn't there and a move to the same place.
        EXPECT_EQ(isMoved, isThere && place != target);
        garden.ExpectSame(isMoved ? before.AfterMove(level, place, target) : before);
        break;
      }
      case 1: {
        const JsonObject reply = garden.Ask("upgradePlant", {{"level", level}, {"fromField", place}});
        // Only the level counts here, not the place: three plants in cells are enough even if the
        // drawn place is the inventory.
        EXPECT_EQ(bool(reply), before.CanUpgrade(level));
        if (!reply) break;
        const auto merge = reply.GetObject("changed").ToObject<MergePlantsConfig>();
        PlantsConfig shown = before;
        // Replays the merge as a client would. With level 2, deleteFields [0, 4] and upgradeField
        // 7, one plant leaves the inventory, cell 4 becomes empty and cell 7 turns from 2 to 3.
        // The old plant in cell 7 is overwritten, so it needs no removal.
        for (const int taken : merge.deleteFields)
          if (taken > 0)
            shown.field[taken] = 0;
          else
            --shown.inventory[level];
        if (merge.upgradeField > 0)
          shown.field[merge.upgradeField] = level + 1;
        else
          ++shown.inventory[level + 1];
        garden.ExpectSame(shown);
        EXPECT_TRUE(garden.state.IsPlantKnown(level + 1));
        highest = std::max(highest, level + 1);
        ++merges;
        break;
      }
      case 2: {
        // With no box waiting the type is 0, and the server has to refuse it.
        const int type = before.GetBoxToOpen();
        const JsonObject reply = garden.Ask("openBox", {{"type", type}});
        EXPECT_EQ(bool(reply), type > 0);
        if (!reply) break;
        const auto box = reply.ToObject<OpenChestConfig>();
        PlantsConfig shown = before;
        ++shown.inventory[box.plant];
        garden.ExpectSame(shown);
        // Compared with the state before the box, since afterwards the plant is known in any case.
        EXPECT_EQ(box.first, !before.IsPlantKnown(box.plant));
        break;
      }
      default:
        // Boxes are the supply of new plants. This branch comes up in about a quarter of the steps
        // and adds one in a fifth of those, so some 500 in all.
        if (i % 5 == 0) garden.Ask("debugAddBox", {{"type", draw(1, 4)}});
        if (const JsonObject reply = garden.Ask("getCoins", {})) collected += reply.GetInt64("coins");
    }
  }
  // Shows that the run has been worth something: without enough merges, up to the highest level,
  // the comparisons above could pass having tried little.
  EXPECT_GT(merges, 100);
  EXPECT_EQ(highest, 10);
  EXPECT_EQ(garden.player.Money(), collected);
}

// Tells what the player's finger has done to its plant, the only one there: nothing is left to grow while
// that is taken.
struct Place : engine::Component, IPlantPlace {
  // Only the picture is emptied. The look is kept, so that OnReturn can draw the same plant again.
  void OnTake() override {
    log += "take ";
    plant->ShowData({.isThere = false});
  }
  void OnReturn() override {
    log += "return ";
    plant->ShowData(look);
  }
  // The cell is null when the finger lets go where there is none.
  void OnDrop(PlantsFieldItemView* cell) override { log += cell ? "cell " : "drop "; }
  void UpgradePlant() override { log += "merge "; }
  std::string log;
  engine::Ref<PlantsItem> plant;
  PlantsItem::Look look;
  DESCRIBE(Place, (Component))
};
REGISTER(Place)

TEST(PlantsItemTest, ATapMergesAndNeverDrops) {
  engine::TestWorld world;
  world.assets.Mount("", engine::OpenFolder("content"));
  const std::string bundle = "events/plants/plantsscene";
  world.assets.Mount(bundle, engine::OpenFolder("content/bundles/" + bundle));
  engine::SceneObject& scene = world.scenes.Active();
  const auto& camera = scene.AddChild("Camera").Add<engine::Camera>();
  auto& place = scene.AddChild("Place").Add<Place>();
  place.plant =
      world.assets.Find<engine::SceneObject>(bundle + ":plant")->Clone(place.Owner()).Get<PlantsItem>();

  constexpr float nearEdge = 0.8f;
  // A touch of 0.2 seconds without a way is a tap and merges if the plant can be upgraded. Held
  // for 1.5 seconds it only goes back, and moved by 2 it is dropped without a merge. A plant that
  // can't be dragged is never taken, but can still be tapped.
  const struct {
    bool canDrag, canUpgrade;
    double seconds;
    float way;
    const char* log;
  } cases[] = {{true, true, 0.2, 0, "take return merge "}, {true, true, 1.5, 0, "take return "},
               {true, false, 0.2, 0, "take return "},      {false, true, 0.2, 0, "merge "},
               {true, true, 0.2, 2, "take drop "},         {false, false, 0.2, 0, ""}};
  for (const auto& [canDrag, canUpgrade, seconds, way, log] : cases) {
    // The place needs the look as well, because it draws the plant again on return.
    place.look = {.canDrag = canDrag, .canUpgrade = canUpgrade};
    place.plant->ShowData(place.look);
    place.log.clear();
    engine::Touches::Press(1, camera.ToScreen({nearEdge, 0, 0}));
    world.Pass(seconds);
    engine::Touches::Move(1, camera.ToScreen({nearEdge + way, 0, 0}));
    // The world takes a step after the move and another after the release, so that each is handled
    // by itself.
    world.Step(0.1);
    engine::Touches::Release(1);
    world.Step(0.1);
    EXPECT_EQ(place.log, log);
  }
}

// A garden on the real local server, an hour long.
struct GardenTest : testing::Test {
  // The server comes before the game that refers to it, and so also outlives it.
  backend::Server server{{.seed = 1, .slots = "content/slots/Starter.json"}};
  app::TestGame game{server};
  PlantsPresenter& garden = TheEvent();

  GardenTest() {
    server.Switch("set events.garden 3600");
    Refresh();
  }
  ~GardenTest() { game.world.TakeErrors(); }

  // The answer arrives only while the world runs, hence the half second.
  void Refresh() {
    garden.RequestConfig();
    game.world.Pass(0.5);
  }
  // Asks the server first, so this is the booked sum and not merely the one last shown.
  int64_t Money() {
    app::ServiceProvider::userServices->RequestUserData();
    game.world.Pass(0.5);
    return app::ServiceProvider::userServices->CurrentProfile().money;
  }
};

TEST_F(GardenTest, TheStoreFillsAsOnTheServerUpToItsLimit) {
  server.Switch("set running.garden.field [10,10,10,10,10,10,10,10,10]");
  Refresh();
  EXPECT_EQ(garden.CoinsSpeed(), 90);
  // The store holds 21'800 and starts with 350, so 21'450 are missing. At 90 a minute that takes
  // 14'300 seconds.
  EXPECT_NEAR(garden.CalcCoinsReadyTime(), 21'450 * 60 / 90, 3);
  game.world.Pass(90);
  const int64_t shown = garden.CurrentReward();
  // 90 seconds at 90 a minute bring 135 coins on top of the first 350.
  EXPECT_NEAR(double(shown), 350 + 135, 4);
  Refresh();
  // What the client has counted by itself must agree with what the server now tells.
  EXPECT_NEAR(double(garden.CurrentReward()), double(shown), 4);

  // One coin below the limit: a minute would bring 90, but only one still fits.
  server.Switch("set running.garden.coins 21799");
  Refresh();
  game.world.Pass(60);
  EXPECT_EQ(garden.CurrentReward(), 21'800);
  EXPECT_EQ(garden.CalcCoinsReadyTime(), 0);
}

TEST_F(GardenTest, APlantStandsInItsNewPlaceAtOnceUnlessTheServerRefuses) {
  garden.MovePlant(1, 7, 3);
  // Checked before any time has passed, so no answer can have come yet.
  EXPECT_EQ(garden.Now().GetFieldCell(3), 1);
  game.world.Pass(1);
  EXPECT_EQ(garden.Now().GetFieldCell(3), 1);
  // One trouble is an answer with an error, the other no answer at all. Both must put the plant
  // back in cell 3, which is also where the second round starts.
  for (const char* const trouble : {"fail eventPlant.movePlant 500", "drop *"}) {
    server.Switch(trouble);
    garden.MovePlant(1, 3, 4);
    EXPECT_EQ(garden.Now().GetFieldCell(4), 1);
    game.world.Pass(60);
    EXPECT_EQ(garden.Now().GetFieldCell(4), 0) << trouble;
    EXPECT_EQ(garden.Now().GetFieldCell(3), 1) << trouble;
  }
}

// The server has booked the coins but its answer is lost. The client must find out without being
// paid twice, so the sum shown has to be the server's own.
TEST_F(GardenTest, CoinsWhoseAnswerWasLostAreThereOnce) {
  const int64_t money = Money();
  server.Switch("lose eventPlant.getCoins");
  garden.CollectReward(game.world.Root());
  game.world.Pass(60);
  EXPECT_LT(garden.CurrentReward(), 100);
  const int64_t shown = app::ServiceProvider::userServices->CurrentProfile().money;
  EXPECT_GE(shown, money + 350);
  EXPECT_EQ(Money(), shown);
}

}  // namespace
}  // namespace events::garden
