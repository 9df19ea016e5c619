/*
 * Plays the lobby in a simulated world against a local server and checks what the player would
 * see: tiles, windows, tutorials, banners and the ways between scenes. A test starts a run through
 * TestLobby, mostly as somebody who has played before, and waits with Arrives until a scene can be
 * used. Then it taps or switches the server's answers, lets game time go by with Pass or Step, and
 * looks at the result. Without those steps nothing in the world moves on.
 */
#include <gtest/gtest.h>

#include <regex>

#include "LobbyBanners.h"
#include "StartTurns.h"
#include "TestLobby.h"
#include "engine/platform/Files.h"
#include "engine/platform/Preferences.h"
#include "engine/touch/ScrollArea.h"
#include "hud/MainUI.h"
#include "hud/UIMoneyComponent.h"
#include "loading/LobbyLoader.h"
#include "tiles/LobbyItemElements.h"
#include "tiles/PlayLockAnimationData.h"
#include "tutorial/TutorialSystem.h"
#include "ui/FeaturePlace.h"
#include "ui/flights/ResourcesAnimationManager.h"
#include "ui/screen/CrossfadeEffect.h"
#include "ui/screen/ScreenLock.h"
#include "ui/texts/Number.h"
#include "ui/windows/MessageBox.h"
#include "ui/windows/WindowManager.h"
#include "vip/VipLobbyItemsController.h"

