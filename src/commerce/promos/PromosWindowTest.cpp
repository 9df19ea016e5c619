/*
 * Opens offer windows on bundles packed for the test and checks which view appears, what the
 * opener is told and what is logged. The fixture starts the world, waits for the bundle manager
 * and only then adds the windows. The tests then step the world, mostly through LoadedView() and
 * IsOpen(), since loading and closing take time.
 */
#include "PromoNotificationParser.h"
#include "PromosWindow.h"
#include "app/shop/IPurchases.h"
#include "framework/bundles/AssetBundleSceneManager.h"
#include "framework/bundles/TestBundles.h"
#include "ui/windows/WindowManager.h"

namespace commerce {
namespace {

using namespace engine;
using ui::WindowManager;

// Writes down each purchase instead of making it; the test raises the outcome itself, unless
// answersAtOnce is set.
struct Store : app::IPurchases {
  bool IsInitialized() const override { return isOpen; }
  void MakePurchase(const std::string& productId, const std::string& source, const std::string& window, bool,
                    int64_t) override {
    log += productId + "|" + source + "|" + window + " ";
    // The answer arrives inside MakePurchase(), so the window has to be ready for it before the
    // call returns.
    if (answersAtOnce) World::Current().Raise(OnPurchaseSuccess, productId);
  }
  bool isOpen = true, answersAtOnce = false;
  std::string log;
};

struct PromosWindowTest : framework::BundlesTest {
  std::shared_ptr<Store> store = std::make_shared<Store>();
  std::string results;

  PromosWindowTest() {
    world.assets.Mount("", OpenFolder("content"));
    for (const std::string view : {"promooneslotview", "promothreeslotview"})
      PackBundle(*OpenFolder("content/bundles/promos/" + view), folder + "/promos/" + view + ".bundle");
    // This view and the next have neither slots nor a timer, so they suit only offers without
    // purchases: ShowData() would throw at slots.at(0).
    Pack("promos/summer", {{"templates/summer.json", R"({"name": "Summer", "PromosWindowBaseView": {}})"}});
    Pack("treasure_hunt/spades",
         {{"templates/spades.json", R"({"name": "Spades", "PromosWindowBaseView": {}})"}});
    // The bundle is there, but it has no template called broken, so the view can't be found in it.
    Pack("promos/broken", {{"templates/other.json", "{}"}});
    Start();
    framework::AssetBundleSceneManager::Initialize(manager.get());
    while (!manager->IsInitialized()) world.Step(0.1);
    app::IPurchases::SetCurrent(store.get());
    ui::AddWindows(world.scenes.Active());
    WindowManager::Current().AllowOpenWindows(true);
  }

