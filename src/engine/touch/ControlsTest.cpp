/*
 * Drives the touch controls as a finger and a keyboard would, and checks what they report and
 * where their objects end up. Points are given in world units and go through the camera to the
 * screen before Touches gets them, so a hit depends on the camera, the colliders and the depth of
 * objects. Controls that follow a finger or glide are given a Step or Pass of the test world
 * before they are looked at. Counting allocations needs a program built with a sanitizer's
 * runtime.
 */
#include <sanitizer/allocator_interface.h>

#include "BoxCollider.h"
#include "CameraAnchor.h"
#include "Grid.h"
#include "ProgressBar.h"
#include "ScrollBar.h"
#include "TextInput.h"
#include "ToggleGroup.h"
#include "Touches.h"
#include "engine/TestWorld.h"
#include "engine/picture/Camera.h"

namespace engine {
namespace {

struct ControlsTest : testing::Test {
  TestWorld world;
  Camera& camera = world.Root().AddChild("camera").Add<Camera>();
  Connections connections;

  SceneObject& AddTouchable(SceneObject& parent, Vector2 position = {}, Vector2 size = {1, 1}) {
    SceneObject& object = parent.AddChild("touchable");
    object.transform.SetPosition(position);
    object.Add<BoxCollider>().size = size;
    object.Add<TouchItem>();
    return object;
  }
  SceneObject& AddTouchable(Vector2 position = {}, Vector2 size = {1, 1}) {
    return AddTouchable(world.scenes.Active(), position, size);
  }
  // Finger 0 throughout, so each Press has to be followed by a Release before the next finger is
  // put down.
  void Press(Vector2 point) { Touches::Press(0, camera.ToScreen(Vector3(point))); }
  void Move(Vector2 point) { Touches::Move(0, camera.ToScreen(Vector3(point))); }
  void Tap(Vector2 point) {
    Press(point);
    Touches::Release(0);
  }
};

TEST_F(ControlsTest, OneToggleOfAGroupIsOn) {
  auto& group = world.scenes.Active().AddChild("group").Add<ToggleGroup>();
  std::vector<Toggle*> toggles;
  for (const float x : {0.f, 2.f, 4.f}) {
    SceneObject& object = AddTouchable({x, 0});
    auto& dot = object.AddChild("dot");
    toggles.push_back(&object.Add<Toggle>([&](Toggle& toggle) { toggle.shownWhenOn = &dot; }));
    group.Add(*toggles.back());
  }
  std::vector<int> selected;
  connections += group.Changed.Connect([&](int index) { selected.push_back(index); });
  Tap({2, 0});
  // A second tap on the chosen toggle neither turns it off nor reports it again, so there is a
  // single 1 in the list below.
  Tap({2, 0});
  EXPECT_TRUE(toggles[1]->IsOn());
  group.Select(2);
  EXPECT_EQ(selected, (std::vector{1, 2}));
  for (int i = 0; i < 3; ++i) {
    EXPECT_EQ(toggles[size_t(i)]->IsOn(), i == 2);
    EXPECT_EQ(toggles[size_t(i)]->shownWhenOn->IsActive(), i == 2);
  }
}

TEST_F(ControlsTest, AGridCountsOnlyWhatIsThereAndSortsNumbersByValue) {
  auto& object = world.scenes.Active().AddChild("grid");
  auto& grid = object.Add<Grid>([](Grid& grid) {
    grid.cellWidth = 2;
    grid.cellHeight = 3;
    grid.columns = 2;
    grid.sortByName = true;
  });
  // As text "10" would come before "9"; by value it comes after. The inactive child and the
  // destroyed one mustn't take up a cell.
  for (const char* name : {"10", "hidden", "9", "gone", "item 10", "item 009"}) object.AddChild(name);
  object.FindChild("hidden")->SetActive(false);
  object.FindChild("gone")->Destroy();
  grid.Reposition();
  std::string order;
  for (const auto* item : grid.Items()) order += item->name + ", ";
  EXPECT_EQ(order, "item 009, item 10, 9, 10, ");
  // The fourth item is in the second column and the second row, one cell width of 2 to the right
  // and one height of 3 down.
  EXPECT_EQ(object.FindChild("10")->transform.Position(), Vector3(2, -3, 0));

  object.FindChild("9")->SetActive(false);
  grid.isCentered = true;
  grid.Reposition();
  // Three items are left. The first row has its two cells of 2 around the middle, at -1 and 1.
  EXPECT_EQ(object.FindChild("item 10")->transform.Position(), Vector3(1, 0, 0));
  EXPECT_EQ(object.FindChild("10")->transform.Position(), Vector3(0, -3, 0)) << "alone in its row";

  const auto lengthWith = [&](float longest) {
    grid.longest = longest;
    grid.Reposition();
    const Transform& last = object.FindChild("item 10")->transform;
    // A centered row reaches as far to the left as to the right, so its length is twice the right
    // edge of its last item: 2 * (1 + 1) = 4 at full size.
    return 2 * (last.Position().x + last.Scale().x * grid.cellWidth / 2);
  };
  EXPECT_EQ(lengthWith(3), 3) << "the items get smaller";
  EXPECT_EQ(lengthWith(9), 4) << "and large again";
}

TEST_F(ControlsTest, AnAnchorFollowsTheCameraAndTheWindow) {
  auto& object = world.scenes.Active().AddChild("anchored");
  object.transform.SetPosition({0, 0, 7});
  auto& anchor = object.Add<CameraAnchor>([](CameraAnchor& anchor) {
    anchor.point = {1, 0};
    anchor.offset = {-1, 1};
  });
  world.screen = {2000, 1000};
  anchor.Refresh();
  // The view is 10 units high and here twice as wide, with its lower right corner at 10, -5. The
  // object's depth of 7 is kept.
  EXPECT_EQ(object.transform.Position(), Vector3(9, -4, 7));
  world.screen = {1000, 1000};
  world.Step(0.1);
  EXPECT_EQ(object.transform.Position(), Vector3(4, -4, 7));
  anchor.ofNativeView = true;
  anchor.point = {0.5f, 1};
  anchor.offset = {};
  anchor.pixelOffset = {50, -100};
  world.Step(0.1);
  // 1000 pixels show 10 units, so 50 and -100 pixels are 0.5 and -1, counted from the middle of
  // the upper edge at 0, 5.
  EXPECT_EQ(object.transform.Position(), Vector3(0.5f, 4, 7));
}

// Its width is ten times the part it is filled to, so what the bar has set can be read from the
// bounds.
class Strip : public Component, public Fillable {
 public:
  void SetFill(float part) override { _part = part; }
  Rect Bounds() const override { return {{0, 0}, {10 * _part, 1}}; }
  DESCRIBE(Strip, (Component))

