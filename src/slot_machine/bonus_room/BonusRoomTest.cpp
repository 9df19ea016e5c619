/*
 * Tries out the parts of a bonus room in a test world: the hand that hints, the panel, the flights
 * and the floors of containers. The tests let a set time pass and look at what is visible, so
 * their numbers hang on the durations in the components. Models are inactive objects, and what
 * becomes visible is a copy of them.
 */
#include "BonusGameHandHintController.h"
#include "BonusGamePointsController.h"
#include "ContainersBonusFloorsController.h"
#include "FlyingFXController.h"
#include "engine/TestWorld.h"
#include "engine/picture/TextMesh.h"
#include "engine/touch/BoxCollider.h"

namespace slot_machine {
namespace {

using engine::SceneObject;
using engine::TextMesh;

struct BonusRoomTest : testing::Test {
  engine::TestWorld world;
  SceneObject& room = world.scenes.Active().AddChild("room");

  SceneObject& AddModel(const std::string& name) {
    auto& model = world.scenes.Active().AddChild(name);
    model.SetActive(false);
    return model;
  }
  // Inactive objects are not found, so null means that nothing of this name is visible.
  SceneObject* Shown(const std::string& name) { return world.Root().FindNamed(name); }
};

TEST_F(BonusRoomTest, AHandShowsWhatCanBePickedUntilThePlayerPicks) {
  auto& hint = room.AddChild("hint").Add<BonusGameHandHintController>();
  hint.handPrefab = &AddModel("hand");
  for (const float x : {1.f, 2.f}) {
    hint.positions.push_back(&room.AddChild("thing"));
    hint.positions.back()->transform.SetPosition({x, 0, 0});
  }
  // The things stand at 1 and 2, so 0 can only mean that the hand is hidden.
  const auto placeOfHand = [&] { return Shown("hand") ? Shown("hand")->transform.WorldPosition().x : 0; };

  hint.StartHint();
  world.Pass(3.8);
  // A second start must not begin the wait anew: the hand is due 4 seconds after the first one,
  // and is looked for at 4.5.
  hint.StartHint();
  EXPECT_EQ(placeOfHand(), 0);
  // Looks at about 4.5, 5.2 and 5.9 seconds, while the taps begin at about 4.05, 4.7 and 5.35 and
  // the hand moves just before each.
  for (const float x : {1, 2, 1}) {
    world.Pass(0.7);
    EXPECT_EQ(placeOfHand(), x);
  }
  hint.StopHint();
  EXPECT_EQ(placeOfHand(), 0);
  hint.StartHint();
  // Stopped within the wait of 4 seconds; the time after it shows that the hand doesn't come late.
  world.Pass(3);
  hint.StopHint();
  world.Pass(3);
  EXPECT_EQ(placeOfHand(), 0);
}

TEST_F(BonusRoomTest, ThePanelCountsUpToWhatIsWon) {
  auto& panel = room.Add<BonusGamePointsController>();
  const auto addLabel = [&] { return &room.AddChild("label").Add<TextMesh>(); };
  TextMesh& points = *addLabel();
  TextMesh& multiplier = *addLabel();
  TextMesh& win = *addLabel();
  panel.points = &points;
  panel.multiplier = &multiplier;
  panel.win = &win;
  const auto shown = [&] { return points.Text() + " x " + multiplier.Text() + " = " + win.Text(); };

  panel.Setup(100);
  EXPECT_EQ(shown(), "0 x 1 = 0");
  panel.AddPoints(3);
  world.Pass(0.3);
  EXPECT_EQ(points.Text(), "3");
  // The points change at once, but the win is still on its way to 300, as 0.3 of 0.5 seconds have
  // passed.
  EXPECT_NE(win.Text(), "0");
  panel.AddPoints(2);
  world.Pass(1);
  EXPECT_EQ(shown(), "5 x 1 = 500");
  panel.SetMultipliyer(2);
  panel.SetMultipliyer(2);
  panel.AddReward(50);
  world.Pass(1);
  // The multipliers add up to 4, and the 50 coins come on top: 5 * 4 * 100 + 50.
  EXPECT_EQ(shown(), "5 x 4 = 2,050");
  panel.Setup(7);
  // No time passes here: a new game shows its zeros without counting.
  EXPECT_EQ(shown(), "0 x 1 = 0");
}

TEST_F(BonusRoomTest, WhatWasFoundFliesInFrontOfEverything) {
  auto& model = AddModel("found");
  model.Add<TextMesh>();
  auto& flights = room.AddChild("flights").Add<FlyingFXController>();
  flights.flyingFXRewardInstance = &model.Add<BonusGameFlyingPoints>();
  auto& picture = AddModel("key");

  int landed = 0;
  flights.StartRewardAnimationFX(25, {0, 0, 5}, {4, 0, 3}, [&] { ++landed; });
  // Sets off half a second later, so the picture is missing at 0.4 seconds and there at 0.8.
  flights.StartRewardAnimationFX(
      &picture, {0, 2, 5}, {4, 2, 3}, [&] { ++landed; }, 0.5);
  world.Pass(0.4);
  const auto flying = [&] { return world.Root().Find<BonusGameFlyingPoints>(); };
  EXPECT_EQ(flying()->Owner().Get<TextMesh>()->Text(), "25");
  // The nearer end lies at 3, and the flight 0.1 in front of it.
  EXPECT_FLOAT_EQ(flying()->Owner().transform.WorldPosition().z, 2.9f);
  EXPECT_EQ(Shown("key"), nullptr);
  world.Pass(0.4);
  EXPECT_NE(Shown("key"), nullptr);
  world.Pass(2);
  EXPECT_EQ(landed, 2);
  EXPECT_FALSE(flying());

  // The room is left in the middle of a flight.
  flights.StartRewardAnimationFX(25, {0, 0, 5}, {4, 0, 3}, [&] { ++landed; });
  world.Pass(0.4);
  // This stops the flight's task: the copy disappears, and the callback isn't called, so the count
  // of landings stays at 2.
  room.SetActive(false);
  world.Pass(2);
  EXPECT_FALSE(flying());
  EXPECT_EQ(landed, 2);
}

// Only notes which containers were picked, and opens nothing by itself.
struct Doors : engine::Object, IContainersGame {
  void OpenContainer(int container) override { picked.push_back(container); }
  std::vector<int> picked;
};

TEST_F(BonusRoomTest, FloorsShowWhatLayInTheirContainers) {
  auto& floors = room.Add<ContainersBonusFloorsController>();
  for (const int doors : {5, 1}) {
    auto& floor = room.AddChild("floor" + std::to_string(doors)).Add<ContainersBonusFloor>();
    for (int i = 0; i < doors; ++i) {
      auto& door = floor.Owner().AddChild("door");
      door.Add<engine::BoxCollider>();
      floor.containers.push_back(&door.Add<ContainersBonusContainer>());
    }
    floors.floors.push_back(&floor);
  }
  auto& icon = AddModel("icon");
  icon.Add<TextMesh>();
  const auto content = [&](const std::string& amount) { return ContainerContent{&icon, amount}; };
  // A reference to the first floor's list, used on even when that floor is hidden.
  const auto& doors = floors.floors[0]->containers;
  // One text for each door in order, with a dash for a door that shows nothing.
  const auto shown = [&] {
    std::string texts;
    for (const auto& door : doors) {
      const auto text = door->Owner().Find<TextMesh>();
      texts += text ? text->Text() : "-";
    }
    return texts;
  };

  Doors game;
  floors.Init(&game);
  EXPECT_EQ(Shown("floor5"), nullptr);
  floors.ActivateFloor(0);
  world.Pass(0.2);
  doors[2]->OnContainerClick();
  EXPECT_EQ(game.picked, std::vector{2});

  const auto opening = floors.OpenContainer(2, content("X"));
  EXPECT_FALSE(doors[2]->Owner().Get<engine::BoxCollider>()->IsEnabled());
  // Opening takes one second by default: it still runs at 0.8 and is over at 1.2.
  world.Pass(0.8);
  EXPECT_TRUE(opening.IsRunning());
  world.Pass(0.4);
  EXPECT_FALSE(opening.IsRunning());

  // Door 2 is skipped. The others get a at once, b after 0.3, c after 0.6 and d after 0.9 seconds.
  const auto rest =
      floors.ShowContainerContent({2}, {content("a"), content("b"), content("c"), content("d")}, 0.3);
  EXPECT_EQ(shown(), "a-X--");
  world.Pass(0.4);
  EXPECT_EQ(shown(), "abX--");
  world.Pass(1);
  EXPECT_EQ(shown(), "abXcd");
  // The handle runs for two seconds from the call, longer than the contents take to appear.
  EXPECT_TRUE(rest.IsRunning());
  world.Pass(1);
  EXPECT_FALSE(rest.IsRunning());

  floors.ActivateFloor(1);
  world.Pass(0.2);
  EXPECT_EQ(Shown("floor5"), nullptr);
  EXPECT_NE(Shown("floor1"), nullptr);
  floors.Init(&game);
  // The new game makes the door touchable again, though its floor is hidden now.
  EXPECT_TRUE(doors[2]->Owner().Get<engine::BoxCollider>()->IsEnabled());
}

}  // namespace
}  // namespace slot_machine