namespace lobby {
namespace {

using namespace engine;
using LobbyTest = TestLobby;

TEST_F(LobbyTest, ASlotIsDownloadedAndOpensByItself) {
  StartAsOldPlayer();
  ASSERT_TRUE(Arrives("Lobby"));
  EXPECT_EQ(Tile("Starter").buttons->State(), LobbyItemButtons::States::Idle);
  ASSERT_EQ(Tile("Aqua").buttons->State(), LobbyItemButtons::States::Download);
  Tap(Tile("Aqua"));
  ui::ScreenLock::Lock();  // the player is on the way elsewhere, which fails
  World().Pass(5);
  EXPECT_FALSE(World().scenes.Find("Aqua"));
  ui::ScreenLock::Unlock();
  // The first tap is still remembered: the slot opens without another one as soon as the lock is
  // gone.
  EXPECT_TRUE(Arrives("Aqua"));
}

TEST_F(LobbyTest, ASlotThatHasOpenedShowsIt) {
  StartAsOldPlayer();
  PlayLockAnimationData::Add("Aqua");
  PlayLockAnimationData::Add("Classic");  // which another account of this device has reached
  ASSERT_TRUE(Arrives("Lobby"));
  // The lobby takes the entry out when it shows the slot, so that the unlocking is played once.
  EXPECT_FALSE(PlayLockAnimationData::Contains("Aqua"));
  Tile("Aqua").UpdateItem();  // as another slot's download does
  // The update must not cut the animation short: the tile still looks locked, and turns to
  // Download only when the animation has had its time.
  EXPECT_EQ(Tile("Aqua").buttons->State(), LobbyItemButtons::States::Lock);
  World().Pass(1.5);
  LobbyItemButtons& buttons = *Tile("Aqua").buttons;
  EXPECT_EQ(buttons.State(), LobbyItemButtons::States::Download);
  EXPECT_TRUE(PlayLockAnimationData::Contains("Classic"));

  // Its download may end in the frame in which the tile appears.
  buttons.ToDownloadState();
  // Two states are asked for with no frame between them, and the animator must end in the later
  // one. The same is tried below with Closed.
  buttons.ToIdleState();
  World().Pass(0.5);
  EXPECT_EQ(buttons.animator->CurrentState(1), "Idle");
  buttons.ToDownloadState();
  buttons.ToClosedState();
  World().Pass(0.5);
  EXPECT_EQ(buttons.animator->CurrentState(1), "Closed");

  // What a closed slot says stays in sight, whatever else is downloaded meanwhile.
  Tile("Classic").buttons->Press();
  World().Pass(0.5);
  Tile("Classic").UpdateItem();
  World().Pass(0.5);
  EXPECT_TRUE(Tile("Classic").buttons->ShowingHint());
}

// Lasts until the player touches the screen, which keeps TutorialSystem busy for as long as the
// test likes.
static Task<> Greet() { return Tutor::Say("ok"); }

TEST_F(LobbyTest, OffersWaitForTutorials) {
  const AddTutorial greeting{
      {.name = "greeting", .canStart = [] { return Tutor::IsIn("Lobby"); }, .play = Greet}};
  StartAsOldPlayer();
  // The services must be there before one can listen to them, and the listener must be there
  // before the lobby opens, or an early request would go unnoticed.
  ASSERT_TRUE(Happens(app::ServiceProvider::IsInitialized));
  // Ids are strung together, so a promo asked for twice would read "loginlogin" and fail the last
  // check.
  std::string asked;
  const auto offers = app::ServiceProvider::userServices->OnGetPromosFinished.Connect(
      [&asked](const auto& result) { asked += result.eventId; });
  ASSERT_TRUE(Arrives("Lobby"));
  World().Pass(2);
  EXPECT_TRUE(TutorialSystem::IsBusy());
  EXPECT_EQ(asked, "");
  Touches::Press(0, {});
  World().Pass(1);
  EXPECT_EQ(asked, "login");
}

static void GoBack() {
  auto& loader = World::Current().scenes.Active().AddChild("Back").Add<SceneLoader>();
  loader.sceneName = loader.bundleName = "Lobby";
  loader.StartLoadScene();
}

// Tells of a guest only if its turn was granted; a refusal leaves no trace.
static Task<> Come(StartGuest guest, std::function<void(StartGuest)> tell) {
  if (co_await TakeTurnAtStart(guest)) tell(guest);
}

TEST_F(LobbyTest, OneWindowComesByItselfAtEachStart) {
  using enum StartGuest;
  std::vector<StartGuest> came;
  const auto tell = [&](StartGuest guest) { came.push_back(guest); };
  StartAsOldPlayer();
  // Lets all guests ask in the same frame and waits well beyond the quiet second that
  // TakeTurnAtStart wants. The list is emptied on return, so each start is judged by itself.
  const auto ask = [&] {
    Tasks tasks;
    // Offer asks twice, to show that two guests of one kind still get a single window between
    // them.
    for (const StartGuest guest : {Event, Letter, Offer, Offer}) tasks.Run(Come(guest, tell));
    World().Pass(5);
    return std::exchange(came, {});
  };
  // The turn goes round from the guest after the last one. At first the last is taken to be Event
  // (3), so Offer (0) comes. Then Letter (2) is next, as no Game asks; it gives way to the reward
  // once, but not twice in a row, and comes at the third start. Event gives way at the fourth and
  // comes at the fifth, and the sixth is Offer's again.
  const struct {
    bool hasReward;  // whose window has come before
    std::vector<StartGuest> expected;
  } starts[] = {{false, {Offer}}, {true, {}},       {true, {Letter}},
                {true, {}},       {false, {Event}}, {false, {Offer}}};
  for (const auto& [hasReward, expected] : starts) {
    ASSERT_TRUE(Arrives("Lobby"));
    if (hasReward) {
      // The window is closed again before the guests ask, so what counts is that one has been
      // opened in this run, not that one is open.
      ui::MessageBox::Show({"", "A reward", {"TAKE"}});
      World().Pass(1);
      ASSERT_TRUE(ui::WindowManager::Current().TryCloseActiveWindow());
    }
    EXPECT_EQ(ask(), expected);
    // The last guest and whether it gave way are kept in the preferences, from which the next run
    // must read them.
    Preferences::Save();
    Start();
  }

  ASSERT_TRUE(Arrives("Lobby"));
  Tap(Tile("Starter"));
  ASSERT_TRUE(Arrives("Starter"));
  GoBack();
  ASSERT_TRUE(Arrives("Lobby"));
  // Back from a slot, the order of turns isn't looked at: Event is let in, and the others are
  // refused at once.
  EXPECT_EQ(ask(), std::vector{Event}) << "though nobody has come at the start";
}

TEST_F(LobbyTest, NoWindowComesBelowAFinger) {
  bool hasCome = false;
  StartAsOldPlayer();
  ASSERT_TRUE(Arrives("Lobby"));
  Tasks tasks;
  tasks.Run(Come(StartGuest::Offer, [&](StartGuest) { hasCome = true; }));
  Touches::Press(0, {});
  // As long as the finger rests, the quiet second begins anew at each check, so three seconds
  // bring nothing. After the release it can run out.
  World().Pass(3);
  EXPECT_FALSE(hasCome);
  Touches::Release(0);
  World().Pass(3);
  EXPECT_TRUE(hasCome);
}

// A window is open over the lobby, and the player has just got coins there.
struct LobbyBalanceTest : LobbyTest {
  Ref<ui::ChangeColorTransp> shown;  // the balance
  // Where the balance lies before the window opens. The tests compare with it to tell whether the
  // balance has been raised.
  int layer = 0;

