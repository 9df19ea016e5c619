/*
 * Lists, slopes and pages are dragged by a simulated mouse in a window 6 units wide, and the place
 * of the content is checked once it has come to rest. The content moves to negative x as a list
 * goes on, so the end of a list is its lowest place. Clicks, stops and page changes go into one
 * log, which shows what a gesture counted as.
 */
#include "DiagonalScroll.h"
#include "MouseWheelScrollInput.h"
#include "engine/TestWorld.h"
#include "engine/touch/BoxCollider.h"
#include "engine/touch/Touches.h"
#include "ui/spare/GridScroll.h"
#include "ui/spare/Scroll.h"

namespace ui {
namespace {

using namespace engine;

struct ScrollTest : testing::Test {
  TestWorld world;
  SceneObject& window = world.scenes.Active().AddChild("Window");
  SceneObject& content = window.AddChild("Content");
  std::string log;

  ScrollTest() {
    world.screen = {1000, 1000};  // 100 pixels a unit
    world.scenes.Active().AddChild("Camera").Add<Camera>();
    window.Add<BoxCollider>().size = {6, 2};
    window.Add<TouchItem>();
  }
  // Scrolls that derive from BaseScroll name their content movedTransform, the others movedObject;
  // the choice is made when the template is compiled.
  template <class T>
  T& Add() {
    return window.Add<T>([&](T& scroll) {
      scroll.backgroundUIItem = window.Get<TouchItem>();
      if constexpr (std::derived_from<T, BaseScroll>)
        scroll.movedTransform = &content;
      else
        scroll.movedObject = &content;
    });
  }
  // Ten cells of 2 units, of which the window shows three.
  GridScroll& AddGrid() {
    Grid& grid = content.Add<Grid>();
    grid.cellWidth = 2;
    for (int i = 0; i < 10; ++i) {
      SceneObject& cell = content.AddChild("Cell");
      cell.Add<BoxCollider>().size = {1.8f, 1.8f};
      _clicks += cell.Add<TouchItem>().Clicked.Connect([this] { log += "click "; });
    }
    grid.Reposition();
    GridScroll& scroll = Add<GridScroll>();
    scroll.InitScroll(grid);
    return scroll;
  }
  // The way is in units and is spread evenly over the frames, so fewer frames make a faster swipe.
  // The world steps after the press, after each move and after the release, so that each is
  // handled in a frame of its own.
  void Drag(Vector2 way, int frames = 10) {
    const Vector2 from{500, 500};
    Touches::Press(Touches::mouse, from);
    world.Step(1. / 60);
    for (int i = 1; i <= frames; ++i) {
      Touches::Move(Touches::mouse, from + way * (100.f * float(i) / float(frames)));
      world.Step(1. / 60);
    }
    Touches::Release(Touches::mouse);
    world.Step(1. / 60);
  }
  float Place() { return content.transform.Position().x; }

