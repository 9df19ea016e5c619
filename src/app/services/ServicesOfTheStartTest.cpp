/*
 * Runs the whole service start in a simulated world against a local server and checks how it copes
 * with failures, resets and repeated requests. Two presenters and their commands are registered at
 * namespace scope, and counters in the command handlers show how often each was asked. The base
 * fixture packs three small bundles, starts the server on them and points the network settings at
 * it; Start() then steps the world until the services are ready. The preloading fixture adds slots
 * to the catalogue and records load events. Waiting means stepping the world, so replies are
 * looked at only after Start() or Pass().
 */
#include <gmock/gmock.h>

#include <atomic>
#include <filesystem>

#include "Config.h"
#include "GameUpdateService.h"
#include "app/connection/NetworkStateProvider.h"
#include "app/features/FeatureManagersContainer.h"
#include "app/features/SupportPageService.h"
#include "app/player/UserServices.h"
#include "app/rewards/IRewardsUI.h"
#include "app/shop/PurchaseRestorationService.h"
#include "app/slot_list/AssetBundleManagerInitializer.h"
#include "app/slot_list/GetAvailableSlotsExCommand.h"
#include "app/slot_list/SlotPreloader.h"
#include "backend/Commands.h"
#include "backend/Server.h"
#include "engine/TestWorld.h"
#include "engine/content/TestContent.h"
#include "engine/platform/Bundle.h"
#include "engine/platform/BundleCache.h"
#include "engine/platform/Http.h"
#include "framework/backend/NetworkServiceSettings.h"

namespace app {
namespace {

using testing::ElementsAre;

struct Sale {
  int price = 0;
};

// Sends one command and turns its reply into a Sale. The subclasses differ only in the command,
// but they have to be types of their own because the features container is asked for a presenter
// by type.
class TestPresenter : public EventPresenter<Sale> {
 public:
  explicit TestPresenter(const char* command) : _command(command) {}

 private:
  void GetConfigApi(OnConfig onSuccess, OnFailure onError) override {
    const auto read = [](const framework::JsonObject& data) {
      return std::make_shared<const Sale>(Sale{data.GetInt("price")});
    };
    CommandReply::Ask(*ServiceProvider::serverConnection, _command, {}, read, onSuccess, onError);
  }
  // Keeps just the pointer, so the text must outlive the presenter, as the string literals of the
  // subclasses do.
  const char* const _command;
};
struct SalePresenter : TestPresenter {
  SalePresenter() : TestPresenter("test.sale") {}
};
struct GiftPresenter : TestPresenter {
  GiftPresenter() : TestPresenter("test.gift") {}
};

// Shared by the tests of one process, so a test that counts must set them to zero first. They are
// atomic so that handlers may run on another thread than the test.
std::atomic<int> salesAsked = 0, giftsAsked = 0;
std::atomic<bool> isClosed = false;
// Counts before it can refuse, so rejected requests show in the totals as well. Otherwise the
// reply is an empty object, which is enough to give a presenter a state.
backend::Json::Object Answer(std::atomic<int>& asked) {
  ++asked;
  if (isClosed) throw backend::CommandError(backend::WrongRequest, "Closed");
  return {};
}
const backend::Commands commands{{"test.sale", [](backend::Call&) { return Answer(salesAsked); }},
                                 {"test.gift", [](backend::Call&) { return Answer(giftsAsked); }}};
const PresenterInitializer saleInitializer(1, [] { return std::make_shared<SalePresenter>(); });
// RequestNewState() leaves this presenter alone, so a test has to call RequestConfig() on it.
const PresenterInitializer giftInitializer(PresenterInitializer::isNotAsked,
                                           [] { return std::make_shared<GiftPresenter>(); });

// The slots that a player may want next, wherever they come from.
struct Wishes : INextSlotNameProvider {
  std::vector<std::string> available;
  std::string next;
  int refreshed = 0;

  std::optional<std::string> NextSlot() const override { return next; }
  std::vector<std::string> AvailableSlots() const override { return available; }
  // Completes within the call, so the preloader doesn't have to wait for the lists.
  void RefreshInfo(std::function<void()> onComplete) override {
    ++refreshed;
    onComplete();
  }
};

// The game's own content and the local backend: all services start as they do for a player.
struct ServicesOfTheStartTest : testing::Test {
  engine::TestWorld world;
  // The process id keeps test processes that run side by side out of each other's folder.
  const std::string bundles = testing::TempDir() + "StartTest." + std::to_string(getpid());
  std::unique_ptr<backend::Server> server;

  // The bundles are packed before the server gets their folder, and the content must be mounted
  // before its network settings can be found and given the server's address.
  ServicesOfTheStartTest() {
    engine::Http::UseGameTime(true);
    world.assets.Mount("", engine::OpenFolder("content"));
    std::filesystem::create_directories(bundles);
    for (const auto* name : {"pirates", "gold", "vip"})
      engine::PackBundle(engine::TestContent({{"scenes/" + std::string(name) + ".json", "{}"}}),
                         bundles + "/" + name + ".bundle");
    server = std::make_unique<backend::Server>(backend::Options{.bundles = bundles});
    Settings<framework::NetworkServiceSettings>("NetworkServiceSettings").SetServerUrl(server->Url());
  }
  ~ServicesOfTheStartTest() override { std::filesystem::remove_all(bundles); }

