/*
 * Runs the bank window in a test world with a packed bundle and a server, and reads the result
 * from the scene as text. The fixture opens the window once and puts a fair's two controllers
 * below it; the tests then switch the fair by global flags, close and reopen the window, and
 * compare the names of cards and banners. World steps between action and check give the tasks time
 * to finish.
 */
#include "BankWindow.h"
#include "EventInBank.h"
#include "app/services/ServiceProvider.h"
#include "engine/touch/Touches.h"
#include "framework/backend/NetworkServiceSettings.h"
#include "framework/bundles/AssetBundleSceneManager.h"
#include "framework/bundles/TestBundles.h"
#include "ui/windows/WindowManager.h"

namespace commerce {
namespace {

using namespace engine;

// An event that runs while the test says so.
bool isFairOpen = false, isFairLookThere = true;
// The fixture fills it with an unknown id between two known ones, to show that the others are
// still sold.
std::vector<std::string> fairPurchases;
const EventBankNames fairNames{"fair", "banner", "small", "cards"};

struct FairBanner : EventBankBannerController {
  bool HasActiveEvent() const override { return isFairOpen; }
  EventBankNames Names() const override { return fairNames; }
  std::string EventId() const override { return "Fair"; }
  // Leaves a mark in the name, by which a test sees that the copy was filled.
  void UpdateBannerData(SceneObject& banner) override { banner.name += " filled"; }
  DESCRIBE(FairBanner, (EventBankBannerController))
};
REGISTER(FairBanner)

struct FairCards : BaseEventBankWindowController {
  bool HasActiveEvent() const override { return isFairOpen; }
  EventBankNames Names() const override {
    // A bundle that doesn't exist makes GetPrefabs answer with none, while GetPurchases still
    // gives the fair's list.
    return isFairLookThere ? fairNames : EventBankNames{"absent", "", "", ""};
  }
  std::optional<std::vector<std::string>> GetPurchases() const override {
    return isFairOpen ? std::optional(fairPurchases) : std::nullopt;
  }
  DESCRIBE(FairCards, (BaseEventBankWindowController))
};
REGISTER(FairCards)

struct BankWindowTest : framework::BundlesTest {
  BankWindowTest() {
    isFairOpen = false;
    fairPurchases = {"coins_3", "unknown", "coins_1"};
    world.assets.Mount("", OpenFolder("content"));
    // The settings name no prefab for the last card, so the bank treats the fair's sixth card like
    // the others.
    Pack("fair", {{"templates/banner.json", R"({"name": "Banner"})"},
                  {"templates/small.json", R"({"name": "Small"})"},
                  {"templates/card.json", R"({"template": "bank/card", "name": "FairCard"})"},
                  {"settings/cards.json", R"({"slotBestPrefab": ":card", "slotPrefab": ":card"})"}});
    Start();
    framework::AssetBundleSceneManager::Initialize(manager.get());
    while (!manager->IsInitialized()) world.Step(0.1);
    world.assets.Find<framework::NetworkServiceSettings>("NetworkServiceSettings")
        ->SetServerUrl(server->Url());
    app::ServiceProvider::Initialize();
    while (!app::ServiceProvider::IsInitialized()) world.Step(0.1);
    ui::AddWindows(world.scenes.Active());
    ui::WindowManager::Current().AllowOpenWindows(true);
    // Opened before the controllers are added, since they must stand below the window: they look
    // for it above themselves.
    Open();
    SceneObject& features = *Window()->Owner().FindNamed("Features");
    features.AddChild("FairBanner").Add<FairBanner>();
    features.AddChild("FairCards").Add<FairCards>();
  }
  void Open() {
    ui::WindowService::ShowBank("test");
    world.Pass(1);
  }
  Ref<BankWindow> Window() { return world.scenes.Active().Find<BankWindow>(); }
  // Gives name and coins of each slot, such as "Card300,000 Card100,000 ".
  std::string Cards() {
    std::string cards;
    for (const auto& slot : world.scenes.Active().FindAll<BankWindowSlot>())
      cards += slot->Owner().name + slot->coinsLabel->Text() + " ";
    return cards;
  }
  std::string Banners() {
    std::string banners;
    // Lists active copies in the order of their creation, not of their place: a banner shown first
    // is named first, even if it lies at the bottom.
    for (SceneObject* banner : Window()->bankWindowBannerContainer->bannersRoot->Children())
      if (banner->IsActive()) banners += banner->name + " ";
    return banners;
  }
};

TEST_F(BankWindowTest, OfSeveralBannersTheBestTwoFindRoom) {
  // The first-pack banner would compete with those of the cases.
  Window()->bankWindowBannerContainer->HideBanner("WOF");
  const auto form = [&](const std::string& name) { return &world.scenes.Active().AddChild(name); };
  const BankWindowBannerContainer::Forms event{.full = form("Event"), .bottom = form("EventSmall")},
      large{.full = form("Large")}, video{.full = form("Video"), .top = form("VideoSmall")};
  struct Banner {
    std::string id;
    BankWindowBannerContainer::Forms forms;
    int priority;
  };
  // In turn: one alone is full, also if it has a top form; bottom and top forms share the place;
  // one without a bottom form keeps it whole; the higher priority wins; and of equals the first.
  const struct {
    std::vector<Banner> banners;
    const char* shown;
  } cases[] = {{{{"a", event, 1}}, "Event "},
               {{{"a", video, 1}}, "Video "},
               {{{"a", event, 1}, {"b", video, 1}}, "EventSmall VideoSmall "},
               {{{"a", large, 1}, {"b", video, 1}}, "Large "},
               {{{"a", event, 0}, {"b", large, 1}}, "Large "},
               {{{"a", event, 1}, {"b", large, 1}}, "Event "}};
  auto& container = *Window()->bankWindowBannerContainer;
  for (const auto& [banners, shown] : cases) {
    for (const auto& [id, forms, priority] : banners) container.ShowBanner(id, forms, priority);
    EXPECT_EQ(Banners(), shown);
    EXPECT_TRUE(container.IsBannerPresent());
    for (const Banner& banner : banners) container.HideBanner(banner.id);
    EXPECT_EQ(Banners(), "");
    EXPECT_FALSE(container.IsBannerPresent());
    world.Step(0.1);
  }

  container.ShowBanner("a", event, 1);
  // While the finger is down the arranging waits, so the second banner is added but not seen. It
  // goes on in a step after the release.
  Touches::Press(Touches::mouse, {});
  container.ShowBanner("b", video, 1);
  EXPECT_EQ(Banners(), "Event ") << "a finger may rest on it";
  Touches::Release(Touches::mouse);
  world.Step(0.1);
  EXPECT_EQ(Banners(), "EventSmall VideoSmall ");
}

TEST_F(BankWindowTest, TheFirstPackLiesAmongTheCardsWhileAnotherBannerHasItsPlace) {
  auto& container = *Window()->bankWindowBannerContainer;
  EXPECT_TRUE(Cards().ends_with("Card300,000 Card100,000 ")) << Cards();
  // Priority 1 beats the 0 of the first-pack banner, and neither has a top form, so that one is
  // hidden. Its pack returns as the sixth card and pushes out the 100,000 pack of the same price.
  container.ShowBanner("a", {.full = &world.scenes.Active().AddChild("Event")}, 1);
  world.Step(0.1);
  EXPECT_TRUE(Cards().ends_with("Card300,000 Card300,000 ")) << Cards();
  container.HideBanner("a");
  world.Step(0.1);
  EXPECT_TRUE(Cards().ends_with("Card300,000 Card100,000 ")) << Cards();
}

TEST_F(BankWindowTest, ABannerThatComesAfterTheBankHasClosedIsThereTheNextTime) {
  auto& container = *Window()->bankWindowBannerContainer;
  Window()->Close();
  world.Pass(1);
  // The container is inactive now, so the banner is stored without being arranged. Opening the
  // window does that once the cards lie there.
  container.ShowBanner("a", {.full = &world.scenes.Active().AddChild("Late")}, 1);
  Open();
  EXPECT_EQ(Banners(), "Late ");
}

TEST_F(BankWindowTest, AnEventGivesTheBankItsLookUntilItEnds) {
  EXPECT_TRUE(Cards().starts_with("Card12,500,000 Card5,000,000 ")) << Cards();
  Window()->Close();
  world.Pass(1);
  isFairOpen = true;
  Open();
  // The order is that of fairPurchases, not that of the shop.
  EXPECT_EQ(Cards(), "FairCard750,000 FairCard100,000 ");
  EXPECT_EQ(world.TakeErrors(), "Product not found: unknown\n");
  EXPECT_TRUE(Window()->bankWindowBannerContainer->HasBanner("Fair"));
  EXPECT_EQ(Window()->bankWindowBannerContainer->GetBanner("Fair")->name, "Banner filled");

  Window()->Close();
  world.Pass(1);
  isFairLookThere = false;
  Open();
  // The products come from the event and the slots from the bank itself.
  EXPECT_EQ(Cards(), "Card750,000 Card100,000 ") << "it sells the same without its look";
  // Put back here, since the fixture resets the other flags but not this one.
  isFairLookThere = true;
  world.TakeErrors();

  // The end of the fair closes the window by itself; the next opening finds the ordinary cards.
  isFairOpen = false;
  world.Pass(1);
  EXPECT_FALSE(ui::WindowManager::Current().IsAnyWindowOpened());
  Open();
  EXPECT_TRUE(Cards().starts_with("Card12,500,000 Card5,000,000 ")) << Cards();
  EXPECT_FALSE(Window()->bankWindowBannerContainer->HasBanner("Fair"));
}

TEST_F(BankWindowTest, AnyNumberOfPacksFindsRoom) {
  isFairOpen = true;
  for (const Vector2 screen : {Vector2{1600, 900}, Vector2{720, 1280}})
    for (const size_t count : {1u, 7u, 12u}) {
      SCOPED_TRACE(std::to_string(screen.x) + " wide, packs " + std::to_string(count));
      world.screen = screen;
      // One product repeated is enough, for duplicates aren't merged. Twelve on the wide screen
      // make four columns at two thirds of the size.
      fairPurchases.assign(count, "coins_1");
      Window()->Close();
      world.Pass(1);
      Open();
      const auto slots = Window()->Owner().FindAll<BankWindowSlot>();
      ASSERT_EQ(slots.size(), count);
      for (const auto& slot : slots) {
        // With both opposite corners inside, the whole card lies on the board.
        const Rect card = Drawable::BoundsOf(slot->Owner()), board = Window()->board->Bounds();
        EXPECT_TRUE(board.Contains(card.min) && board.Contains(card.max));
      }
    }
}

}  // namespace
}  // namespace commerce
