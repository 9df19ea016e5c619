/*
 * Checks that bundles are held exactly as long as somebody needs them: a scene, the owner of an
 * asset, a template's place in a window or a category being cached. The fixture starts a manager
 * and hands it to AssetBundleSceneManager. Most tests then load something, let world time pass and
 * compare Counts, whose digits tell how often the test bundles are held.
 */
#include "AssetBundleRef.h"
#include "AssetBundleRefForGO.h"
#include "AssetBundleSceneManager.h"
#include "BundleCategoriesManager.h"
#include "TestBundles.h"
#include "engine/content/SceneFiles.h"

namespace framework {
namespace {

struct AssetBundleSceneManagerTest : BundlesTest {
  std::string failed;
  // Appends a word on each call, so a test sees how often it was called and not just that it was.
  const std::function<void()> onError = [this] { failed += "failed "; };

  AssetBundleSceneManagerTest() {
    engine::UseSceneFiles(world);
    Start();
    AssetBundleSceneManager::Initialize(manager.get());
    world.Step(0.1);
  }
};

TEST_F(AssetBundleSceneManagerTest, ABundleStaysAsLongAsItsScene) {
  AssetBundleSceneManager::LoadScene(
      {.bundleName = "lobby", .sceneName = "Lobby", .additionalBundlesToDownload = {"promos/sale"}});
  world.Pass(1);
  ASSERT_TRUE(world.scenes.Find("Lobby"));
  EXPECT_TRUE(world.scenes.Find("Lobby")->FindNamed("tile"));
  EXPECT_EQ(Counts(), "111");
  // This copy has no group, so the counts must not change because of it.
  world.scenes.LoadAdditive("Lobby");  // not by this way
  AssetBundleSceneManager::LoadScene({.bundleName = "lobby", .sceneName = "Lobby", .additive = true});
  world.Pass(1);
  // The second load of the lobby raises only the middle digit. What the lobby needs is still held
  // once, and the sale bundle belongs to the first load alone.
  EXPECT_EQ(Counts(), "121");
  // Three copies are closed but only two have a group. The last one finds no group left, and the
  // counts must end at 0, not below.
  for (int i = 0; i < 3; ++i) world.scenes.Unload("Lobby");
  world.Step(0.1);
  EXPECT_EQ(Counts(), "000");
  EXPECT_TRUE(world.assets.Bundles().empty());
}

TEST_F(AssetBundleSceneManagerTest, TheCallerMayChooseTheMoment) {
  std::function<AssetBundleSceneManager::SceneLoad()> start;
  AssetBundleSceneManager::LoadSceneEx({.bundleName = "lobby", .sceneName = "Lobby"},
                                       [&](auto load) { start = load; });
  world.Pass(1);
  EXPECT_FALSE(world.scenes.Find("Lobby"));
  // The bundles are in memory before the scene is, held by the group inside `start`.
  EXPECT_EQ(Counts(), "110");
  start();
  world.Step(0.1);
  EXPECT_TRUE(world.scenes.Find("Lobby"));
}

TEST_F(AssetBundleSceneManagerTest, WhatCannotBeLoadedIsToldAndLetGo) {
  // With a single try the failure is final within the second that passes below.
  policy->tries = 1;
  server->Switch("fail bundle 404");
  AssetBundleSceneManager::LoadScene({.bundleName = "lobby", .sceneName = "Lobby", .onError = onError});
  world.Pass(1);
  EXPECT_EQ(failed, "failed ");
  EXPECT_EQ(Counts(), "000");
  server->Switch("ok");
  // Here the bundle loads but the scene isn't in it, so the failure comes from the scene load and
  // must release the stored group.
  AssetBundleSceneManager::LoadScene({.bundleName = "lobby", .sceneName = "Cellar", .onError = onError});
  world.Pass(1);
  EXPECT_EQ(failed, "failed failed ");
  EXPECT_EQ(Counts(), "000");
  // A bundle unknown to the manager is the caller's mistake. It throws at once and `onError` isn't
  // used.
  EXPECT_THROW(AssetBundleSceneManager::LoadScene({.bundleName = "cellar", .sceneName = "Cellar"}),
               ArgumentError);
  world.TakeErrors();
}

TEST_F(AssetBundleSceneManagerTest, WhoeverHearsOfAFailureMayTryAgainAtOnce) {
  policy->tries = 1;
  server->Switch("fail bundle 404");
  // Runs inside `onError`, when the failed group has already been unloaded, so the new load starts
  // with a group of its own.
  const auto tryAgain = [this] {
    server->Switch("ok");
    AssetBundleSceneManager::LoadScene({.bundleName = "lobby", .sceneName = "Lobby"});
  };
  AssetBundleSceneManager::LoadScene({.bundleName = "lobby", .sceneName = "Lobby", .onError = tryAgain});
  world.Pass(1);
  EXPECT_TRUE(world.scenes.Find("Lobby"));
  world.TakeErrors();
}

TEST_F(AssetBundleSceneManagerTest, AManagerMayGoWhileItLoads) {
  server->Switch("hang bundle");
  AssetBundleSceneManager::LoadScene({.bundleName = "lobby", .sceneName = "Lobby", .onError = onError});
  world.Pass(1);
  // The bundles go with the manager. The waiting group then sees empty references, counts them as
  // complete and failed, and so ends instead of waiting forever.
  manager.reset();
  world.Pass(1);
  EXPECT_EQ(failed, "failed ");
}

TEST_F(AssetBundleSceneManagerTest, AnAssetsOwnerKeepsItsBundle) {
  engine::SceneObject& owner = world.Root().AddChild("owner");
  std::string found;
  const auto show = [&](auto& asset) { found += asset.Owner().name + " "; };
  AssetBundleRef<AssetBundleRefForGO> banner("Promos/Sale:Banner");
  // Both requests come before the bundle is there, so there are two loads. Each returns its own
  // hold, and one hold for the owner remains, hence "001" below.
  for (int i = 0; i < 2; ++i) banner.LoadAsset(manager.get(), &owner, show);
  world.Pass(1);
  // Answered within the call from the stored reference, so no time has to pass before the check.
  banner.LoadAsset(manager.get(), &owner, show);
  EXPECT_EQ(found, "banner banner banner ");
  EXPECT_EQ(Counts(), "001");
  owner.Destroy();
  world.Step(0.1);
  EXPECT_EQ(Counts(), "000");

  engine::SceneObject& other = world.Root().AddChild("other");
  // The coin exists but lacks the component, while the note doesn't exist at all. The two cases
  // are told apart by their messages below.
  AssetBundleRef<AssetBundleRefForGO>("common:coin").LoadAsset(manager.get(), &other, show, onError);
  AssetBundleRef<engine::SceneObject>("common:note")
      .LoadAsset(
          manager.get(), &other, [](engine::SceneObject&) {}, onError);
  world.Pass(1);
  EXPECT_EQ(failed, "failed failed ");
  EXPECT_EQ(world.TakeErrors(), "Cant load asset: coin\nAsset not found: note\n");
  EXPECT_THROW(AssetBundleRef<engine::SceneObject>("a:b:c"), ArgumentError);
}

class Window : public engine::Component {
 public:
  // Called by name and without an argument, so it fetches the copy from Instance, which is set
  // before the message is sent.
  void OnContent() { content = Owner().Get<AssetBundleRefForGO>()->Instance()->name; }
  std::string content;
  DESCRIBE(Window, (Component), OnContent)
};
REGISTER(Window)

TEST_F(AssetBundleSceneManagerTest, ATemplateIsPutIntoItsPlaceOnce) {
  engine::SceneObject& object = world.Root().AddChild("window");
  const Window& window = object.Add<Window>();
  auto& place = object.Add<AssetBundleRefForGO>([&](AssetBundleRefForGO& ref) {
    ref.ObjectToInstantiate = "lobby:tile";
    ref.SendMessageTarget = &object;
    ref.SendMessageMethodName = "OnContent";
    ref.InstantiateOnStart = true;
  });
  world.Step(0.1);
  // The load from OnStart is already under way. This second call must not add a second child.
  place.InstantiatePrefab();
  world.Pass(1);
  EXPECT_EQ(window.content, "tile");
  EXPECT_EQ(object.ChildCount(), 1);
  object.Destroy();
  world.Step(0.1);
  EXPECT_EQ(Counts(), "000");
}

TEST_F(AssetBundleSceneManagerTest, APlaceWhoseTemplateIsMissingTakesAnother) {
  auto& place = world.Root().AddChild("window").Add<AssetBundleRefForGO>();
  // The exception must leave the loading flag cleared, or the call after it would do nothing.
  EXPECT_THROW(place.InstantiateCustomPrefab("cellar:tile"), InvalidOperationError);
  place.InstantiateCustomPrefab("lobby:tile");
  world.Pass(1);
  EXPECT_TRUE(place.Instance());
}

struct PromoCategories : IBundleMetaCategories {
  std::vector<std::string> Categories() const override { return {"PromoBundles"}; }
  std::string GetCategoryFromMeta(const std::string& json) const override {
    return JsonObject(json).GetString("category");
  }
};

TEST_F(AssetBundleSceneManagerTest, ACategoryIsBroughtIntoTheCache) {
  // The file changes after the fixture's manager has started, so a new manager is needed to read
  // it.
  Write("common.json", R"({"meta": {"category": "Unheard"}})");
  manager.reset();
  Start();
  const CategoriesManagerWrapper wrapper(manager.get(), std::make_shared<PromoCategories>(),
                                         CoroutineHelper::Instance());
  // The wrapper has nothing to give until the new manager has had time to start.
  EXPECT_FALSE(wrapper.CategoriesManager());
  world.Pass(0.2);
  const auto categories = wrapper.CategoriesManager();
  const auto loader = categories->TryGetCacheLoaderForTypes({"PromoBundles"});
  loader->StartLoad();
  // The bundle is held only while it is brought into the cache. Once the loader is done the counts
  // are back at 0.
  EXPECT_EQ(Counts(), "001");
  world.Pass(1);
  EXPECT_TRUE(loader->IsDone());
  EXPECT_EQ(loader->Progress(), 1);
  EXPECT_EQ(Counts(), "000");
  // Everything in the category is cached by now, so there is no loader to give.
  EXPECT_FALSE(categories->TryGetCacheLoaderForTypes({"PromoBundles"}));
}

}  // namespace
}  // namespace framework