  // The name must be that of a mounted asset of type T, since the result is dereferenced directly.
  // The reference leads to the asset itself, so changes made before Start() are there when the
  // services begin.
  template <class T>
  T& Settings(const char* name) {
    return *world.assets.Find<T>(name);
  }
  // The seconds that it took.
  double Start() {
    const double before = world.Now().game;
    ServiceProvider::Initialize();
    // Gives up after 600 steps of 0.1, which is 60 seconds of game time.
    for (int i = 0; i < 600 && !ServiceProvider::IsInitialized(); ++i) world.Step(0.1);
    EXPECT_TRUE(ServiceProvider::IsInitialized());
    return world.Now().game - before;
  }
};

TEST_F(ServicesOfTheStartTest, AllGetReadyAndTheSlotsAreListed) {
  Start();
  EXPECT_TRUE(ServiceProvider::assetBundleManager->IsInitialized());
  // The fallback is 0, so 512 has to come from the configuration.
  EXPECT_EQ(Config::Info().GetInt32("cache.size", 0), 512);
  EXPECT_EQ(ServiceProvider::gameUpdate->peaceOfNews, nullptr);
  EXPECT_TRUE(ServiceProvider::featureManagersContainer->Get<SalePresenter>()->GetState());

  IGetAvailableSlotsEx::Data slots;
  ServiceProvider::availableSlotsInfo->GetAvailableSlots([&](const auto& data) { slots = data; }, nullptr);
  world.Pass(1);
  // Stops the test if no reply came, because the next lines dereference the result.
  ASSERT_TRUE(slots);
  EXPECT_EQ(slots->slots.at(0).name, "Starter");
  EXPECT_EQ(slots->slots.at(0).Info()->sceneName, "Starter");
}

// Commands that can wait are sent again later; the configuration holds up the start until it has answered.
TEST_F(ServicesOfTheStartTest, APresentersPlaceIsItsOwn) {
  // Place 1 is already taken by saleInitializer.
  EXPECT_THROW(PresenterInitializer(1, nullptr), std::logic_error);
}

TEST_F(ServicesOfTheStartTest, FailuresDoNotStopIt) {
  for (const auto* command : {"test.sale", "support.page", "news.update"})
    server->Switch(std::string("fail ") + command + " 500");
  // The first repeat of a failed request comes after 3 seconds, so a start below 2 can't have
  // waited for it.
  EXPECT_LT(Start(), 2);
  auto& features = *ServiceProvider::featureManagersContainer;
  EXPECT_FALSE(features.Get<SalePresenter>()->GetState());
  server->Switch("ok");
  world.Pass(4);
  EXPECT_TRUE(features.Get<SalePresenter>()->GetState());

  server->Switch("fail systemCommands.configuration 500");
  server->Switch("fail manifest 500");
  ServiceProvider::Reset();
  world.Pass(10);
  EXPECT_FALSE(ServiceProvider::IsInitialized());
  // Only the configuration recovers here; the failing manifest must be enough to hold up the
  // start.
  server->Switch("ok systemCommands.configuration");
  world.Pass(10);
  EXPECT_FALSE(ServiceProvider::IsInitialized());
  ServiceProvider::Reset();  // while it still waits for the manifest
  world.Pass(10);
  server->Switch("ok");
  EXPECT_LT(Start(), 15);
  world.TakeErrors();
}

// One that always fails costs neither the others nor the server much.
TEST_F(ServicesOfTheStartTest, OnlyWhatHasFailedIsAskedForAgain) {
  Start();
  auto& features = *ServiceProvider::featureManagersContainer;
  // Zeroes the counters before asking, so that a request sent at once is included, and returns
  // sales first, gifts second.
  const auto count = [&](double seconds, const std::function<void()>& ask) {
    salesAsked = giftsAsked = 0;
    ask();
    world.Pass(seconds);
    return std::pair(salesAsked.load(), giftsAsked.load());
  };
  isClosed = true;
  const auto askForGift = [&] { features.Get<GiftPresenter>()->RequestConfig(); };
  // Each delay runs from the attempt before, so the requests go out at 0, 3, 9, 21 and 45 seconds,
  // and the next one falls after 50.
  EXPECT_EQ(count(50, askForGift), std::pair(0, 5));  // at once, and after 3, 6, 12 and 24 seconds
  isClosed = false;
  // The repeat that was still pending succeeds now, and that ends the series.
  EXPECT_EQ(count(100, [] {}), std::pair(0, 1));
  EXPECT_EQ(count(100, [&] { features.RequestNewState(); }), std::pair(1, 0));
  world.TakeErrors();
}

struct Ui : IRewardsUI {
  explicit Ui(std::string& log) : log(log) {}
  void Refresh(ResourceType type) override { log += std::string(engine::NameOf(type)) + " "; }
  std::string& log;
};

TEST_F(ServicesOfTheStartTest, RestoredPurchasesRefreshTheGame) {
  Start();
  std::string log;
  IRewardsUI::SetCurrent(std::make_shared<Ui>(log));
  engine::Connections connections;
  auto& restoration = *ServiceProvider::purchaseRestoration;
  connections += restoration.OnPurchaseRestoreEvent.Connect([&] { log += "restored "; });
  connections +=
      ServiceProvider::userServices->OnUserDataChanged.Connect([&](const auto&) { log += "user "; });
  connections += ServiceProvider::featureManagersContainer->Get<SalePresenter>()->OnStateChanged.Connect(
      [&](const auto&) { log += "sale "; });
  restoration.OnPurchaseRestore();
  // The event and both refreshes happen inside the call; the user data and the sale follow only
  // when the world has run on.
  EXPECT_EQ(log, "restored CollectionPacks X2Exp ");
  world.Pass(1);
  EXPECT_EQ(log, "restored CollectionPacks X2Exp user sale ");
}

struct PreloadingTest : ServicesOfTheStartTest {
  std::shared_ptr<Wishes> wishes = std::make_shared<Wishes>();
  std::vector<std::string> loaded;
  // Declared after the list that its handlers write to, so it is destroyed first.
  engine::Connections connections;

