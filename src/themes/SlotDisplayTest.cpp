/*
 * Plays the first slot through its display, with touches at the pixels where the buttons and reels
 * stand, and checks what the machine, the spin counter and the labels make of it. The fixture
 * starts a backend and a visit for each test and waits until the machine is ready. Results are set
 * on the server before the spin that uses them, and game time moves only when a test steps the
 * world, so a touch lasts as long as the test says.
 */
#include <gtest/gtest.h>

#include "app/services/Game.h"
#include "engine/picture/Camera.h"
#include "engine/touch/Touches.h"
#include "lobby/hud/UILevelComponent.h"
#include "lobby/hud/UISwipe.h"
#include "starter/StarterVisit.h"
#include "ui/FeaturePlace.h"

// The display as it stands in every slot, tried on the first one.
namespace themes {
namespace {

using namespace engine;
using starter::StarterVisit;

struct SlotDisplayTest : testing::Test {
  backend::Server server;
  // Declared after the server, since it is built from it and has to go first.
  StarterVisit visit{server};

  void SetUp() override {
    ASSERT_TRUE(visit.WaitUntilReady());
    visit.game.world.Pass(0.5);
  }
  SceneObject& Find(const char* name) { return *visit.game.world.Root().FindNamed(name); }
  // The object's layer picks the camera, as the same world position can lie at another pixel for
  // another camera.
  Vector2 PixelOf(const char* name) {
    const SceneObject& object = Find(name);
    return Camera::Showing(visit.game.world, object.layer)->ToScreen(object.transform.WorldPosition());
  }
  void Hold(const char* button, double seconds) {
    Touches::Press(1, PixelOf(button));
    visit.game.world.Pass(seconds);
    Touches::Release(1);
    // Gives the display time to notice the release before the test looks at the result.
    visit.game.world.Pass(0.1);
  }
  bool IsOn(const char* button) { return Find(button).Get<TouchItem>()->IsEnabled(); }
};

TEST_F(SlotDisplayTest, SpinsAfterAShortTouchAndByItselfAfterALongOne) {
  // Losing results keep free spins and bonus games out of the way, so that the count of paid spins
  // is easy to foretell.
  server.Switch("next Starter lose lose lose lose lose lose");
  Hold("SpinButton", 0.5);
  EXPECT_FALSE(visit.machine->IsAutoSpin());
  ASSERT_TRUE(visit.WaitUntilReady());
  EXPECT_EQ(visit.spins->paid, 1);

  // The pair 0.5 s and 1.5 s lies on both sides of the time that turns a touch into auto-spin.
  Hold("SpinButton", 1.5);
  EXPECT_TRUE(visit.machine->IsAutoSpin()) << "the end of the touch that has started it doesn't stop it";
  while (visit.spins->paid < 3) visit.Step();
  // While auto-spin runs, even a short touch means stop, not another spin.
  Hold("SpinButton", 0.1);
  EXPECT_FALSE(visit.machine->IsAutoSpin());
}

// While a reply is on its way, between two spins, and at any other moment.
TEST_F(SlotDisplayTest, ATouchAlwaysEndsAutoSpin) {
  // A slow reply makes the wait for the server long enough for some of the touches to fall into
  // it.
  server.Switch("delay slot.spin 0.5");
  // The touch comes after 0 to 39 steps of 0.05 s, so from the very start of auto-spin to 1.95 s
  // into it.
  for (int frames = 0; frames < 40; ++frames) {
    SCOPED_TRACE(frames);
    server.Switch("next Starter lose lose lose lose lose lose lose lose");
    visit.display->ToggleAutoSpin();
    for (int i = 0; i < frames; ++i) visit.game.world.Step(0.05);
    Touches::Press(1, PixelOf("SpinButton"));
    visit.game.world.Step(0.05);
    Touches::Release(1);
    visit.game.world.Step(0.05);
    EXPECT_FALSE(visit.machine->IsAutoSpin());
    // Counted right after the touch: a spin already asked for may still be added, but a second one
    // would mean that auto-spin went on.
    const int before = visit.spins->paid;
    visit.game.world.Pass(5);
    EXPECT_LE(visit.spins->paid, before + 1) << "one was on its way";
    EXPECT_TRUE(visit.IsReady());
  }
}

TEST_F(SlotDisplayTest, AFingerThatStaysStartsAutoSpinOnce) {
  server.Switch("next Starter lose lose lose lose lose lose");
  // The finger goes down here and stays down until Release, through the start of auto-spin and its
  // end.
  Touches::Press(1, PixelOf("SpinButton"));
  while (visit.spins->paid < 1) visit.Step();
  visit.machine->SetAutoSpin(false);  // as a window does that opens
  // Ten more seconds under the same finger must not start it again, so the count stays at the one
  // spin made before.
  visit.game.world.Pass(10);
  Touches::Release(1);
  visit.game.world.Pass(5);
  EXPECT_EQ(visit.spins->paid, 1);
}

TEST_F(SlotDisplayTest, ButtonsAreOffWhileTheyCanDoNothing) {
  server.Switch("next Starter lose lose");
  // A visit begins at the lowest bet, so there is nothing to take away yet.
  EXPECT_FALSE(IsOn("BetLess"));
  EXPECT_TRUE(IsOn("BetMore"));
  visit.display->IncreaseBet();
  visit.game.world.Pass(0.1);
  EXPECT_TRUE(IsOn("BetLess"));

  // Clicked directly and not through the display's helper, because the button both sets the bet
  // and spins.
  Find("MaxBet").Get<TouchItem>()->Click();
  visit.game.world.Pass(0.5);
  EXPECT_TRUE(visit.machine->IsMaxBet());
  EXPECT_FALSE(visit.machine->IsReady()) << "the highest bet spins at once";
  // During a spin the bet is fixed, so all three buttons are off.
  for (const char* button : {"BetLess", "BetMore", "MaxBet"}) EXPECT_FALSE(IsOn(button)) << button;
  ASSERT_TRUE(visit.WaitUntilReady());
  visit.game.world.Pass(0.1);
  EXPECT_TRUE(IsOn("BetLess"));
  EXPECT_FALSE(IsOn("BetMore"));
  EXPECT_TRUE(IsOn("MaxBet")) << "it also spins";
  EXPECT_EQ(visit.spins->paid, 1);
}

TEST_F(SlotDisplayTest, ShowsHowFarTheNextLevelIs) {
  const auto& level = *visit.game.world.Root().Find<lobby::UILevelComponent>();
  const struct {
    int exp, begin, next;
    float filled;
  } cases[] = {{50, 0, 100, 0.5f}, {90, 0, 100, 0.9f}, {110, 100, 200, 0.1f},
               {50, 100, 200, 0},  {150, 100, 100, 0}, {150, 100, 200, 0.5f}};
  for (const auto& [exp, begin, next, filled] : cases) {
    SCOPED_TRACE(exp);
    const auto& services = app::ServiceProvider::userServices;
    // Works on a copy, so that the services get a new profile to compare with the one they hold.
    const auto profile = std::make_shared<app::SlotUserProfile>(*services->UserData());
    profile->exp = exp;
    profile->currentLevelExp = begin;
    profile->nextLevelExp = next;
    services->UpdateUserData(profile);
    visit.game.world.Pass(0.1);
    // An update of the coins alone must not stop the bar or send it elsewhere: 0.5 s later it
    // still has to stand at its goal.
    services->IncreaseMoney(1);  // in the middle of its way
    visit.game.world.Pass(0.5);
    EXPECT_FLOAT_EQ(level.progressBar->Value(), filled);
    // An empty bar is hidden altogether.
    EXPECT_EQ(level.progressBar->Owner().IsActive(), filled > 0);
  }
}

TEST_F(SlotDisplayTest, APullAtTheReelsSpinsThem) {
  const Vector2 screen = visit.game.world.screen;
  const struct {
    Vector2 way;  // in parts of the screen
    double seconds;
    bool spins;
  } cases[] = {{{0, -0.15f}, 0.2, false},
               {{0, -0.25f}, 1, false},
               {{0.25f, 0.1f}, 0.2, false},
               {{0, -0.25f}, 0.2, true},
               {{0.1f, 0.25f}, 0.2, true}};
  for (const auto& [way, seconds, spins] : cases) {
    SCOPED_TRACE(testing::Message() << way.x << " " << way.y << " in " << seconds);
    const int before = visit.spins->paid;
    server.Switch("next Starter lose");
    const Vector2 start = PixelOf("Reels");
    Touches::Press(1, start);
    visit.game.world.Pass(seconds);
    // The finger rests for the whole time and moves just before it lets go, so the time counts
    // from the press, not from the movement.
    Touches::Move(1, start + way * screen);
    visit.game.world.Step(0.01);
    Touches::Release(1);
    visit.game.world.Pass(1);
    ASSERT_TRUE(visit.WaitUntilReady());
    EXPECT_EQ(visit.spins->paid - before, int(spins));
  }
}

TEST_F(SlotDisplayTest, TellsOfAnAchievement) {
  auto& services = *app::ServiceProvider::userServices;
  const auto profile = std::make_shared<app::SlotUserProfile>(*services.UserData());
  profile->exp = 50;  // a player's first spin is left in peace
  services.UpdateUserData(profile);
  visit.game.world.Raise(app::ServiceProvider::globalEvents->OnAchievementGet,
                         {"kit-icons/gold-star", "High five", "First Slot"});
  visit.game.world.Pass(1);
  const auto popup = visit.game.world.Root().Find<ui::AchievementPopup>();
  ASSERT_TRUE(popup);
  EXPECT_TRUE(popup->icon->Owner().IsActiveInHierarchy());
  EXPECT_EQ(popup->nameLabel->Owner().Get<TextMesh>()->Text(), "HIGH FIVE");
  // After a second the popup has come to rest at the height of the logo.
  EXPECT_EQ(popup->transformToAnimate->transform.WorldPosition().y, Find("Logo").transform.WorldPosition().y);
  // It goes away by itself, with no touch.
  visit.game.world.Pass(5);
  EXPECT_FALSE(popup->icon->Owner().IsActiveInHierarchy());
}

// Stands for the panel that a feature would put there.
const ui::PartOfPlace questPanel("Quest", "hud:level");

TEST_F(SlotDisplayTest, ASlotThatIsPlayedForAQuestHasOneOfItsOwn) {
  struct Quest : app::ISlotXQuest {
    int Id() const override { return 7; }
    app::SlotXQuestTypes Type() const override { return app::SlotXQuestTypes::make_n_spins; }
    bool IsFinished() const override { return false; }
    void ApplyQuest(const framework::JsonObject&) override {}
    void ApplyProgress(const framework::JsonObject&) override {}
  };
  // The quest has to be set before the scene is opened again, as the visit made by the fixture
  // began without one.
  app::Game::SetupQuest(std::make_shared<Quest>());
  visit.Open();
  ASSERT_TRUE(visit.WaitUntilReady());
  EXPECT_EQ(visit.machine->CurrentQuest()->Id(), 7);
  EXPECT_EQ(Find("Quest").Find<lobby::UILevelComponent>()->label->Owner().Get<TextMesh>()->Text(), "1")
      << "what features bring shows what the display knows";
  server.Switch("next Starter free lose");
  // Waits for a free spin, since the bet must stay in sight even while it can't be changed.
  visit.display->Spin();
  while (visit.spins->free < 1) visit.Step();
  EXPECT_TRUE(Find("Bet").IsActiveInHierarchy()) << "a quest may ask for another bet";
}

}  // namespace
}  // namespace themes
