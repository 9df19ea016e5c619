/*
 * Tests the helpers for scene objects on a small tree that is built anew for each test: walking
 * it, copying templates, timed calls, cached components, the last camera and conversions between
 * transforms. The tests move time on themselves with Step and Pass, so a wait can be checked both
 * before and after its end.
 */
#include "ComponentsCacheHolder.h"
#include "GameObjectUtils.h"
#include "TransformUtils.h"
#include "engine/TestWorld.h"
#include "framework/spare/scene/EngineExtensions.h"
#include "framework/spare/scene/GameObjectActivator.h"
#include "framework/spare/scene/LastCamera.h"

namespace framework {
namespace {

using engine::Camera;
using engine::SceneObject;

struct Blinking : engine::Component {
  void OnEnable() override { log += "on "; }
  void OnDisable() override { log += "off "; }
  std::string log;
  DESCRIBE(Blinking, (Component), log)
};
REGISTER(Blinking)

// a holds b, which holds d, and c.
struct GameObjectUtilsTest : testing::Test {
  engine::TestWorld world;
  SceneObject& a = world.scenes.Active().AddChild("a");
  SceneObject& b = a.AddChild("b");
  SceneObject& c = a.AddChild("c");
  SceneObject& d = b.AddChild("d");
};

TEST_F(GameObjectUtilsTest, FindsItsWayInTheTree) {
  using namespace GameObjectUtils;
  EXPECT_EQ(GetHierarchyPath(a), "a");
  EXPECT_EQ(GetHierarchyPath(d), "a/b/d");
  EXPECT_EQ(TransformUtils::GetHierarchyDepth(a), 0);
  EXPECT_EQ(TransformUtils::GetHierarchyDepth(d), 2);
  using Objects = std::vector<SceneObject*>;
  EXPECT_EQ(GetChildsRecursivePreOrder(a), (Objects{&b, &d, &c}));
  EXPECT_EQ(GetChildsRecursivePostOrder(a), (Objects{&d, &b, &c}));

  a.SetActive(false);
  EXPECT_EQ(GetFirstNotActiveParent(d), nullptr) << "the topmost one isn't looked at";
  b.SetActive(false);
  EXPECT_EQ(GetFirstNotActiveParent(d), &b);
  // a is off, yet c is listed: the object's own switch counts, not those above it.
  EXPECT_EQ(GetChildren(a, true), (Objects{&c}));
  EXPECT_EQ(GetChildrenTrace(a, true), "a:False\n    b:False\n        d:True\n    c:True\n");
}

TEST_F(GameObjectUtilsTest, CopiesTemplates) {
  SceneObject& model = world.Templates().AddChild("Tile");
  model.Add<Camera>();
  // The template has two cameras, so that the one given back can be told from the other by its
  // depth.
  auto& camera = model.Add<Camera>();
  camera.depth = 7;
  SceneObject& label = model.AddChild("Label");
  model.transform.SetPosition(engine::Vector2{1, 2});
  const int own = world.Layer("Tiles");
  model.SetLayerOfTree(own);
  a.layer = world.Layer("Windows");
  a.transform.SetScale(2);
  struct Case {
    bool simple, reset, recursive;
    float x;
    int layer, labelLayer;
  };
  // x is 1 where the template's position is kept and 0 after a reset. Without recursion AddChild
  // moves only the top of the copy to a's layer, and AddChildSimple moves nothing; with it Label
  // follows too.
  const Case cases[] = {{false, false, false, 1, a.layer, own},
                        {false, true, true, 0, a.layer, a.layer},
                        {true, false, false, 1, own, own},
                        {true, true, true, 0, a.layer, a.layer}};
  for (const auto& [simple, reset, recursive, x, layer, labelLayer] : cases) {
    Camera& copy = simple ? GameObjectUtils::AddChildSimple(a, camera, reset, recursive)
                          : GameObjectUtils::AddChild(a, camera, reset, recursive);
    EXPECT_EQ(copy.depth, 7) << "the copy of the one that was given";
    EXPECT_EQ(copy.Owner().Parent(), &a);
    EXPECT_EQ(copy.Owner().transform.Position().x, x);
    EXPECT_EQ(copy.Owner().transform.Scale().x, 1);
    EXPECT_EQ(copy.Owner().layer, layer);
    EXPECT_EQ(copy.Owner().FindChild("Label")->layer, labelLayer);
  }
  EXPECT_EQ(label.layer, own);
  GameObjectUtils::ClearChildren(a);
  EXPECT_EQ(a.ChildCount(), 0);
  EXPECT_FALSE(b.IsActive()) << "out of sight at once";
}

TEST_F(GameObjectUtilsTest, SwitchesAndWaits) {
  auto& blinking = c.Add<Blinking>();
  GameObjectUtils::SwitchActive(c);
  EXPECT_TRUE(c.IsActive());
  // The first "on" comes from adding the component to an active object, the other two from the
  // switch.
  EXPECT_EQ(blinking.log, "on off on ");

  int calls = 0;
  GameObjectUtils::DelayCall(blinking, 0.25f, [&] { ++calls; });
  world.Step(0.2);
  EXPECT_EQ(calls, 0);
  world.Step(0.1);
  EXPECT_EQ(calls, 1);
  GameObjectUtils::DelayCall(blinking, 0.25f, [&] { ++calls; });
  // Hiding the component's object drops the call that still waits, so calls stays at 1.
  c.SetActive(false);
  world.Pass(1);
  EXPECT_EQ(calls, 1);

  engine::AnimationClip clip;
  clip.length = 0.5f;
  auto& player = a.Add<engine::ClipPlayer>([&](auto& added) { added.clip = &clip; });
  GameObjectUtils::PlayAnimation(player, &player, [&] { ++calls; });
  // The clip lasts 0.5 s: after 0.4 s it still plays, and after 0.7 s it has ended.
  world.Pass(0.4);
  EXPECT_EQ(calls, 1);
  world.Pass(0.3);
  EXPECT_EQ(calls, 2);

  d.SetActive(false);
  // The empty entry is passed over, and the activator is gone from b once d is on.
  b.Add<GameObjectActivator>([&](auto& activator) { activator.objectsToActivate = {nullptr, &d}; });
  EXPECT_TRUE(d.IsActive());
  EXPECT_FALSE(b.Get<GameObjectActivator>());
}

TEST_F(GameObjectUtilsTest, RemembersComponents) {
  struct Icon : IComponentsCacheHolder {
    explicit Icon(SceneObject& object) : object(object) {}
    SceneObject& GameObject() const override { return object; }
    SceneObject& object;
  } icon(b);
  using namespace ComponentsCacheHolderExtension;
  auto& camera = ComponentExtension::GetOrAddComponent<Camera>(b.Add<Blinking>());
  EXPECT_EQ(&ComponentExtension::GetOrAddComponent<Camera>(camera), &camera);
  EXPECT_EQ(GetComponentViaCache<Camera>(icon), &camera);
  // The cache doesn't keep the camera alive: once it is destroyed, its entry reads as empty.
  camera.Destroy();
  world.Step(0.1);
  EXPECT_FALSE(GetComponentViaCache<Camera>(icon));
}

TEST_F(GameObjectUtilsTest, TheLastCameraStaysInFront) {
  world.scenes.sources.push_back([](std::string_view) {
    return [](SceneObject& scene) { scene.Add<Camera>([](Camera& camera) { camera.depth = 7; }); };
  });
  auto& last = a.Add<Camera>();
  a.Add<LastCamera>();
  EngineExtensions::DontDestroyOnLoad(a);
  world.Step(0.1);
  EXPECT_EQ(last.depth, 0);
  world.scenes.Load("Lobby");
  world.Pass(0.2);
  // One above the depth 7 of the camera that came with the new scene.
  EXPECT_EQ(last.depth, 8);
}

TEST_F(GameObjectUtilsTest, PlacesObjects) {
  using namespace TransformUtils;
  engine::Transform& t = b.transform;
  // Flip sets the sign and doesn't toggle it, so a scale of -2 that is to be flipped stays -2.
  t.SetScale({-2, 3, 1});
  Flip(t, true, false);
  EXPECT_EQ(t.Scale(), engine::Vector3(-2, 3, 1));
  Flip(t, false, false);
  EXPECT_EQ(t.Scale(), engine::Vector3(2, 3, 1));
  a.transform.SetPosition(engine::Vector2{10, 0});
  // a stands at x = 10, so 4 in the world is -6 within a.
  SetGlobalPosX(t, 4);
  EXPECT_EQ(t.Position(), engine::Vector3(-6, 0));
  // (1, 1) is scaled to (2, 3) and moved by (-6, 0), which gives (-4, 3); c adds nothing, as it
  // sits unmoved in a.
  EXPECT_EQ(ConvertPoint({1, 1}, t, c.transform), engine::Vector3(-4, 3));
  const Bounds box = ConvertBounds({{0, 0}, {1, 1, 1}}, t, c.transform);
  EXPECT_EQ(box, (Bounds{{-6, 0}, {2, 3, 1}}));

  auto& near = a.Add<Camera>();
  auto& far = d.Add<Camera>();
  // With far left at its default height, one unit beside near becomes two beside far.
  near.height = 5;
  EXPECT_EQ(ConvertPoint(near.Owner().transform.WorldPosition() + engine::Vector3(1, 0), near, far).x,
            far.Owner().transform.WorldPosition().x + 2);
}

}  // namespace
}  // namespace framework
