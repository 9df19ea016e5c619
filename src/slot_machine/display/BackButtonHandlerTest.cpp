/*
 * Takes one handler through a series of key presses in a simulated world and counts the clicks on
 * the lobby buttons. The steps build on each other: the pauses between them decide whether the
 * handler's delay of one second has passed.
 */
#include "BackButtonHandler.h"

#include "engine/TestWorld.h"
#include "engine/touch/TouchItem.h"
#include "engine/touch/Touches.h"

namespace slot_machine {
namespace {

TEST(BackButtonHandlerTest, GoesToTheLobbyOnceUnlessSomethingElseWantsTheKey) {
  engine::TestWorld world;
  auto& scene = world.scenes.Active();
  int visits = 0;
  engine::Connections connections;
  for (const bool isShown : {false, true}) {
    auto& button = scene.AddChild("Back");
    button.tag = "LobbyButton";
    connections += button.Add<engine::TouchItem>().Clicked.Connect([&visits] { ++visits; });
    button.SetActive(isShown);
  }
  const auto press = [&world] {
    engine::Touches::Key("Escape");
    world.Pass(0.1);
  };
  auto& handler = scene.AddChild("Key").Add<BackButtonHandler>();
  press();
  EXPECT_EQ(visits, 0) << "it came with the last screen";
  world.Pass(1);
  press();
  // This comes 0.1 seconds after the press before it, so it is declined.
  press();
  EXPECT_EQ(visits, 1);

  world.Pass(1);
  // The popup takes the first press. The second finds it gone, but comes too soon after.
  auto popup = engine::Touches::OnBack([] { return true; });
  press();
  popup.Drop();
  press();
  EXPECT_EQ(visits, 1) << "the first press has closed something";

  world.Pass(1);
  handler.SetEnabled(false);
  press();
  EXPECT_EQ(visits, 1);

  handler.SetEnabled(true);
  // Enabling starts the delay afresh, so more than a second has to pass.
  world.Pass(1.1);
  bool isReplaced = false;
  BackButtonHandler::OverrideGoToLobby([&isReplaced] { isReplaced = true; });
  press();
  EXPECT_TRUE(isReplaced);
  EXPECT_EQ(visits, 1);
}

}  // namespace
}  // namespace slot_machine
