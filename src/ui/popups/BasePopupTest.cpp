#include "BasePopup.h"
#include "engine/TestWorld.h"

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
  other.Play();
  EXPECT_FALSE(IsShown(popup));
  EXPECT_EQ(log, "closed");
  EXPECT_TRUE(IsShown(other));
}

}  // namespace
}  // namespace ui
