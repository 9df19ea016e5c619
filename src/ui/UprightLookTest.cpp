/*
 * Turns the screen upright and back while a row is hidden, and checks that its items are laid out
 * anew both times.
 */
#include "UprightLook.h"
#include "engine/TestWorld.h"
#include "engine/touch/Grid.h"

namespace ui {
namespace {

using namespace engine;

TEST(UprightLookTest, RowsAreLaidAnewThoughNobodySeesThemYet) {
  TestWorld world;
  SceneObject& board = world.scenes.Active().AddChild("Board");
  SceneObject& row = board.AddChild("Row");
  row.Add<Grid>().columns = 4;
  std::vector<SceneObject*> items;
  for (int i = 0; i < 4; ++i) items.push_back(&row.AddChild("Item"));
  board.Add<UprightLook>().set = {{"Row", {{"columns", "2"}}}};
  // Hidden before the first step, so the grid is reached only because UprightLook looks among all
  // objects.
  row.SetActive(false);
  for (const bool isUpright : {true, false}) {
    world.screen = isUpright ? Vector2{720, 1280} : Vector2{1280, 720};
    world.Step(0.1);
    // With two columns the third item begins a second row below the first; with four it stands in
    // the same row.
    EXPECT_EQ(items[2]->transform.Position().y < items[0]->transform.Position().y, isUpright);
  }
}

}  // namespace
}  // namespace ui
