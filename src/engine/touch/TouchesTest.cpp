/*
 * Plays fingers, keys and passing frames into Touches in a small world and checks what reaches the
 * items. Items made by AddItem write their events to one log, so an expectation checks their order
 * as well as their number. TakeLog empties the log, so the next expectation sees only what came
 * after it. Pixel turns a point of the world into the pixel where the camera shows it. The fixture
 * is built anew for each test, so no finger or item carries over.
 */
#include "BoxCollider.h"
#include "CircleCollider.h"
#include "PolygonCollider.h"
#include "TouchItem.h"
#include "Touches.h"
#include "engine/TestWorld.h"
#include "engine/picture/Camera.h"
#include "engine/picture/ClipArea.h"

namespace engine {
namespace {

struct TouchesTest : testing::Test {
  // Members are built in this order and destroyed in reverse: the camera needs the world, and the
  // connections end before the log that their handlers write to.
  TestWorld world;
  Camera& camera = world.Root().AddChild("camera").Add<Camera>();
  std::string log;
  Connections connections;

  // A button of 1 by 1 that writes down what happens to it.
  TouchItem& AddItem(SceneObject& parent, const std::string& name, Vector3 position = {}) {
    SceneObject& object = parent.AddChild(name);
    object.transform.SetPosition(position);
    object.Add<BoxCollider>();
    auto& item = object.Add<TouchItem>();
    Listen(item.Pressed, name + " pressed, ");
    Listen(item.Released, name + " released, ");
    Listen(item.Clicked, name + " clicked, ");
    return item;
  }
  TouchItem& AddItem(const std::string& name, Vector3 position = {}) {
    return AddItem(world.scenes.Active(), name, position);
  }
  void Listen(Event<>& event, const std::string& line) {
    connections += event.Connect([this, line] { log += line; });
  }

