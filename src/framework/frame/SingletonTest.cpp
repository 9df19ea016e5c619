/*
 * Checks that a singleton is made once for each world, that singleton components either outlive
 * their scene or go with it, and that cached values, component lookups and named listeners behave
 * as their callers expect. Each test gets a fixture of its own, so it starts in a fresh world with
 * empty per-world slots. Plain globals are shared between tests and have to be reset by the test
 * that reads them.
 */
#include "SingletonBehaviour.h"
#include "engine/TestWorld.h"
#include "framework/scene/ComponentsCache.h"
#include "framework/spare/frame/NamedDelegateHolder.h"
#include "framework/spare/frame/Singleton.h"
#include "framework/spare/values/CachedValue.h"
#include "framework/values/Errors.h"

namespace framework {
namespace {

struct SingletonTest : testing::Test {
  engine::TestWorld world;
};

struct Bank : DisposableSingleton<Bank> {
  int coins = 0;
};

TEST_F(SingletonTest, ThereIsOneInEachWorld) {
  Bank::Instance().coins = 7;
  EXPECT_EQ(Bank::Instance().coins, 7);
  // The slot is already filled here, so making a second Bank by hand has to fail.
  EXPECT_THROW(Bank(), Error);
  {
    // The inner world is the current one until the block ends, so Bank starts again at 0 and the
    // outer 7 is untouched.
    engine::TestWorld other;
    EXPECT_EQ(Bank::Instance().coins, 0);
  }
  EXPECT_EQ(Bank::Instance().coins, 7);
  Bank::Dispose();
  EXPECT_EQ(Bank::Instance().coins, 0);
}

struct Mirror : Singleton<Mirror> {
  Mirror() { Instance().seen = this; }
  Mirror* seen = nullptr;
};

TEST_F(SingletonTest, OneIsThereWhileItIsMade) { EXPECT_EQ(Mirror::Instance().seen, &Mirror::Instance()); }

// Not kept per world, so the test sets it back to 0 before counting.
int made = 0;
class Music : public SingletonBehaviour<Music> {
  void Init() override { ++made; }
};
class Hall : public SingleSceneBehaviour<Hall> {};

TEST_F(SingletonTest, TheFirstBehaviourStays) {
  made = 0;
  engine::SceneObject& first = world.scenes.Active().AddChild("first");
  engine::SceneObject& second = world.scenes.Active().AddChild("second");
  first.Add<Music>();
  second.Add<Music>();
  // The second Music destroys its owner while it is being added, before any step.
  EXPECT_TRUE(second.IsDestroyed());
  world.Step(0);
  world.scenes.Active().Destroy();
  world.Step(0);
  EXPECT_EQ(&Music::Instance()->Owner(), &first) << "it outlives its scene";
  // Once the kept one is gone, Instance() gives nothing instead of making another, which is why
  // made stays at 1.
  first.Destroy();
  world.Step(0);
  EXPECT_FALSE(Music::Instance());
  EXPECT_EQ(made, 1);

  engine::SceneObject& hall = world.scenes.Active().AddChild("hall");
  // Asking for a Hall doesn't make one, unlike Music.
  EXPECT_FALSE(Hall::Instance());
  hall.Add<Hall>();
  EXPECT_TRUE(Hall::Instance());
  hall.Destroy();
  world.Step(0);
  world.scenes.Active().Add<Hall>();
  EXPECT_EQ(&Hall::Instance()->Owner(), &world.scenes.Active());
}

TEST_F(SingletonTest, CachedValueFollowsItsHash) {
  int hash = 1, calculated = 0;
  CachedValue<int, int> value([&] { return ++calculated; }, [&] { return hash; });
  // One calculation gives 1 + 1; calculating at each call would give 1 + 2. With the new hash it
  // is 2 + 2.
  EXPECT_EQ(value.Value() + value.Value(), 2);
  hash = 2;
  EXPECT_EQ(value.Value() + value.Value(), 4);

  CachedObject<int, int> missing([&] { return ++calculated, nullptr; }, [&] { return hash; });
  missing.Value();
  missing.Value();
  // The count goes from 2 to 4, as a null result isn't kept and each call tries again.
  EXPECT_EQ(calculated, 4);
}

TEST_F(SingletonTest, ComponentsAreLookedForOnce) {
  engine::SceneObject& object = world.Root().AddChild("icon");
  ComponentsCache cache(&object);
  EXPECT_FALSE(cache.GetComponent<Hall>());
  object.Add<Hall>();
  // A miss is remembered too, so only a new cache sees the added Hall.
  EXPECT_FALSE(cache.GetComponent<Hall>());
  EXPECT_EQ(ComponentsCache(&object).GetComponent<Hall>(), object.Get<Hall>());
}

struct Listener : engine::Object {
  explicit Listener(std::string& log) : log(log) {}
  void First(int number) { log += "first" + std::to_string(number) + " "; }
  void Second(int number) { log += "second" + std::to_string(number) + " "; }
  std::string& log;
};

TEST_F(SingletonTest, TheNewestListenerIsCalledFirst) {
  std::string log;
  Listener listener(log);
  NamedDelegateHolder<int> holder;
  holder.AddListener("win", {&listener, &Listener::First});
  holder.AddListener("win", {&listener, &Listener::Second});
  holder.GetListener("win")(5);
  EXPECT_EQ(log, "second5 first5 ");
  EXPECT_TRUE(holder.RemoveListener("win", {&listener, &Listener::First}));
  EXPECT_TRUE(holder.RemoveListener("win", {&listener, &Listener::Second}));
  EXPECT_FALSE(holder.RemoveListener("win", {&listener, &Listener::Second}));
  EXPECT_FALSE(holder.GetListener("win"));
}

}  // namespace
}  // namespace framework
