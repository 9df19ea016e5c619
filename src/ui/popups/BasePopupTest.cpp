/*
 * Drives popups and sliding panels through simulated time and checks where the panel stands,
 * whether it is shown and which callbacks have come. AddPopup builds a popup whose closed place is
 * x = 5 and whose open place is x = 0, so a position of 0 means fully open. Both slides keep their
 * default of one second, and the checks stand a little before or after each expected change.
 */
#include "BasePopup.h"
#include "PopupAnimation.h"
#include "engine/TestWorld.h"
#include "engine/platform/Bundle.h"
#include "ui/windows/MessageBox.h"
#include "ui/windows/WindowManager.h"

namespace ui {
namespace {

struct BasePopupTest : testing::Test {
  engine::TestWorld world;
  std::string log;

  BasePopup& AddPopup() {
    auto& object = world.scenes.Active().AddChild("Popup");
    auto& popup = object.Add<BasePopup>([&](BasePopup& added) {
      added.transformToAnimate = &object.AddChild("Panel");
      added.closedPosition = {5, 0, 0};
      added.popupShowDuration = 2;
      added.stopable = true;
    });
    popup.Init();
    return popup;
  }
  static float PlaceOf(const BasePopup& popup) { return popup.transformToAnimate->transform.Position().x; }
  static bool IsShown(const BasePopup& popup) { return popup.transformToAnimate->IsActive(); }
};

TEST_F(BasePopupTest, ItStaysAWhileAndLeavesByItself) {
  BasePopup& popup = AddPopup();
  EXPECT_FALSE(IsShown(popup));
  // Open at about 1 s, it stands for 2 s and slides out by about 4 s. The checks fall at 1.2, 2.7
  // and 4.3 s.
  popup.Play();
  world.Pass(1.2);
  EXPECT_EQ(PlaceOf(popup), 0);
  world.Pass(1.5);
  EXPECT_EQ(PlaceOf(popup), 0);
  EXPECT_TRUE(popup.InProgress());
  world.Pass(1.6);
  EXPECT_FALSE(popup.InProgress());
  EXPECT_FALSE(IsShown(popup));
}

TEST_F(BasePopupTest, TheEndOfASlideTurnsToWhatIsWanted) {
  BasePopup& popup = AddPopup();
  popup.Play();
  world.Pass(1.2);
  for (const std::string name : {"a", "b"}) popup.StopWithCallback([this, name] { log += name; });
  // The closing slide began at 1.2 s and is still under way, so this only changes what is wanted.
  // Both callbacks come at about 2.2 s, and the way back ends at about 3.2 s.
  popup.Play();
  world.Pass(0.8);
  EXPECT_EQ(log, "");
  world.Pass(0.4);
  EXPECT_EQ(log, "ab") << "each is told once";
  world.Pass(1);
  EXPECT_EQ(PlaceOf(popup), 0) << "it has come back";
  EXPECT_EQ(log, "ab");
}

TEST_F(BasePopupTest, AnotherOneTakesItsPlaceAtOnce) {
  BasePopup& popup = AddPopup();
  BasePopup& other = AddPopup();
  popup.Play();
  world.Pass(1.2);
  popup.StopWithCallback([this] { log += "closed"; });
  // The first popup's callback comes within this call, with no time passing in between.
  other.Play();
  EXPECT_FALSE(IsShown(popup));
  EXPECT_EQ(log, "closed");
  EXPECT_TRUE(IsShown(other));
}

TEST_F(BasePopupTest, ItWaitsUntilNoWindowCoversIt) {
  world.assets.Mount("", engine::OpenFolder("content"));
  AddWindows(world.scenes.Active());
  WindowManager::Current().AllowOpenWindows(true);
  BasePopup& popup = AddPopup();
  popup.Play();
  MessageBox::Show({"", "Really?", {"OK"}});
  // Longer than the 4 s of a whole showing, so only the window can be what keeps it.
  world.Pass(10);
  EXPECT_TRUE(IsShown(popup));
  WindowManager::Current().TryCloseActiveWindow();
  world.Pass(1.5);
  EXPECT_TRUE(IsShown(popup));
  world.Pass(3);
  EXPECT_FALSE(IsShown(popup));
}

TEST_F(BasePopupTest, APanelSlidesOpenAndClosedByTurns) {
  auto& panel = world.scenes.Active().AddChild("Panel").Add<PopupAnimation>([](PopupAnimation& added) {
    added.transformToAnimate = &added.Owner();
    added.openedPosition = {3, 0, 0};
  });
  const engine::Connection opened = panel.OnHintOpened.Connect([this] { log += "open "; });
  const engine::Connection closed = panel.OnHintClosed.Connect([this] { log += "closed "; });
  panel.Open();
  world.Pass(0.5);
  // Halfway through opening: the slide ends at 1 s, tells of it, and only then turns back until
  // about 2 s.
  panel.Close();
  EXPECT_FALSE(panel.DesiredStateOpen());
  world.Pass(0.7);
  EXPECT_EQ(log, "open ") << "a slide comes to its end";
  world.Pass(1.2);
  EXPECT_EQ(log, "open closed ");
  EXPECT_EQ(panel.Owner().transform.Position().x, 0);
}

}  // namespace
}  // namespace ui
