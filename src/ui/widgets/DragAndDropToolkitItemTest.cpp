/*
 * Drives items with simulated touches and checks what the targets and the drop listener hear.
 * Field writes entries and exits into one shared log, so the order of calls can be compared as a
 * string. World positions are turned into screen points by the camera, and a step of the world
 * after each move lets the items update.
 */
#include "DragAndDropToolkitItem.h"
#include "engine/TestWorld.h"
#include "engine/picture/Camera.h"
#include "engine/touch/BoxCollider.h"
#include "engine/touch/Touches.h"
#include "ui/spare/ToolkitScrollDragAndDropDokatka.h"

namespace ui {
namespace {

using namespace engine;

struct Field : Component, IDragOverTarget {
  void OnDragOverEnter(SceneObject& dragged) override { log += dragged.name + ">" + Owner().name + " "; }
  void OnDragOverExit() override { log += Owner().name + "> "; }
  // It is shared by all fields, so the fixture clears it, or one test would see the text of
  // another.
  static std::string log;
};
std::string Field::log;

struct DragAndDropTest : testing::Test {
  TestWorld world;
  SceneObject& root = world.scenes.Active();
  Camera& camera = root.AddChild("Camera").Add<Camera>();

  DragAndDropTest() { Field::log.clear(); }
  SceneObject& Add(const std::string& name, float x) {
    SceneObject& object = root.AddChild(name);
    object.transform.SetPosition(Vector2{x, 0});
    // An area 1 wide around x 2 reaches from 1.5 to 2.5.
    object.Add<BoxCollider>([](BoxCollider& area) { area.size = {1, 1}; });
    return object;
  }
  Vector2 At(float x, float y = 0) const { return camera.ToScreen({x, y, 0}); }
  void MoveTo(float x) {
    Touches::Move(1, At(x));
    world.Step(0.1);
  }
};

TEST_F(DragAndDropTest, ACopyIsDroppedOnWhatLiesBelow) {
  SceneObject& plant = Add("plant", 0);
  plant.Add<TouchItem>();
  auto& item = plant.Add<DragAndDropToolkitItem>();
  for (const auto& [name, x] : {std::pair("a", 2.f), {"b", 4.f}}) Add(name, x).Add<Field>();
  std::string dropped;
  const Connection drops = item.OnDrop.Connect([&](const DragAndDropToolkitItem::Objects& objects) {
    for (const auto* object : objects) dropped += object->name + " ";
    dropped += ".";
  });

  Touches::Press(1, At(0.2f));
  // The grip at 0.2 keeps the copy 0.2 behind the finger: it stands at 2 over a, at 4 over b, at
  // 5.8 over nothing, and at 4 again.
  for (const float x : {2.2f, 4.2f, 6.f, 4.2f}) MoveTo(x);
  EXPECT_NEAR(root.FindChild("draggedObject")->transform.Position().x, 4, 0.01) << "where it was gripped";
  EXPECT_EQ(plant.transform.Position().x, 0);
  Touches::Release(1);
  world.Step(0.1);
  // The targets are given the item's own object, hence "plant" and not "draggedObject". The last
  // "b> " comes from the release.
  EXPECT_EQ(Field::log, "plant>a a> plant>b b> plant>b b> ");
  EXPECT_EQ(dropped, "b .");
  EXPECT_FALSE(root.FindChild("draggedObject"));

  Touches::Press(1, At(0));
  MoveTo(2);
  // Disabling the item takes the copy away and makes a hear its exit, but raises no OnDrop, so the
  // dropped text stays as it was.
  plant.SetActive(false);
  world.Step(0.1);
  EXPECT_FALSE(root.FindChild("draggedObject")) << "it doesn't stay in the air";
  EXPECT_TRUE(Field::log.ends_with("plant>a a> "));
  EXPECT_EQ(dropped, "b .");
}

TEST_F(DragAndDropTest, AListLetsAnEntryOutAtItsSide) {
  SceneObject& object = Add("list", 0);
  auto& touch = object.Add<TouchItem>();
  auto& list = object.Add<ScrollArea>([&](ScrollArea& area) {
    area.content = &object.AddChild("content");
    area.contentLength = 10;
    area.visibleLength = 5;
  });
  object.Add<ToolkitScrollDragAndDropDokatka>([&](ToolkitScrollDragAndDropDokatka& added) {
    added.scroll = &list;
    added.uiItem = &touch;
  });
  Touches::Press(1, At(0));
  Touches::Move(1, At(0, 2));
  world.Step(0.1);
  EXPECT_GT(list.Value(), 0.3f);
  // The touch area ends at x 0.5, so the finger is now beyond its side. The press ends though the
  // finger is still down, and the list runs back to its beginning.
  Touches::Move(1, At(3, 2));
  world.Step(0.1);
  EXPECT_FALSE(touch.IsPressed());
  world.Pass(0.6);
  EXPECT_EQ(list.Value(), 0);
}

}  // namespace
}  // namespace ui