  Vector2 Pixel(Vector2 point) const { return camera.ToScreen(Vector3(point)); }
  // Finger 0 is also Touches::mouse, so after the release it still counts as pointing there.
  void Tap(Vector2 point, int finger = 0) {
    Touches::Press(finger, Pixel(point));
    Touches::Release(finger);
  }
  std::string TakeLog() { return std::exchange(log, ""); }
};

TEST_F(TouchesTest, TheTopmostCameraWinsThenTheNearestThenTheOneDrawnLast) {
  auto& windows = world.Root().AddChild("windows camera").Add<Camera>();
  windows.depth = 1;
  const int layer = world.Layer("Windows");
  // The two masks share no layer, so each object is seen by just one of the cameras.
  windows.layers = uint64_t(1) << layer;
  camera.layers = ~windows.layers;

  const auto top = [&] {
    const auto* object = Touches::WhatIsAt(Pixel({}));
    return object ? object->name : "";
  };
  AddItem("first");
  EXPECT_EQ(top(), "first");
  auto& second = AddItem("second").Owner();
  EXPECT_EQ(top(), "second");
  // Depths now differ: z 5 lies behind the two at 0 and z -1 in front. "last" at 0 comes later in
  // the tree than "near", which shows that depth counts before order.
  AddItem("far", {0, 0, 5});
  auto& near = AddItem("near", {0, 0, -1}).Owner();
  AddItem("last");
  EXPECT_EQ(top(), "near");
  // The farthest of all at z 50, yet it wins, because its camera lies on top.
  auto& window = AddItem("window", {0, 0, 50}).Owner();
  window.SetLayerOfTree(layer);
  EXPECT_EQ(top(), "window");
  // The mask leaves out the layer of the window, so the best of the other camera comes first.
  EXPECT_EQ(Touches::AllAt(Pixel({}), camera.layers).front(), &near);
  // These are first, second, far, near, last and window.
  EXPECT_EQ(Touches::AllAt(Pixel({})).size(), 6);

  window.Get<BoxCollider>()->SetEnabled(false);
  EXPECT_EQ(top(), "near");
  near.SetActive(false);
  // Of the three left at z 0, "last" was added last.
  EXPECT_EQ(top(), "last");
  // The window's collider is off, so "second" is now the only one that the upper camera can hit.
  second.SetLayerOfTree(layer);
  EXPECT_EQ(top(), "second") << "a highlighted object is lifted over the rest";
  second.Destroy();
  EXPECT_EQ(top(), "last") << "what is destroyed can't be hit, even before the frame ends";
}

TEST_F(TouchesTest, ShapesAreHitWhereTheyAreSeen) {
  const auto isHit = [&](Vector2 point) { return Touches::WhatIsAt(Pixel(point)) != nullptr; };
  SceneObject& object = world.scenes.Active().AddChild("shape");
  object.transform.SetPosition(Vector2{2, 1});
  object.transform.SetScale({2, 1, 1});
  // Scaled to 2 by 1 and then turned, the box is 1 wide and 2 high around (2, 1): x from 1.5 to
  // 2.5, y from 0 to 2.
  object.transform.SetAngle(90);
  auto& box = object.Add<BoxCollider>();
  EXPECT_TRUE(isHit({2.4f, 1.9f}));
  // This point would lie inside if the angle were ignored: x from 1 to 3, y from 0.5 to 1.5.
  EXPECT_FALSE(isHit({2.9f, 1.4f}));
  EXPECT_NEAR(box.Bounds().Size().y, 2, 1e-5);
  // A shape shrunk to nothing can't be hit even at its centre.
  object.transform.SetScale(0);
  EXPECT_FALSE(isHit({2, 1}));
  object.transform.SetRotation({});
  object.transform.SetScale(1);
  box.Destroy();
  EXPECT_FALSE(isHit({2, 1}));

  object.Add<CircleCollider>().radius = 1;
  // 0.7 both ways is 0.99 from the centre, just inside the radius of 1; 0.8 both ways is 1.13,
  // outside.
  EXPECT_TRUE(isHit({2.7f, 1.7f}));
  EXPECT_FALSE(isHit({2.8f, 1.8f}));
  object.Get<CircleCollider>()->SetEnabled(false);
  object.Add<PolygonCollider>().points = {{-1, -1}, {1, -1}, {1, 1}, {0, 0}, {-1, 1}};
  // Relative to the object this is (-0.8, 0.5). The slope of the notch is at height 0.8 there, so
  // the point lies below it, inside.
  EXPECT_TRUE(isHit({1.2f, 1.5f}));
  EXPECT_FALSE(isHit({2, 1.5f})) << "in its notch";
}

TEST_F(TouchesTest, WhatAClipAreaHidesIsNotTouched) {
  SceneObject& list = world.scenes.Active().AddChild("list");
  // The area reaches from x -1 to 1, while the tile reaches from 0.5 to 1.5. Its right half is
  // hidden.
  list.Add<ClipArea>().size = {2, 1};
  AddItem(list, "tile", {1, 0});
  AddItem("behind", {1.2f, 0, 1});
  // Both buttons lie under 0.9 and the tile is nearer; at 1.1 the tile is clipped and the one
  // behind gets the touch.
  Tap({0.9f, 0});
  Tap({1.1f, 0});
  EXPECT_EQ(TakeLog(),
            "tile pressed, tile released, tile clicked, behind pressed, behind released, behind clicked, ");
}

TEST_F(TouchesTest, AClickNeedsPressAndReleaseOnTheSameItem) {
  AddItem("a");
  AddItem("b", {2, 0});
  Tap({});
  EXPECT_EQ(TakeLog(), "a pressed, a released, a clicked, ");

  Touches::Press(0, Pixel({}));
  // Items are held only by a press, so "b" hears nothing when the finger slides onto it.
  Touches::Move(0, Pixel({2, 0}));
  Touches::Release(0);
  EXPECT_EQ(TakeLog(), "a pressed, a released, ");

  Touches::Press(0, Pixel({}));
  // The missed release is made up for at the old pixel, before the finger moves. That is why "a"
  // still gets its click.
  Touches::Press(0, Pixel({2, 0}));  // the end of the first was missed
  EXPECT_EQ(TakeLog(), "a pressed, a released, a clicked, b pressed, ");
  world.Pause(true);
  Touches::Release(0);
  EXPECT_EQ(TakeLog(), "b released, ") << "whoever leaves the app holds nothing any more";

  auto& blocker = AddItem("blocker", {0, 0, -1}).Owner();
  Touches::Press(0, Pixel({}));
  // Now "a" lies under the finger, but the press hit the blocker, so neither is clicked.
  blocker.SetActive(false);
  Touches::Release(0);
  EXPECT_EQ(TakeLog(), "blocker pressed, blocker released, ");
}

// The longer a frame takes, the further a button slides between press and release.
TEST_F(TouchesTest, AButtonThatMovesOnUnderARestingFingerIsClicked) {
  auto& button = AddItem("button").Owner();
  const auto pressWhileItMoves = [&](Vector2 finger) {
    button.transform.SetPosition(Vector2{});
    Touches::Press(0, Pixel({}));
    // The button now reaches from x 2.5 to 3.5 and no longer lies under the finger. The click
    // rests on the finger having hardly moved and on the button's new centre being free.
    button.transform.SetPosition(Vector2{3, 0});
    Touches::Move(0, Pixel(finger));
    Touches::Release(0);
    return TakeLog();
  };
  EXPECT_EQ(pressWhileItMoves({0.05f, 0}), "button pressed, button released, button clicked, ");
  EXPECT_EQ(pressWhileItMoves({-1, 0}), "button pressed, button released, ") << "the finger has left it";
  button.transform.SetPosition(Vector2{});
  Touches::Press(0, Pixel({}));
  button.transform.SetPosition(Vector2{3, 0});
  // Nine units wide, the cover reaches from -4.5 to 4.5 and so hides the button's new place too.
  AddItem("cover", {0, 0, -1}).Owner().transform.SetScale({9, 9, 1});
  Touches::Release(0);
  EXPECT_EQ(TakeLog(), "button pressed, button released, ") << "something has come over it";
}

TEST_F(TouchesTest, ADragOfTheListDoesNotClickItsTile) {
  auto& list = AddItem("list");
  // Nearer than the list, so that a tap at their common centre hits the tile.
  auto& tile = AddItem(list.Owner(), "tile", {0, 0, -1});
  Tap({});
  EXPECT_EQ(TakeLog(), "tile pressed, list pressed, tile released, list released, tile clicked, ");

  Touches::Press(0, Pixel({}));
  Touches::Move(0, Pixel({0.2f, 0}));
  EXPECT_EQ(list.ScreenPosition(), Pixel({0.2f, 0}));
  // Ends the tile's press only. At the release below, the tile is no longer pressed and so can't
  // be clicked.
  Touches::CancelBelow(list.Owner());
  EXPECT_FALSE(tile.IsPressed());
  EXPECT_TRUE(list.IsPressed());
  Touches::Release(0);
  EXPECT_EQ(TakeLog(), "tile pressed, list pressed, tile released, list released, ");
}

TEST_F(TouchesTest, TwoFingersPressTwoItemsAndTheSecondOnTheSameIsIgnored) {
  auto& a = AddItem("a");
  AddItem("b", {2, 0});
  Touches::Press(1, Pixel({}));
  Touches::Press(2, Pixel({2, 0}));
  // Counts as a touch but holds nothing, since finger 1 already has "a". Its release therefore
  // leaves "a" pressed.
  Touches::Press(3, Pixel({0.1f, 0}));
  EXPECT_EQ(Touches::Count(), 3);
  EXPECT_EQ(a.Finger(), 1);
  Touches::Release(3);
  Touches::Release(1);
  Touches::Release(2);
  EXPECT_EQ(TakeLog(), "a pressed, b pressed, a released, a clicked, b released, b clicked, ");
}

TEST_F(TouchesTest, HandlersMayRemoveWhatIsPressed) {
  auto& list = AddItem("list");
  auto& tile = AddItem(list.Owner(), "tile", {0, 0, -1});
  // Takes away the list and its tile between the release and the click.
  connections += tile.Released.Connect([&] { list.Owner().Destroy(); });
  // The error is caught and noted by the world, and the list above the tile is pressed all the
  // same.
  connections += tile.Pressed.Connect([] { throw std::runtime_error("broken handler"); });
  Tap({});
  EXPECT_EQ(TakeLog(), "tile pressed, list pressed, tile released, list released, ") << "no click on a ruin";
  EXPECT_EQ(world.TakeErrors(), "broken handler\n");

  auto& once = AddItem("once");
  connections += once.Released.Connect([&] { once.SetEnabled(false); });
  Tap({});
  EXPECT_EQ(TakeLog(), "once pressed, once released, ") << "nor on what is switched off";

  auto& other = AddItem("other");
  Touches::Press(0, Pixel({}));
  other.Owner().Destroy();
  // Lets a frame pass after the destruction. The finger's reference is then empty, so not even
  // Released is heard.
  world.Step(0.1);
  Touches::Move(0, Pixel({0.1f, 0}));
  Touches::Release(0);
  EXPECT_EQ(TakeLog(), "other pressed, ");
}

class Target : public Component {
 public:
  // Bound by name: the text "5" in the call arrives here as a number.
  void Add(int number) { sum += number; }
  int sum = 0;
  DESCRIBE(Target, (Component), Add)
};
REGISTER(Target)

TEST_F(TouchesTest, CodeClicksWhatIsCoveredAndCallsWhatIsBound) {
  auto& item = AddItem("item");
  AddItem("blocker", {0, 0, -1});
  auto& target = world.scenes.Active().AddChild("target").Add<Target>();
  item.calls = {{&target.Owner(), "Add", "5"}};
  item.Click();
  EXPECT_EQ(TakeLog(), "item pressed, item released, item clicked, ");
  EXPECT_EQ(target.sum, 5);

  // A tutorial swallows a click: it takes the calls off, and puts them back when it hears of the click.
  const auto bound = std::exchange(item.calls, {});
  connections += item.Clicked.Connect([&] { item.calls = bound; });
  // The calls were copied while still empty, before the handler put them back, so this click adds
  // nothing. The next one finds them: 5 + 5 = 10.
  item.Click();
  EXPECT_EQ(target.sum, 5);
  item.Click();
  EXPECT_EQ(target.sum, 10);
  item.SetEnabled(false);
  TakeLog();
  item.Click();
  EXPECT_EQ(TakeLog(), "");
  EXPECT_EQ(target.sum, 10);
}

TEST_F(TouchesTest, ThePointerIsOverAListAlsoOnItsTiles) {
  auto& list = AddItem("list");
  AddItem(list.Owner(), "tile", {0.5f, 0, -1});
  Listen(list.PointerIn, "in, ");
  Listen(list.PointerOut, "out, ");
  // The list reaches from -0.5 to 0.5 and the tile from 0 to 1. At 0.7 only the tile is hit, but
  // the list above it still counts, so there is one "in" and one "out".
  for (const float x : {-2.f, -0.2f, 0.7f, 2.f}) Touches::Move(Touches::mouse, Pixel({x, 0}));
  EXPECT_EQ(TakeLog(), "in, out, ");
}

TEST_F(TouchesTest, SwitchedOffFingersDoNothingButTheBackKeyIsStillRead) {
  AddItem("a");
  Listen(Touches::AnyPress(), "any, ");
  // Nothing lies there, yet AnyPress is raised.
  Tap({4, 4});
  EXPECT_EQ(TakeLog(), "any, ");
  Touches::Press(0, Pixel({}));
  Touches::SetEnabled(false);
  // The touch is still among Fingers as Ended until the frame closes, but no longer counts.
  EXPECT_EQ(Touches::Count(), 0);
  Touches::Release(0);
  Tap({});
  EXPECT_EQ(TakeLog(), "a pressed, any, a released, ");

  Touches::SetEnabled(true);
  TouchItem& list = AddItem("list", {3, 0});
  const TouchItem& tile = AddItem(list.Owner(), "tile", {0, 0, -1});
  // Runs in the middle of the press, after the tile and before the list.
  connections += list.Owner().Child(0).Get<TouchItem>()->Pressed.Connect([] { Touches::SetEnabled(false); });
  Touches::Press(1, Pixel({3, 0}));
  EXPECT_FALSE(tile.IsPressed() || list.IsPressed()) << "the press itself has ended all";
  Listen(list.PointerOut, "out, ");
  Touches::SetEnabled(true);
  // Only points, without a press. The release then raises no Released, but a finger other than the
  // mouse leaves the screen and so leaves the list.
  Touches::Move(1, Pixel({3, 0}));
  TakeLog();
  Touches::Release(1);
  EXPECT_EQ(TakeLog(), "out, ");

  const auto answer = [&](const char* line, bool isDone) {
    return Touches::OnBack([this, line, isDone] {
      log += line;
      return isDone;
    });
  };
  const auto lobby = answer("lobby ", true), window = answer("window ", true);
  auto hint = answer("hint ", false);
  // Asked from the latest on: the hint declines, the window takes the key, and the lobby isn't
  // asked.
  Touches::Key("Escape");
  EXPECT_EQ(TakeLog(), "hint window ");
  EXPECT_FALSE(Touches::IsKeyNew("Escape"));
}

TEST_F(TouchesTest, AFrameSeesEachTouchBeginMoveRestAndEnd) {
  using Phase = Touch::Phase;
  const auto phase = [] { return Touches::Fingers().at(0).phase; };
  Touches::Press(1, {100, 100});
  Touches::Move(1, {130, 100});
  Touches::Key("F1");
  // Still Began after the move, though the way is already 130 - 100 = 30.
  EXPECT_EQ(phase(), Phase::Began);
  EXPECT_EQ(Touches::Fingers()[0].way, (Vector2{30, 0}));
  EXPECT_TRUE(Touches::IsKeyNew("F1"));
  world.Step(0.1);
  EXPECT_EQ(phase(), Phase::Resting);
  EXPECT_FALSE(Touches::IsKeyNew("F1"));
  Touches::Move(1, {130, 90});
  EXPECT_EQ(phase(), Phase::Moved);
  Touches::Release(1);
  EXPECT_EQ(phase(), Phase::Ended);
  EXPECT_EQ(Touches::Count(), 0);
  world.Step(0.1);
  EXPECT_TRUE(Touches::Fingers().empty());
}

}  // namespace
}  // namespace engine
