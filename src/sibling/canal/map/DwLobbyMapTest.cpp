/*
 * Loads the park scene from its content folder against a test backend on which one slot has a last
 * spin on record, fills the map by hand, and compares the height of the boat with that of the
 * second house.
 */
#include <gtest/gtest.h>

#include "DwLobbyMap.h"
#include "app/services/TestGame.h"
#include "engine/content/SceneFiles.h"
#include "lobby/hud/TestDisplay.h"
#include "sibling/canal/DwSlots.h"

namespace sibling::canal {
namespace {

// An event lets players into houses for which they have no keys.
TEST(DwLobbyMapTest, TheBoatStaysOnTheWaterWhereverThePlayerWasLast) {
  backend::Server server({.project = backend::Project::Duskwater});
  server.Switch("set slots.Musketeers.lastSpinAt 1");
  app::TestGame game(lobby::OfferDisplay(server), "duskwater");
  engine::UseSceneFiles(game.world);
  const std::string bundle = "duskwaterslots/park";
  game.world.assets.Mount(bundle, engine::OpenFolder("content/bundles/" + bundle));
  game.world.scenes.Load("ParkScene");
  game.world.Pass(1);
  const auto map = game.world.Root().Find<DwLobbyMap>();
  map->Init();
  map->ShowItems({});
  game.world.Pass(1);

  // ASSERT ends the test here if the list of slots changes, before the comparison below takes the
  // second zone by its index.
  ASSERT_EQ(DwSlots::Current().All().size(), 3);
  const auto heightOf = [](const engine::SceneObject& thing) { return thing.transform.Position().y; };
  EXPECT_LT(heightOf(*map->boat), heightOf(map->Items()[1]->Owner()));
}

}  // namespace
}  // namespace sibling::canal