 private:
  Connections _clicks;
};

TEST_F(ScrollTest, AListRunsOnAndRestsWhereACellBegins) {
  GridScroll& scroll = AddGrid();
  Connection stops = scroll.onScrollFullStop.Connect([this] { log += "rest "; });
  // A way of 0.1 is still a tap: the cell is clicked and the list rests where it was.
  Drag({-0.1f, 0});
  world.Pass(1);
  EXPECT_EQ(log, "click rest ") << "a tap on a cell";
  EXPECT_EQ(Place(), 0);

  log.clear();
  Drag({-1.3f, 0});  // 0.13 in each frame
  EXPECT_NEAR(Place(), -1.3f, 0.3f) << "it follows the finger";
  world.Pass(1);
  EXPECT_EQ(log, "rest ") << "a swipe is no click";
  // Cells are 2 wide, so from about -1.3 the list goes on to the next beginning of a cell.
  EXPECT_EQ(Place(), -2);

  // Five swipes of 4 units would go 20 further, but ten cells of 2 in a window of 6 leave 14 to
  // scroll.
  for (int i = 0; i < 5; ++i) Drag({-4, 0}, 3);
  world.Pass(2);
  EXPECT_EQ(Place(), -14) << "the last cell is at the end";
  EXPECT_EQ(scroll.Part(), 1);
  // A positive number goes back towards the beginning, here by two cells: -14 + 2 * 2 = -10.
  scroll.ScrollPages(2);
  world.Pass(2);
  EXPECT_EQ(Place(), -10);
  // Twenty cells would be 40 units, so the list stops at its beginning.
  scroll.ScrollPages(20);
  world.Pass(2);
  EXPECT_EQ(Place(), 0);
  EXPECT_EQ(scroll.Part(), 0);
}

TEST_F(ScrollTest, AListGoesWithItsBarAndTheWheel) {
  ScrollBar& bar = world.scenes.Active().AddChild("Bar").Add<ScrollBar>();
  bar.step = 0.5f;
  GridScroll& scroll = AddGrid();
  scroll.scrollBar = &bar;
  scroll.InitScroll(*content.Get<Grid>());
  window.Add<MouseWheelScrollInput>([&](MouseWheelScrollInput& wheel) {
    wheel.backgroundUIItem = window.Get<TouchItem>();
    wheel.scrollBar = &bar;
  });
  scroll.ScrollToPosition(-6);
  world.Pass(2);
  EXPECT_EQ(Place(), -6) << "the bar, which follows, doesn't hold it up";
  // The bar shows the part of the way that is done, 6 of 14 units.
  EXPECT_NEAR(bar.Value(), 6.f / 14, 0.001f);

  // The pointer has not yet entered the window, so the wheel is ignored.
  Touches::Wheel(-1);
  world.Step(0.1);
  EXPECT_NEAR(bar.Value(), 6.f / 14, 0.001f) << "the mouse is elsewhere";
  Touches::Move(Touches::mouse, {500, 500});
  world.Step(0.1);
  Touches::Wheel(-1);
  world.Step(0.1);
  // A step of 0.5 is half of the 14 units, and 7 more from -6 make -13.
  EXPECT_NEAR(Place(), -13, 0.01f);
}

TEST_F(ScrollTest, AListRestsAtTheNearestMultiple) {
  DiagonalScroll& scroll = Add<DiagonalScroll>();
  // The rests are multiples of 6. A value halfway goes to the even multiple: 9 and 15 both go to 2
  // * 6, and -9 goes to -2 * 6.
  for (const auto [value, rest] : {std::pair{8.f, 6.f}, {9.f, 12.f}, {15.f, 12.f}, {-9.f, -12.f}, {2.f, 0.f}})
    EXPECT_EQ(scroll.RoundScrollValue(value), rest) << value;
}

TEST_F(ScrollTest, APathIsDraggedOnItsSlopeBetweenItsEnds) {
  DiagonalScroll& scroll = Add<DiagonalScroll>();
  scroll.ySpeed = 0.5f;
  scroll.snapSize = 1;
  scroll.Init();
  // The limit is multiplied by the speed along the dragged axis, so the speeds are set before it.
  scroll.SetEndLimit(10);
  scroll.SetPos(-4);
  EXPECT_EQ(content.transform.Position(), Vector3(-4, -2, 0));
  // Four drags of 4 from -4 would reach -20; the end limit holds x at -10, and y follows at half
  // of that.
  for (int i = 0; i < 4; ++i) Drag({-4, 0}, 3);
  world.Pass(2);
  EXPECT_EQ(content.transform.Position(), Vector3(-10, -5, 0));
  // The start limit was left at 0, so a wish for 20 is drawn back to 0.
  scroll.SetValue(20);
  world.Pass(2);
  EXPECT_EQ(Place(), 0);
}

TEST_F(ScrollTest, PagesTurnOneByOne) {
  Scroll& scroll = Add<Scroll>();
  scroll.center = {3, 0};  // the first page begins at its left edge
  scroll.size = {6, 2};
  scroll.pageSize = 4;  // one and a half fit
  scroll.pagesCount = 5;
  scroll.dontAllowScrollMoreThanOnePage = true;
  Connection pages = scroll.onScrollToPage.Connect([this](int page) { log += std::to_string(page) + " "; });
  world.Step(0.1);
  // Five pages have the indices 0 to 4, so 7 ends at the last one.
  scroll.SetToPage(7);
  EXPECT_EQ(scroll.GetCurrentPage(), 4);
  scroll.SetToPage(1);
  Drag({-3.9f, 0}, 4);
  world.Pass(1);
  EXPECT_EQ(scroll.GetCurrentPage(), 2) << "however fast the finger is";
  // The log holds nothing of the two SetToPage calls, which raised no event.
  EXPECT_EQ(log, "2 2 ");
  scroll.EmulateDragScroll(2);
  EXPECT_EQ(log, "2 2 ") << "it is there";
  scroll.EmulateDragScrollDelta(-1);
  // The second step counts from the goal of the first, though no time has passed between them: 2 -
  // 1 - 1 = 0.
  scroll.EmulateDragScrollDelta(-1);
  world.Pass(1);
  EXPECT_EQ(scroll.GetCurrentPage(), 0);

  // One page of 4 units is narrower than the window of 6, which leaves nothing to scroll.
  scroll.pagesCount = 1;
  scroll.Commit();
  scroll.SetToPage(3);
  EXPECT_EQ(Place(), 0) << "all pages fit";
}

}  // namespace
}  // namespace ui
