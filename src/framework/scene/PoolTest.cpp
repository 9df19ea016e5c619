/*
 * Runs Pool against scenes of a test world: the order of reuse, the loss of a scene, and the
 * choice of the scene for the holder. The last test covers SimpleParentPrefabPool, which also
 * tracks the components in use and raises events.
 */
#include "Pool.h"
#include "engine/TestWorld.h"
#include "engine/picture/Camera.h"
#include "framework/spare/scene/ObjectsPool.h"
#include "framework/values/Errors.h"

namespace framework {
namespace {

using engine::Ref;
using engine::SceneObject;

struct PoolTest : testing::Test {
  PoolTest() {
    // Every scene name gets a builder that adds nothing, so the tests can load whatever name they
    // like.
    world.scenes.sources.push_back([](std::string_view) { return [](SceneObject&) {}; });
    world.log.output = nullptr;
  }
  void Load(const char* scene) {
    world.scenes.Load(scene);
    world.Step(0.1);
  }

  engine::TestWorld world;
  SceneObject& icon = world.Templates().AddChild("Icon");
};

TEST_F(PoolTest, HandsOutWhatWasFreedLast) {
  Load("Slot");
  Pool pool(&icon);
  SceneObject& a = pool.Allocate();
  SceneObject& b = pool.Allocate();
  // Without a name of its own the holder takes that of the prototype, hence Icon twice: first the
  // holder, then the copy.
  EXPECT_EQ(a.Path(), "[PooledObjects]/Icon/Icon");
  SceneObject& reel = world.scenes.Active().AddChild("Reel");
  reel.transform.SetPosition(engine::Vector2{3, 4});
  a.SetParent(reel, SceneObject::Keep::Local);
  pool.Free(&a);
  EXPECT_FALSE(a.IsActive());
  // Free has moved the object from the reel to the holder, yet it keeps its place in the world.
  EXPECT_EQ(a.transform.WorldPosition(), reel.transform.WorldPosition());
  pool.Free(&b);
  pool.Free(&b);  // is told, and changes nothing
  pool.Free(nullptr);
  EXPECT_EQ(&pool.Allocate(), &b);
  EXPECT_EQ(&pool.Allocate(), &a);
  EXPECT_TRUE(a.IsActive());

  pool.Free(&a);
  pool.Free(&b);
  // The list now holds a and then b, so Allocate meets the destroyed b first and goes on to a.
  b.Destroy();
  EXPECT_EQ(&pool.Allocate(), &a) << "one that is gone is passed over";

  pool.Init(3);
  // The object a still hangs under the holder while in use, and Init adds three: 1 + 3 = 4.
  EXPECT_EQ(a.Parent()->ChildCount(), 4);
}

TEST_F(PoolTest, BeginsAnewInTheNextScene) {
  Load("Slot");
  Pool pool(&icon, "Icons");
  const Ref<SceneObject> inUse = &pool.Allocate();
  pool.Free(&pool.Allocate());
  Load("Lobby");
  EXPECT_FALSE(inUse);
  // The holder went with the first scene, so Free throws before it looks at the object it was
  // given.
  EXPECT_THROW(pool.Free(&icon), InvalidOperationError);
  SceneObject& next = pool.Allocate();
  EXPECT_EQ(next.Path(), "[PooledObjects]/Icons/Icon");
  EXPECT_EQ(next.Scene()->name, "Lobby");
  pool.Free(&next);
  EXPECT_EQ(&pool.Allocate(), &next);
}

TEST_F(PoolTest, KeepsItsObjectsInTheSceneOfTheirModel) {
  Load("Lobby");
  world.scenes.LoadAdditive("Slot");
  world.Step(0.1);
  SceneObject& slot = *world.scenes.Find("Slot");
  Pool ofScene(&slot.AddChild("Tile"));
  EXPECT_EQ(ofScene.Allocate().Scene(), &slot);
  Pool ofTemplate(&icon);
  // The template lies in no scene, so the holder that ofScene made in Slot is found and shared.
  EXPECT_EQ(ofTemplate.Allocate().Scene(), &slot) << "where others are already";

  // With that holder gone the search finds none, and the scene given to the constructor decides.
  slot.FindChild("[PooledObjects]")->Destroy();
  Pool inLobby(&icon, "", world.scenes.Find("Lobby"));
  EXPECT_EQ(inLobby.Allocate().Scene()->name, "Lobby");
  EXPECT_THROW(Pool(nullptr), ArgumentNullError);
}

TEST_F(PoolTest, KnowsTheComponentsThatAreInUse) {
  using engine::Camera;
  Load("Slot");
  auto& model = icon.Add<Camera>();
  SceneObject& home = world.scenes.Active().AddChild("Home");
  SceneObject& away = world.scenes.Active().AddChild("Away");
  SimpleParentPrefabPool<Camera> pool(&home, &model, true, true);
  std::string log;
  engine::Connections connections;
  connections += pool.OnCreateObject.Connect([&](Camera&) { log += "create "; });
  connections += pool.OnFlushObject.Connect([&](Camera&) { log += "flush "; });
  connections += pool.OnDestroyObject.Connect([&](Camera&) { log += "destroy "; });

  const auto a = pool.GetObject(), b = pool.GetObject();
  a->Owner().SetParent(away);
  b->Owner().SetParent(away);
  pool.ReturnObject(*a);
  EXPECT_EQ(a->Owner().Parent(), &home);
  EXPECT_ANY_THROW(pool.ReturnObject(*a));
  EXPECT_EQ(pool.ActiveObjectsCount(), 1);
  pool.Flush();
  EXPECT_EQ(b->Owner().Parent(), &home);
  pool.GetObject();
  pool.GetObject();
  pool.Clear();
  // Two creations serve four calls of GetObject, as the last two reuse what came back. Clear
  // destroys both although they are in use.
  EXPECT_EQ(log, "create create flush destroy destroy ");
  EXPECT_EQ(pool.ActiveObjectsCount(), 0);
}

}  // namespace
}  // namespace framework
