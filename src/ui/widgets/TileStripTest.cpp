/*
 * Checks which tiles of a strip can be seen, and where, in a window 10 long with tiles 2 wide.
 * Show names each tile after the index it is filled with, and Seen reads these names back from
 * left to right, so a tile that was moved but not refilled would show up as a wrong number.
 */
#include <gtest/gtest.h>

#include "TileStrip.h"
#include "engine/TestWorld.h"

namespace ui {
namespace {

using namespace engine;

struct TileStripTest : testing::Test {
  TestWorld world;
  SceneObject& model = world.Templates().AddChild("Tile");
  Ref<ScrollArea> scroll;
  Ref<TileStrip> strip;

  void SetUp() override {
    SceneObject& window = world.scenes.Active().AddChild("Window");
    scroll = &window.Add<ScrollArea>([&](ScrollArea& area) {
      area.axis = ScrollArea::Axis::X;
      area.content = &window.AddChild("Content");
      area.visibleLength = 10;
    });
    strip = &window.Add<TileStrip>([&](TileStrip& row) {
      row.scroll = scroll;
      row.tile = &model;
      row.tileWidth = 2;
    });
  }
  void Show(int count) {
    strip->ShowTiles(count, [](SceneObject& tile, int index) { tile.name = std::to_string(index); });
  }
  // Which tiles lie in the window, and where the first one stands.
  std::string Seen() const {
    std::map<float, std::string> seen;
    // The window reaches 5 to both sides of 0; the map sorts the tiles by place, whatever their
    // order as children.
    for (const SceneObject* tile : scroll->content->Children())
      if (const float x = tile->transform.WorldPosition().x; tile->IsActive() && std::abs(x) < 5)
        seen.emplace(x, tile->name);
    std::string names = seen.empty() ? "" : std::to_string(int(std::round(seen.begin()->first))) + ":";
    for (const auto& [x, name] : seen) names += " " + name;
    return names;
  }
};

TEST_F(TileStripTest, FewTilesShowALongRow) {
  Show(100);
  EXPECT_EQ(Seen(), "-4: 0 1 2 3 4");
  // 100 tiles are 200 long, so 190 are hidden: 95 steps of one tile. Should rounding put the first
  // index one too low, the sixth tile still covers tile + 4.
  for (int tile = 0; tile <= 95; ++tile) {
    scroll->SetValue(float(tile) / 95);
    ASSERT_TRUE(Seen().ends_with(std::to_string(tile + 4))) << Seen();
  }
  EXPECT_EQ(Seen(), "-4: 95 96 97 98 99");
  EXPECT_LE(scroll->content->ChildCount(), 7u);
  scroll->visibleLength = 6;
  // The strip notices the new window length in OnUpdate, so a frame has to pass.
  world.Step(0.1);
  EXPECT_TRUE(Seen().ends_with("97 98 99")) << Seen();
}

TEST_F(TileStripTest, AShortRowStandsInTheMiddle) {
  Show(100);
  // The six tiles of the long row remain, and three of them must go dark.
  Show(3);
  EXPECT_EQ(Seen(), "-2: 0 1 2");
  Show(0);
  EXPECT_EQ(Seen(), "");
}

}  // namespace
}  // namespace ui