  void Open(const std::string& graphics, size_t purchases, std::optional<app::Countdown> endIn = {}) {
    PromoData promo{1, graphics, std::vector<BankCard>(purchases), endIn};
    for (size_t i = 0; i < purchases; ++i)
      promo.purchases[i] = {{.productId = "coins" + std::to_string(i), .price = 1.99f}, 12500, 5000, 150};
    PromosWindow::Show({promo, "bank", [this](bool isBought) { results += isBought ? "bought " : "not "; }});
    world.Step(0.1);
  }
  Ref<PromosWindowBaseView> View() { return world.scenes.Active().Find<PromosWindowBaseView>(); }
  std::string LoadedView() {
    // Gives up after 100 steps of 0.1, ten seconds in all, and then returns an empty name.
    for (int i = 0; i < 100 && !View(); ++i) world.Step(0.1);
    return View() ? View()->Owner().name : "";
  }
  bool IsOpen() {
    world.Pass(1);
    return WindowManager::Current().IsAnyWindowOpened();
  }
};

TEST_F(PromosWindowTest, ShowsAnOfferInItsOwnLookOrAPlainOne) {
  // Summer has a bundle of its own; winter and 0 have none and get the plain view for one or three
  // purchases. Two purchases have no plain view, hence the error and the empty name.
  const struct {
    const char* graphics;
    size_t purchases;
    const char* view;
    const char* error;
  } cases[] = {{"Summer", 0, "Summer", ""},
               {"winter", 1, "promooneslotview", ""},
               {"0", 3, "promothreeslotview", ""},
               {"", 2, "", "Current purchases count is not supported. Purchases count:2\n"}};
  for (const auto& [graphics, purchases, view, error] : cases) {
    SCOPED_TRACE(graphics);
    Open(graphics, purchases);
    EXPECT_EQ(LoadedView(), view);
    EXPECT_EQ(world.TakeErrors(), error);
    if (View()) EXPECT_EQ(View()->slots.size(), purchases);
    WindowManager::Current().TryCloseActiveWindow();
    EXPECT_FALSE(IsOpen());
    // Closing has to give back what opening took: one reference left over in any bundle fails the
    // case.
    for (const auto& [name, bundle] : *manager->AllBundles()) EXPECT_EQ(bundle->RefCount(), 0) << name;
  }
}

TEST_F(PromosWindowTest, TellsItsOpenerOnceWhetherThePlayerBought) {
  const auto buy = [&] { View()->slots[0]->BuyItem(); };
  struct Case {
    const char* what;
    std::function<void()> act;
    const char* results;
  };
  // Each case is a way for the window to end, and its opener must hear exactly one answer. In the
  // last one the offer runs for 30 seconds and 60 pass, so the timer closes it.
  for (const auto& [what, act, expected] : std::vector<Case>{
           {"bought", [&] { buy(), world.Raise(store->OnPurchaseSuccess, "coins0"); }, "bought "},
           {"bought at once", [&] { store->answersAtOnce = true, buy(), store->answersAtOnce = false; },
            "bought "},
           {"failed", [&] { buy(), world.Raise(store->OnPurchaseFailed, "coins0"); }, "not "},
           {"cancelled", [&] { world.scenes.Active().Find<PromosWindow>()->CancelPromo(); }, "not "},
           {"back key", [] { WindowManager::Current().TryCloseActiveWindow(); }, "not "},
           {"too late", [&] { world.Pass(60); }, "not "}}) {
    SCOPED_TRACE(what);
    results.clear();
    Open("", 1, app::Countdown(30));
    ASSERT_NE(LoadedView(), "");
    act();
    EXPECT_FALSE(IsOpen());
    EXPECT_EQ(results, expected);
  }
  EXPECT_TRUE(store->log.starts_with("coins0|promo.bank|PromosWindow ")) << store->log;

  results.clear();
  // With the shop closed the opener hears at once that nothing was bought, yet the window stays,
  // as this offer has no end. Closing it later must not add a second answer.
  store->isOpen = false;
  Open("", 1);
  ASSERT_NE(LoadedView(), "");
  buy();
  EXPECT_TRUE(IsOpen()) << "an offer without an end stays";
  EXPECT_EQ(results, "not ");
  WindowManager::Current().TryCloseActiveWindow();
  EXPECT_FALSE(IsOpen());
  EXPECT_EQ(results, "not ") << "its opener has gone on already";
}

TEST_F(PromosWindowTest, CanBeLeftWhileItsViewIsOnItsWay) {
  for (const std::function<void()>& leave :
       {std::function<void()>([&] { world.scenes.Active().Find<PromosWindow>()->CancelPromo(); }),
        std::function<void()>([] { WindowManager::Current().TryCloseActiveWindow(); })}) {
    results.clear();
    // Open() steps the world by only 0.1, and nothing waits for LoadedView() before leaving.
    Open("summer", 0);
    leave();
    EXPECT_FALSE(IsOpen());
    EXPECT_EQ(results, "not ");
  }

  results.clear();
  // The test doesn't close this window: it has to go by itself when its view can't be loaded.
  Open("broken", 1);
  EXPECT_FALSE(IsOpen());
  EXPECT_EQ(results, "not ");
  EXPECT_NE(world.TakeErrors(), "");
}

class HuntPromoWindow : public PromosWindowOf<ui::WindowType::TreasureHuntPromoWindow> {
 public:
  DESCRIBE(HuntPromoWindow, (PromosWindowOf))

 private:
  std::string Folder() const override { return "treasure_hunt/"; }
};

TEST_F(PromosWindowTest, AFeatureMayHaveAWindowOfItsOwn) {
  auto& window = world.scenes.Active().AddChild("Hunt").Add<HuntPromoWindow>([](HuntPromoWindow& added) {
    added.viewRoot = &added.Owner().AddChild("Board");
    added.loadingAnimation = &added.Owner().AddChild("Loading");
  });
  window.Owner().SetActive(false);
  WindowManager::Current().RegisterWindow(window);
  // Outside "promos/" there is no plain look to fall back on, so winter yields an empty name and
  // one error, while its opener is still told.
  for (const auto& [graphics, view] :
       std::map<std::string, std::string>{{"Spades", "Spades"}, {"winter", ""}}) {
    results.clear();
    HuntPromoWindow::Show(
        {{1, graphics, {}, {}}, "hunt", [this](bool isBought) { results += isBought ? "bought" : "not"; }});
    world.Step(0.1);
    EXPECT_EQ(LoadedView(), view);
    WindowManager::Current().TryCloseActiveWindow();
    EXPECT_FALSE(IsOpen());
    EXPECT_EQ(results, "not");
  }
  EXPECT_EQ(world.TakeErrors(), "There is no look for the offer treasure_hunt/winter\n");
}

TEST_F(PromosWindowTest, OpensWithASpinThatBringsAnOffer) {
  // The first promo has no config and is passed over, the second is taken; its endIn of -1 means
  // no countdown, and its 40 gems arrive as crystalNumber.
  struct News : app::INotificationsContainer {
    framework::JsonArray Notifications() const override {
      return framework::Json::Parse(R"([{"type": "promo"}, {"type": "promo", "config": {"id": 7, "endIn": -1,
        "purchases": [{"productId": "gems", "coins": 5, "gems": 40, "price": 0.99}]}}])")
          ->AsArray();
    }
  } news;
  const auto show = PromoNotificationParser().TryParse(news, nullptr);
  ASSERT_TRUE(show);
  show->Play();
  while (show->InProgress()) world.Step(0.1);
  ASSERT_NE(LoadedView(), "");
  const auto* opened =
      dynamic_cast<const PromosWindow::Info*>(&*world.scenes.Active().Find<PromosWindow>()->GetInfo());
  EXPECT_EQ(opened->record.eventId, "spin." + world.scenes.Active().name);
  EXPECT_EQ(opened->record.promo.purchases.at(0).crystalNumber, 40);
  EXPECT_FALSE(opened->record.promo.endIn);
}

}  // namespace
}  // namespace commerce