 private:
  float _part = 1;
};
REGISTER(Strip)

TEST_F(ControlsTest, ABarFillsAllItsPicturesAtOnce) {
  auto& object = world.scenes.Active().AddChild("bar");
  const Ref<Strip> strip(&object.Add<Strip>());
  auto& gone = object.AddChild("gone");
  auto& bar = object.Add<ProgressBar>([&](ProgressBar& bar) { bar.fills = {strip, &gone.Add<Strip>()}; });
  EXPECT_EQ(bar.FillBounds().Size().x, 0);
  // A picture that has been destroyed must be passed over; the other one still gets its half, 5 of
  // 10.
  gone.Destroy();
  world.Step(0.1);
  bar.SetValue(0.5f);
  EXPECT_EQ(bar.FillBounds().max.x, 5);
  // Values beyond the full bar are cut to 1.
  bar.SetValue(1.3f);
  EXPECT_EQ(bar.Value(), 1);
}

// Of a content 14 long 4 are visible, which leaves 10 to scroll: a value of 0.5 puts the content
// at a height of 5.
struct ScrollTest : ControlsTest {
  SceneObject& object = AddTouchable({}, {4, 4});
  SceneObject& content = object.AddChild("content");
  ScrollArea& area = object.Add<ScrollArea>([this](ScrollArea& area) {
    area.content = &content;
    area.contentLength = 14;
    area.visibleLength = 4;
  });
};

TEST_F(ScrollTest, AFingerDragsTheContentAndLetsItCoast) {
  // Puts the content before the area, so that the finger meets the tile first.
  content.transform.SetPosition({0, 0, -1});
  auto& tile = *AddTouchable(content).Get<TouchItem>();
  bool isClicked = false;
  connections += tile.Clicked.Connect([&] { isClicked = true; });
  Press({});
  // Too short a way to count as a drag: the tile stays pressed and the content where it is.
  Move({0, 0.1f});
  world.Step(0.1);
  EXPECT_EQ(area.Value(), 0);
  EXPECT_TRUE(tile.IsPressed());
  // Now the finger goes on to 2 in steps of 0.4. The area takes the touch over from the tile,
  // which therefore isn't clicked on release.
  for (int i = 1; i <= 5; ++i) {
    Move({0, 0.4f * float(i)});
    world.Step(0.1);
  }
  EXPECT_FALSE(tile.IsPressed());
  EXPECT_NEAR(content.transform.Position().y, 2, 1e-4);
  Touches::Release(0);
  world.Pass(3);
  EXPECT_FALSE(isClicked);
  // The finger alone brought it to 2 of 10, a value of 0.2; the rest is coasting, which must be
  // over after the three seconds.
  EXPECT_GT(area.Value(), 0.25f);
  const float resting = area.Value();
  world.Step(0.1);
  EXPECT_EQ(area.Value(), resting);

  area.SetValue(0);
  Tap({});
  EXPECT_TRUE(isClicked);
}

TEST_F(ScrollTest, ItScrollsToAnObjectOfItsContent) {
  auto& target = AddTouchable(content, {0, -5});
  area.ScrollTo(target);
  // The target is 5 below the beginning of the content, half of the 10 that can be scrolled.
  EXPECT_EQ(area.Value(), 0.5f);
  area.ScrollTo(1, 1);
  world.Pass(0.5);
  // Halfway from 0.5 to 1 after half of the second, with some room for a glide that isn't even.
  EXPECT_NEAR(area.Value(), 0.75, 0.1);
  world.Pass(1);
  EXPECT_EQ(area.Value(), 1);
  EXPECT_EQ(content.transform.Position().y, 10);
  area.contentLength = 3;
  area.SetValue(1);
  EXPECT_EQ(content.transform.Position().y, 0) << "a short content stays where it is";
}

TEST_F(ScrollTest, NewRowsMoveNothingAndATurnOfTheScreenComesBackToTheSamePlace) {
  const auto placeAfter = [&](float contentLength, float visibleLength) {
    area.contentLength = contentLength;
    area.visibleLength = visibleLength;
    // So short a step that a glide hardly gets on, and a change of place must come from the new
    // lengths.
    world.Step(0.001);
    return content.transform.Position().y;
  };
  area.SetValue(0.5f);
  // The place in units is kept, not the value: 5 was half of 10 and is now a quarter of 20.
  EXPECT_EQ(placeAfter(24, 4), 5);
  EXPECT_EQ(placeAfter(24, 30), 0) << "all is seen";
  // The place from before is remembered while there is nothing to scroll, and taken up again.
  EXPECT_EQ(placeAfter(24, 4), 5);
  area.ScrollTo(1, 1);
  world.Pass(0.5);
  const float gliding = content.transform.Position().y;
  EXPECT_NEAR(placeAfter(44, 4), gliding, 0.1);
  Press({});
  EXPECT_NEAR(placeAfter(34, 4), gliding, 0.1);
  // A content of 9 with 4 visible can go no further than 5.
  EXPECT_EQ(placeAfter(9, 4), 5) << "the last rows have gone";
}

TEST_F(ScrollTest, TheBarAndTheAreaMoveTogether) {
  auto& thumb = AddTouchable({4, 2}, {1, 1});
  auto& track = world.scenes.Active().AddChild("track");
  track.transform.SetPosition(Vector2{4, 2});
  thumb.SetParent(track);
  auto& bar = track.Add<ScrollBar>([&](ScrollBar& bar) {
    bar.thumb = thumb.Get<TouchItem>();
    bar.length = 4;
    bar.area = &area;
  });
  // The thumb is gripped 0.2 above its middle, and this distance is kept: the finger moves 2 down,
  // half of the bar's 4, without a jump at the start.
  Press({4, 2.2f});
  Move({4, 0.2f});
  world.Step(0.1);
  EXPECT_NEAR(area.Value(), 0.5, 1e-5);
  area.SetValue(1);
  EXPECT_NEAR(thumb.transform.Position().y, -4, 1e-5);
  Touches::Release(0);
  bar.StepUp();
  // StepUp goes a tenth back towards the beginning.
  EXPECT_NEAR(area.Value(), 0.9, 1e-5);
}

thread_local int allocations = 0;  // other threads may still be at work for an earlier test

TEST_F(ScrollTest, AFrameWithoutInputAllocatesNothing) {
  object.Add<CameraAnchor>();
  object.Add<Grid>();
  object.Add<Toggle>();
  object.Add<TextInput>().Focus();
  object.AddChild("bar").Add<ScrollBar>([&](ScrollBar& bar) { bar.thumb = object.Get<TouchItem>(); });
  Press({});
  // The first frames may still allocate what is used again later; counting begins after them.
  world.Step(0.1);
  world.Step(0.1);
  __sanitizer_install_malloc_and_free_hooks([](const volatile void*, size_t) { ++allocations; },
                                            [](const volatile void*) {});
  allocations = 0;
  world.Step(0.1);
  // Takes the count and sets it back to 0, so that the check at the end counts from the release
  // on.
  EXPECT_EQ(std::exchange(allocations, 0), 0);
  Touches::Release(0);
  EXPECT_GT(allocations, 0) << "they are counted";
}

class Label : public Component {
 public:
  void SetText(std::string value) { text = std::move(value); }
  std::string text;
  DESCRIBE(Label, (Component), text, SetText)
};
REGISTER(Label)

TEST_F(ControlsTest, ATextIsTypedCharacterByCharacter) {
  SceneObject& object = AddTouchable();
  auto& label = object.AddChild("label").Add<Label>();
  auto& input = object.Add<TextInput>([&](TextInput& input) {
    input.label = &label.Owner();
    input.placeholder = "Code";
    input.maxLength = 6;
  });
  std::string last;
  connections += input.Changed.Connect([&](const std::string& text) { last = text; });
  connections += input.Submitted.Connect([&](const std::string& text) { last = "sent " + text; });
  const auto type = [](std::initializer_list<const char*> keys) {
    for (const char* key : keys) Touches::Key(key);
  };
  EXPECT_EQ(label.text, "Code");
  // Nothing has the focus yet, so these letters mustn't turn up in what follows.
  Touches::Type("lost");
  Tap({});
  Touches::Type("Приз🎁\n");
  EXPECT_EQ(last, "Приз🎁");
  // The cursor counts characters, not bytes: these five take up twelve in UTF-8.
  EXPECT_EQ(input.Cursor(), 5);
  type({"Left", "Left", "Backspace"});
  EXPECT_EQ(label.text, "Пр|з🎁");
  Touches::Type("12345");
  // Four characters were there and six are allowed, so only the first two of the five digits fit.
  EXPECT_EQ(last, "Пр12з🎁");
  // End and Backspace take away the last character, Home and Delete the first; the Backspace
  // between them finds nothing before the cursor. Return submits and gives up the focus.
  type({"End", "Backspace", "Home", "Backspace", "Delete", "Return"});
  EXPECT_EQ(last, "sent р12з");
  EXPECT_FALSE(input.IsFocused());

  input.Focus();
  Tap({3, 3});
  EXPECT_FALSE(input.IsFocused());
  input.SetText("too long");
  EXPECT_EQ(label.text, "too lo");
  input.SetText("");
  EXPECT_EQ(label.text, "Code");

  input.Focus();
  auto& next = world.scenes.Active().AddChild("next").Add<TextInput>();
  // The focus moves on to the other input, so the first shows its placeholder again without a
  // cursor.
  next.Focus();
  Touches::Type("secret");
  EXPECT_EQ(next.Text(), "secret");
  EXPECT_EQ(label.text, "Code");

  input.Focus();
  input.SetText("ab");
  input.SetCursor(1);
  // The handler replaces the text while the x is still being typed. The new letter is two bytes
  // long, so a cursor kept from the old text could fall between them.
  connections += input.Changed.Connect([&](const std::string&) { input.SetText("ж"); });
  Touches::Type("x");
  EXPECT_EQ(label.text, "|ж") << "no letter is cut in two";
}

}  // namespace
}  // namespace engine