  void SetUp() override {
    auto& catalogue = Settings<SlotGameSlotsInfo>("SlotGameSlotsInfo").slotsInfo;
    // The server has bundles for the first three, while "lost" is in the catalogue without one. A
    // slot's id, scene and bundle share one name, so GetLoader() can be given the same name twice.
    for (const auto* name : {"pirates", "gold", "vip", "lost"}) {
      catalogue.emplace_back();
      catalogue.back().slotId = catalogue.back().sceneName = catalogue.back().bundleName = name;
    }
    Start();
    Preloader().ReplaceNameProvider(wishes);
    connections += Preloader().BundleLoadStart.Connect([this] { loaded.push_back("start"); });
    connections += Preloader().BundleLoadComplete.Connect([this] { loaded.push_back(Cached()); });
  }
  ISlotPreloader& Preloader() { return *ServiceProvider::slotPreloader; }
  // Asks in a fixed order, so the text tells what is loaded but not what came first.
  std::string Cached() {
    std::string names;
    for (const auto* name : {"pirates", "gold", "vip"})
      if (Preloader().GetLoader(name, name).IsLoaded()) names += name + std::string(" ");
    return names;
  }
};

TEST_F(PreloadingTest, FetchesWhatThePlayerMayWantNextAndOnlyOnce) {
  // The fixture adds no "unknown" to the catalogue and "lost" has no bundle, which leaves
  // "pirates" and "gold" to fetch.
  wishes->available = {"unknown", "lost", "pirates"};
  wishes->next = "gold";
  Preloader().PreloadNextSlot(false);
  Preloader().PreloadNextSlot(false);
  EXPECT_TRUE(Preloader().GetLoader("pirates", "pirates").InProgress());
  EXPECT_FALSE(ServiceProvider::networkStateProvider->requestStateListener.HasWorkingRequests())
      << "a sign would tell the player of its troubles";
  world.Pass(5);
  // Two bundles give two starts and two completions, so the second call added none. At the first
  // completion only "pirates" is loaded, at the second both are.
  EXPECT_THAT(loaded, ElementsAre("start", "start", "pirates ", "pirates gold "));
  EXPECT_EQ(wishes->refreshed, 2);

  // A cache that can't keep them doesn't get them again and again.
  engine::BundleCache::Clear();
  Preloader().PreloadNextSlot(true);
  world.Pass(5);
  EXPECT_EQ(loaded.size(), 4u);
}

TEST_F(PreloadingTest, OneAfterAnotherAndACancelledOneMakesRoom) {
  // The loader learns of a cancellation by asking its bar, so setting the flag is all the test has
  // to do.
  struct Bar : framework::AbstractProgressBar {
    bool isCancelled = false;
    bool IsOperationCancelled() const override { return isCancelled; }
    void SetProgress(float, int64_t, int64_t, std::string_view) override {}
  };
  server->Switch("delay bundle 2");
  Bar& bar = world.Root().AddChild("bar").Add<Bar>();
  auto& cancelled = Preloader().GetLoader("pirates", "pirates");
  cancelled.SetProgressBar(&bar);
  cancelled.StartPreload();
  Preloader().GetLoader("gold", "gold").StartPreload();
  // There is one start for two requests: "gold" has to wait while "pirates" is loading.
  EXPECT_THAT(loaded, ElementsAre("start"));
  bar.isCancelled = true;
  world.Pass(5);
  EXPECT_EQ(Cached(), "gold ");
  EXPECT_FALSE(cancelled.InProgress());
}

}  // namespace
}  // namespace app