  void SetUp() override {
    TestLobby::SetUp();
    StartAsOldPlayer();
    ASSERT_TRUE(Arrives("Lobby"));
    const auto balance = World().Root().Find<UIMoneyComponent>();
    shown = balance->Owner().FindAbove<ui::ChangeColorTransp>();
    layer = shown->Owner().layer;
    // Worked out before the animation starts, while Money() can't have been changed by it.
    const std::string coins = ui::Number(app::ServiceProvider::userServices->Money() + 500);
    ui::MessageBox::Tell("", "Hello");
    World().Pass(1);
    ui::ResourcesAnimationManager::PlayMoneyAnimation(World().scenes.Active(), 500);
    // The tests begin only when the counter has reached the full sum, so they see the balance
    // after the coins have landed.
    ASSERT_TRUE(Happens([&] { return balance->Owner().Get<TextMesh>()->Text() == coins; }));
  }
};

TEST_F(LobbyBalanceTest, IsReadOverTheWindow) {
  EXPECT_NE(shown->Owner().layer, layer) << "it lies behind the window again";
  EXPECT_EQ(shown->Transp(), 1);
}

TEST_F(LobbyBalanceTest, IsSeenAllTheTimeOnceTheWindowHasClosed) {
  ui::WindowManager::Current().TryCloseActiveWindow();
  // The least value over 40 steps of 0.05, two seconds in all, so that a short flicker is caught
  // and not just the final state.
  float least = 1;
  for (int i = 0; i < 40; ++i) {
    World().Pass(0.05);
    least = std::min(least, shown->Transp());
  }
  EXPECT_EQ(least, 1);
  EXPECT_EQ(shown->Owner().layer, layer);
}

TEST_F(LobbyBalanceTest, GoesBehindTheWindowThatFollows) {
  auto& windows = ui::WindowManager::Current();
  windows.TryCloseActiveWindow();
  // The first window must be quite gone before the next is shown, or the check for an open window
  // could be met by the old one.
  ASSERT_TRUE(Happens([&] { return !windows.IsAnyWindowOpened(); }));
  ui::MessageBox::Tell("", "Hello again");
  World().Pass(3);
  EXPECT_TRUE(windows.IsAnyWindowOpened());
  EXPECT_EQ(shown->Owner().layer, layer) << "it still lies over the window";
}

// The lobby opens with the slots that are known, and learns of the others as soon as the server tells.
TEST_F(LobbyTest, ASlowServerHoldsNobodyUp) {
  StartAsOldPlayer();
  ASSERT_TRUE(Arrives("Lobby"));
  Tap(Tile("Starter"));
  ASSERT_TRUE(Arrives("Starter"));
  // The visit to Starter is there so that the lobby opens a second time, now with enough
  // experience for Classic but no answer about the slots.
  server->Switch("set exp 100000");
  server->Switch("hang slot.slots");
  GoBack();
  World().Pass(10);
  ASSERT_TRUE(IsIn("Lobby"));
  // The lock shows that the lobby has opened with what it knew before, though the server would
  // already allow Classic.
  EXPECT_EQ(Tile("Classic").buttons->State(), LobbyItemButtons::States::Lock);
  server->Switch("ok");
  World().Pass(20);
  World().TakeErrors();
  EXPECT_NE(Tile("Classic").buttons->State(), LobbyItemButtons::States::Lock);
}

// A new level brings VIP slots into the row, and so all its tiles are new.
TEST_F(LobbyTest, ANewRowWaitsForTheSlotThatOpens) {
  StartAsOldPlayer();
  ASSERT_TRUE(Arrives("Lobby"));
  server->Switch("set exp 100000000");
  // No frame passes between the refresh and the tap, so the new row can arrive only while the
  // tapped tile is already opening its slot.
  World().scenes.Active().Find<LobbyController>()->RefreshSlots();
  Tap(Tile("Starter"));
  EXPECT_TRUE(Arrives("Starter"));
}

// Its bundle is on the device, but can't be read.
TEST_F(LobbyTest, ASlotThatCantBeLoadedLeavesTheLobbyUsable) {
  StartAsOldPlayer();
  ASSERT_TRUE(Arrives("Lobby"));
  Tile("Starter").sceneLoader->bundleName = "nowhere";
  Tap(Tile("Starter"));
  Tap(Tile("Starter"));
  // Arrives wants a lobby without a screen lock, so a lock left behind by the failed load would be
  // noticed here.
  EXPECT_TRUE(Arrives("Lobby"));
  EXPECT_TRUE(World().TakeErrors().contains("Bundle for scene Starter is not found"));
  Tile("Starter").sceneLoader->bundleName = "starter";
  Tap(Tile("Starter"));
  EXPECT_TRUE(Arrives("Starter"));
}

// As one does in a window that closes, or on a cover that lifts.
TEST_F(LobbyTest, AButtonMayGoAtAnyMomentOfTheWayThatItHasBegun) {
  StartAsOldPlayer();
  ASSERT_TRUE(Arrives("Lobby"));
  int frames = 0;
  // Each round lets the load run one step of 0.02 longer than the last before its button goes: at
  // once, after 0.02, after 0.04 and so on, until a load gets far enough to finish without its
  // button. Odd rounds destroy the button, even ones only switch it off.
  for (; !IsIn("Starter"); ++frames) {
    const Ref<SceneObject> button = &World().scenes.Active().AddChild("Button");
    auto& loader = button->Add<SceneLoader>();
    loader.sceneName = "Starter";
    loader.bundleName = "starter";
    loader.createScreenshotBeforeLoadScene = true;
    loader.StartLoadScene();
    for (int i = 0; i < frames; ++i) World().Step(0.02);
    // The button may be gone already together with the scene that held it, so the reference is
    // checked first.
    if (button && frames % 2)
      button->Destroy();
    else if (button)
      button->SetActive(false);
    World().Pass(1);
    ASSERT_FALSE(ui::CrossfadeEffect::IsActive()) << frames;
    // There is no halfway: either the slot is open, or the lobby is back and windows can open in
    // it.
    ASSERT_TRUE(IsIn("Starter") || (IsIn("Lobby") && ui::WindowManager::Current().CanOpenWindows()))
        << frames;
  }
  // Makes sure that several loads were really cut off, and that it wasn't one of the first that
  // got through.
  EXPECT_GT(frames, 3);
}

TEST_F(LobbyTest, ATileMayShowMoreAndOpenSomethingElse) {
  struct Clock : LobbyItemElement {
    // Adds the name at each call, so the text shows how often the element was set up as well as
    // for which slot.
    void Setup(const app::SlotAvailabilityInfo& info, bool, bool) override { slots += info.name + " "; }
    std::string slots;
  };
  struct BrokenClock : LobbyItemElement {
    void Setup(const app::SlotAvailabilityInfo&, bool, bool) override {
      throw std::runtime_error("no clock");
    }
  };
  StartAsOldPlayer();
  ASSERT_TRUE(Arrives("Lobby"));
  LobbyItem& tile = Tile("Starter");
  auto& place = *tile.Owner().Find<ui::FeaturePlace>();
  // Stands before the clock, so that the clock is reached only if an exception in one element
  // doesn't stop those after it.
  place.Owner().AddChild("Broken").Add<BrokenClock>();
  const auto& clock = place.Owner().AddChild("Clock").Add<Clock>();
  // Both elements were added when the tile was already set up; one step must be enough for it to
  // find them.
  World().Step(0.1);
  EXPECT_EQ(clock.slots, "Starter ") << "it came late";
  EXPECT_TRUE(World().TakeErrors().contains("no clock"));

  bool isOpen = false;
  tile.SetupNewInfo({.info = *app::User::Slots().GetSlotInfo("Starter"),
                     .progressManager = std::make_shared<LobbyProgressManager>(),
                     .hideHints = nullptr,
                     .comingSoonInfo = std::nullopt,
                     .open = [&] { isOpen = true; }},
                    true);
  // TakeErrors emptied the log above, so this is a second error, from the new setup.
  EXPECT_TRUE(World().TakeErrors().contains("no clock"));
  EXPECT_EQ(clock.slots, "Starter Starter ");
  Tap(tile);
  World().Pass(1);
  EXPECT_TRUE(isOpen);
  // The open function given to the tile takes the place of loading the scene, so a second later
  // the player is still in the lobby.
  EXPECT_TRUE(IsIn("Lobby"));
}

TEST_F(LobbyTest, AnEventsJackpotsTakeThePlaceOfTheTitle) {
  struct Jackpots : Component, ILobbyItemJackpots {
    bool HasActiveJackpots() const override { return areActive; }
    bool areActive = true;
  };
  StartAsOldPlayer();
  ASSERT_TRUE(Arrives("Lobby"));
  LobbyItem& tile = Tile("Starter");
  const auto title = tile.Owner().FindChild("Title")->Get<SpriteRenderer>();
  auto& jackpots = tile.Owner().AddChild("Jackpots").Add<Jackpots>();
  tile.UpdateItem();
  EXPECT_FALSE(title->IsEnabled());
  jackpots.areActive = false;
  // The event alone must make the tile look again, for UpdateItem isn't called this time.
  jackpots.OnJackpotViewChange.Fire();
  EXPECT_TRUE(title->IsEnabled());
}

TEST_F(LobbyTest, TheTutorialOfANewPlayerHoldsTheSlots) {
  // Can start once and then never ends, so what frees the slots later can only be the player's
  // experience, not the end of the tutorial.
  struct Tutorial : TutorialElement {
    bool IsReady() const override { return true; }
    bool CanStartTutorial() const override { return !isStarted; }
    bool InProgress() const override { return isStarted; }
    void StartTutorial() override { isStarted = true; }
    void StopTutorial() override {}
    bool isStarted = false;
  };
  Start();
  ASSERT_TRUE(Arrives("Starter"));
  GoBack();
  Ref<slot_machine::SlotMachineUIAggregator> display;
  ASSERT_TRUE(
      Happens([&] { return bool(display = World().Root().Find<slot_machine::SlotMachineUIAggregator>()); }));
  // The element has to be in place before the lobby asks for its tutorial, so it is added as soon
  // as the display is created.
  const Connection created = display->Created.Connect([](const slot_machine::AbstractMainUI& ui) {
    ui.Owner().Get<MainUI>()->tutorialElement = &ui.Owner().Add<Tutorial>();
  });
  ASSERT_TRUE(Arrives("Lobby"));
  World().Pass(1);
  const auto slots = World().Root().Find<ScrollArea>();
  EXPECT_FALSE(slots->IsEnabled());
  server->Switch("set exp 5");
  // The server's new value must reach the client before HoldSlots sees that the player is no
  // longer new and lets the row scroll again.
  app::ServiceProvider::userServices->RequestUserData(nullptr, nullptr);
  World().Pass(1);
  EXPECT_TRUE(slots->IsEnabled());
}

// They stay where they are, and the row moves behind them.
TEST_F(LobbyTest, TheRowMakesRoomForBanners) {
  StartAsOldPlayer();
  ASSERT_TRUE(Arrives("Lobby"));
  const auto banners = World().Root().Find<LobbyBanners>();
  const auto left = [](const auto& object) { return object.transform.WorldPosition().x; };
  const SceneObject& tile = Tile("Starter").Owner();
  const float before = left(tile);
  const SceneObject& upper = banners->upper->ShowEventBtn("A", World().Templates().AddChild("Banner"));
  World().Pass(2);
  const float place = left(upper), height = upper.transform.WorldPosition().y;
  EXPECT_GT(left(tile) - place, 3.2f);
  banners->lower->ShowEventBtn("B", World().Templates().AddChild("Banner"));
  World().Pass(2);
  // The lower banner pushes the upper one up, by more than one unit.
  EXPECT_GT(upper.transform.WorldPosition().y, height + 1);
  World().Root().Find<ScrollArea>()->SetValue(1);
  World().Step(0.1);
  // At the far end of the row the banner hasn't moved, while the first tile has shrunk almost to
  // nothing behind it.
  EXPECT_FLOAT_EQ(left(upper), place);
  EXPECT_LT(tile.transform.Scale().x, 0.1f);
  banners->upper->HideEventBtn("A");
  banners->lower->HideEventBtn("B");
  World().Root().Find<ScrollArea>()->SetValue(0);
  World().Pass(2);
  EXPECT_FLOAT_EQ(left(tile), before);
  EXPECT_FLOAT_EQ(tile.transform.Scale().x, 1);
}

// It begins with the VIP slots, and the last slot stands before the first. The next visit begins where this
// one ended.
TEST_F(LobbyTest, TheVipLobbyGoesRound) {
  const auto enter = [this](const std::string& scene) {
    auto& loader = World().scenes.Active().AddChild("Way").Add<SceneLoader>();
    loader.sceneName = scene;
    loader.bundleName = "lobby";
    loader.StartLoadScene();
    return Arrives(scene);
  };
  // Names the slot whose tile lies within 0.1 of the centre once the list's scroll is added, or
  // gives an empty name if none does.
  const auto middle = [this] {
    const auto list = World().Root().Find<VipLobbyItemsController>();
    const auto tile = std::ranges::find_if(list->Items(), [&](const auto& item) {
      return std::abs(item->Owner().transform.Position().x + list->GetPos()) < 0.1f;
    });
    return tile == list->Items().end() ? "" : (*tile)->GetSlotName();
  };
  StartAsOldPlayer();
  server->Switch("set level 10");
  ASSERT_TRUE(Arrives("Lobby"));
  ASSERT_TRUE(enter("VIPLobby"));
  const auto& slots = app::User::Slots().GetAvailableSlots();
  EXPECT_EQ(middle(), std::ranges::find(slots, true, &app::SlotAvailabilityInfo::vipSlot)->name);
  World().Root().Find<VipLobbyItemsController>()->ScrollPages(1);
  World().Pass(2);
  // One page from the first VIP slot leads to the last slot of the list, which shows that the row
  // is closed to a ring.
  EXPECT_EQ(middle(), slots.back().name);
  ASSERT_TRUE(enter("Lobby"));
  ASSERT_TRUE(enter("VIPLobby"));
  EXPECT_EQ(middle(), slots.back().name);
}

// A lobby of quests differs in its list alone.
TEST_F(LobbyTest, ASlotThatIsOpenedWhileTheLobbyComesTakesItsPlace) {
  StartAsOldPlayer();
  ASSERT_TRUE(Happens([&] { return bool(World().Root().Find<LobbyLoader>()); }));
  const Connection loading = World().Root().Find<LobbyLoader>()->OnBeforeSceneLoad.Connect(
      [] { app::Game::LoadSlotScene("Starter", "starter", nullptr); });
  EXPECT_TRUE(Arrives("Starter"));
  // Time for the lobby that was on its way to come after all and push the slot aside, which it
  // must not do.
  World().Pass(5);
  EXPECT_TRUE(IsIn("Starter"));
}

// As a map of quests does.
TEST_F(LobbyTest, NothingOpensOnTheWayIntoASlotThatIsOpenedByItsName) {
  StartAsOldPlayer();
  ASSERT_TRUE(Arrives("Lobby"));
  const auto& windows = ui::WindowManager::Current();
  // Windows can open before the load, so if none opens afterwards, it is the load that holds it
  // back.
  ASSERT_TRUE(Happens([&] { return windows.CanOpenWindows(); }));
  app::Game::LoadSlotScene("Starter", "starter", nullptr);
  // Waits only for the scene to become active, not for Arrives, as the message must fall into the
  // way itself.
  ASSERT_TRUE(Happens([&] { return World().scenes.Active().name == "Starter"; }));
  ui::MessageBox::Show({"", "News", {"OK"}});
  World().Step(0.1);
  EXPECT_FALSE(windows.IsAnyWindowOpened());
}

TEST_F(LobbyTest, AListOfQuestsKeepsTheServersOrder) {
  const std::string scene =
      std::regex_replace(ReadFile("content/bundles/lobby/scenes/Lobby.json"),
                         std::regex("LobbyItemsController"), "LobbyXFreeItemsController");
  const std::string music = ReadFile("content/bundles/lobby/sounds/waltz.json");
  // Takes the place of the whole lobby bundle that SetUp packed, so the sound has to be packed
  // along with the changed scene. It must be done before the game starts and fetches the bundle.
  PackBundle(TestContent({{"scenes/lobby.json", scene}, {"sounds/waltz.json", music}}), FileOf("lobby"));
  StartAsOldPlayer();
  ASSERT_TRUE(Arrives("Lobby"));
  const auto& slots = app::User::Slots().GetAvailableSlots();
  std::vector<int> positions;
  for (const auto& tile : World().Root().FindAll<LobbyItem>())
    positions.push_back(
        std::ranges::find(slots, tile->GetSlotName(), &app::SlotAvailabilityInfo::name)->position);
  // A list of one tile or none would be sorted whatever its order.
  EXPECT_GT(positions.size(), 3u);
  EXPECT_TRUE(std::ranges::is_sorted(positions));
}

}  // namespace
}  // namespace lobby
