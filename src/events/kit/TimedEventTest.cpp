/*
 * Runs one timed event, a challenge, against the local server in simulated time, and checks what
 * TimedEvent and EventOf promise to whoever shows an event. The fixture starts the event and waits
 * for its first state. The tests then use text switches to make the server fail, lose, delay or
 * drop commands, let seconds pass, and look at the callbacks, the signals and the state that is
 * left. The seconds given to Pass matter: they decide which answer, timeout or end comes first.
 */
#include <gtest/gtest.h>

#include <sstream>

#include "EventView.h"
#include "EventWindow.h"
#include "app/features/LateNews.h"
#include "app/player/UserServices.h"
#include "app/rewards/IRewardsUI.h"
#include "app/services/SlotGlobalEvents.h"
#include "app/services/TestGame.h"
#include "events/challenge/ChallengeEvent.h"
#include "framework/analytics/GameAnalytics.h"

namespace events {

using challenge::ChallengeEvent;

namespace {

// A challenge on the real local server, an hour long.
struct TimedEventTest : testing::Test {
  // Members are built in this order and destroyed in reverse. The game needs the server, and the
  // event is looked up among the presenters, so it comes after the game.
  backend::Server server{{.seed = 1, .slots = "content/slots/Starter.json"}};
  app::TestGame game{server};
  ChallengeEvent& event = app::PresenterOf<ChallengeEvent>();

  TimedEventTest() {
    server.Switch("set events.challenge 3600");
    event.RequestConfig();
    // Time for the answer, so that a test begins with a running event that has about 3599.5
    // seconds left.
    game.world.Pass(0.5);
  }
  ~TimedEventTest() { game.world.TakeErrors(); }

  // What Do tells whoever waits; nothing when it tells nothing.
  std::optional<bool> Do(const std::string& deed, double seconds = 1) {
    // The callback writes to this local, so the seconds must be enough for it to run before Do
    // returns. A test that has to wait longer keeps its own optional.
    std::optional<bool> wasDone;
    event.Do(deed, {}, [&](const framework::JsonObject& reply) { wasDone = bool(reply); });
    game.world.Pass(seconds);
    return wasDone;
  }
  engine::Task<> Show() { co_await event.RefreshSoon(); }
  // Running() comes first because Now() throws while there is no record.
  bool IsStarted() const { return event.Running() && event.Now().map.quest.started; }
};

TEST_F(TimedEventTest, RunsUntilItsTimeIsOver) {
  ASSERT_TRUE(event.Running());
  // The record's name, "Ascent", gives both the end of the bundle in lower case and the beginning
  // of the template.
  EXPECT_EQ(event.PathOf(event.names.window), "challenge_events/ascent:AscentMapMain");
  int changes = 0;
  const engine::Connection change = event.OnChange.Connect([&] { ++changes; });
  // With the half second of the constructor this is 3590.5 of 3600 seconds, so the event still
  // runs. The next 15 lead past the end.
  game.world.Pass(3590);
  EXPECT_TRUE(event.Running());
  EXPECT_EQ(changes, 0);
  game.world.Pass(15);
  EXPECT_FALSE(event.Running());
  // The end resets the state and then asks the server, whose answer may be one more change, so the
  // number isn't fixed.
  EXPECT_GT(changes, 0);
  EXPECT_THROW(event.Now(), framework::InvalidOperationError);
}

TEST_F(TimedEventTest, ShowsNoClockOnceItLastsForEver) {
  auto& banner = game.world.Root().AddChild("Banner");
  auto& view = banner.Add<EventView>();
  auto& clock = banner.AddChild("Clock");
  view.timer = &clock.Add<ui::BaseTimer>();
  view.Show(event);
  EXPECT_TRUE(clock.IsActive());
  // The state is shared by all who show the event, so a copy is changed and set as a new one. No
  // time passes before the check: the view has to follow OnChange at once.
  const auto endless = std::make_shared<ChallengeEvent::Record>(event.Now());
  endless->endIn = EventState::always;
  event.SetState(endless);
  EXPECT_FALSE(clock.IsActive());
}

// Where several events begin together, the lobby opens one window at each visit.
TEST_F(TimedEventTest, AWindowThatTheServerAsksForWaitsForItsTurn) {
  const auto ask = [&](const std::string& state = "") {
    if (!state.empty()) server.Switch("set " + state);
    event.RequestConfig();
    game.world.Pass(1);
    return event.WantsToOpen();
  };
  EXPECT_FALSE(ask());
  EXPECT_TRUE(ask("running.challenge.showWindow true"));
  EXPECT_TRUE(ask()) << "the server says so only once";
  // Opening uses the announcement up, so the next state, which doesn't ask for the window, leaves
  // it closed.
  event.OpenWindow();
  EXPECT_FALSE(ask());
  EXPECT_TRUE(ask("running.challenge.showWindow true"));
  // The announcement from the line above is still waiting here. The end drops it, so the new run
  // of an hour begins without one.
  EXPECT_FALSE(ask("events.challenge 0"));
  EXPECT_FALSE(ask("events.challenge 3600"));
}

TEST_F(TimedEventTest, TellsWhoeverWaitsWhatWasDone) {
  EXPECT_EQ(Do("startQuest"), true);
  EXPECT_TRUE(IsStarted());
  server.Switch("fail eventChallenge.claimReward 500");
  EXPECT_EQ(Do("claimReward"), false);
  EXPECT_TRUE(IsStarted());

  // The first deed gets no answer and keeps the event busy. The second doesn't wait for its turn,
  // so it is turned away with false.
  server.Switch("hang eventChallenge.startQuest");
  std::optional<bool> first;
  event.Do("startQuest", {}, [&](const framework::JsonObject& reply) { first = bool(reply); });
  EXPECT_EQ(Do("startQuest"), false) << "while another thing is done";
  // The first deed is still open when the player changes. Its callback must run all the same, or
  // whoever waits would hang, but with false.
  event.OnPlayerChanged();
  game.world.Pass(60);
  EXPECT_EQ(first, false) << "for the last player";
}

// The server's clock is a little ahead: it refuses the claim, and books the reward.
TEST_F(TimedEventTest, NobodyIsToldOfARefusalInTheLastMoment) {
  struct Messages : app::IRewardsUI {
    void ShowMessage(const std::string&) override { ++count; }
    int count = 0;
  };
  const auto messages = std::make_shared<Messages>();
  app::IRewardsUI::SetCurrent(messages);
  server.Switch("fail eventChallenge.claimReward 500");
  EXPECT_EQ(Do("claimReward"), false);
  EXPECT_EQ(messages->count, 1);
  // Of these 5 seconds 4 pass, so the claim is made with about one left and is refused while the
  // event still runs. That refusal adds no message. The 5 seconds after it lead past the end.
  server.Switch("set events.challenge 5");
  event.RequestConfig();
  game.world.Pass(4);
  EXPECT_EQ(Do("claimReward", 0.5), false);
  EXPECT_EQ(messages->count, 1);
  game.world.Pass(5);
  ASSERT_FALSE(event.Running());
  EXPECT_EQ(Do("claimReward"), false);
  EXPECT_EQ(messages->count, 2) << "what is done after the end has no other end to tell of it";
}

// The server has done it, but nobody heard. Until it has told, nobody can do it once more.
TEST_F(TimedEventTest, ALostAnswerIsMadeUpForByAQuestion) {
  server.Switch("lose eventChallenge.startQuest");
  // The delay keeps the state old for some seconds after the deed has been given up, which is the
  // time this test looks at.
  server.Switch("delay eventChallenge.configuration 3");
  std::optional<bool> wasDone;
  event.Do("startQuest", {}, [&](const framework::JsonObject& reply) { wasDone = bool(reply); });
  bool wasOpen = false;
  // Notes whether the event was free at any change, also one between two steps of the loop that
  // the checks below would miss.
  const engine::Connection change = event.OnBusyChange.Connect([&] { wasOpen |= !event.IsBusy(); });
  // Steps of one second stop soon after the callback, while the answer that is delayed by 3
  // seconds is still on its way. One long Pass would skip that time.
  for (int i = 0; i < 60 && !wasDone; ++i) game.world.Pass(1);
  EXPECT_EQ(wasDone, false);
  EXPECT_TRUE(event.IsBusy());
  EXPECT_FALSE(wasOpen) << "not even for a moment";
  game.world.Pass(5);
  EXPECT_FALSE(event.IsBusy());
  EXPECT_TRUE(IsStarted());
}

TEST_F(TimedEventTest, WhatWasTakenIsNotOfferedAgainBeforeTheServerHasTold) {
  int offers = 0;
  const auto offer = [&] { return event.OfferBy([&] { ++offers; }); };
  const engine::Connection lobby = offer();
  EXPECT_EQ(offers, 1);
  server.Switch("lose eventChallenge.startQuest");
  // The question after the lost answer fails as well, so the state stays old until the server is
  // switched to "ok".
  server.Switch("fail eventChallenge.configuration 500");
  Do("startQuest", 30);
  // OfferBy calls at once, as it did for the first lobby, unless the event is busy. An old state
  // counts as busy, so this one has to wait.
  const engine::Connection nextLobby = offer();
  EXPECT_EQ(offers, 1);
  server.Switch("ok");
  game.world.Pass(30);
  // Both lobbies are still connected and may each be called, hence no exact number.
  EXPECT_GT(offers, 1) << "it may not have been given";
}

// Its answer may come amid the deed, and tells what was there before.
TEST_F(TimedEventTest, AQuestionFromBeforeADeedOffersNothingAnew) {
  int offers = 0;
  // Counts only offers made while the quest isn't started. The call at once is the first.
  const engine::Connection lobby = event.OfferBy([&] { offers += !IsStarted(); });
  // The deed takes a second longer than the question sent just before it, whose answer still says
  // that the quest isn't started. An offer made on that answer would be the second.
  server.Switch("delay eventChallenge.startQuest 1");
  event.RequestConfig();
  EXPECT_EQ(Do("startQuest", 3), true);
  EXPECT_EQ(offers, 1);
}

// Here START never reaches the server.
TEST_F(TimedEventTest, WhoClosesTheWindowPlaysOnOnceTheServerHasTold) {
  server.Switch("drop eventChallenge.startQuest");
  server.Switch("once eventChallenge.startQuest");
  event.Do("startQuest", {}, nullptr);
  event.PlayOn();
  // Long enough for the 15 seconds that a lost answer takes, and for what follows. The dropped
  // command can't have started the quest, so another one must have been sent.
  game.world.Pass(30);
  EXPECT_TRUE(IsStarted());
}

// Each question takes a number.
TEST_F(TimedEventTest, ManyFailuresDoNotLeadToManyQuestions) {
  // EventOf makes TakeNumber() protected, so it is called through the base, where it can be
  // reached.
  auto& presenter = static_cast<app::EventPresenter<challenge::ChallengeEventConfig>&>(event);
  server.Switch("fail eventChallenge.claimReward 500");
  server.Switch("fail eventChallenge.configuration 500");
  // The second TakeNumber() counts itself. If numbers go up by one, fewer than 10 means at most 8
  // questions in the minute.
  const auto countQuestions = [&] {
    const uint64_t before = presenter.TakeNumber();
    game.world.Pass(60);
    return presenter.TakeNumber() - before;
  };
  for (int i = 0; i < 5; ++i) EXPECT_EQ(Do("claimReward"), false);
  EXPECT_LT(countQuestions(), 10);
  engine::Tasks windows;
  for (int i = 0; i < 5; ++i) {
    windows.Run(Show());
    // Longer than the patience of 16 seconds, so each window has given up before the next one
    // comes, while the question goes on behind. The next must join it and not begin another.
    game.world.Pass(20);
  }
  EXPECT_LT(countQuestions(), 10);
  event.MarkAsOld();
  server.Switch("ok");
  game.world.Pass(30);
  EXPECT_FALSE(event.IsOld()) << "it is asked for until there is an answer";
}

// Whenever it comes. Spins tell their news late, and the picks of a bonus game more of them. Where there is
// something newer, the server is asked, which says "Ascent".
TEST_F(TimedEventTest, AStateIsAsNewAsTheQuestionThatBroughtIt) {
  auto& presenter = static_cast<app::EventPresenter<challenge::ChallengeEventConfig>&>(event);
  const framework::JsonObject news(
      R"({"config": {"name": "News", "endInEvent": 50, "map": {"steps": [1], "quest": {"type": "handler_spin"}}}})");
  struct Case {
    std::string happens, name;
    bool isOld = false;
  };
  // The later number wins, not the later arrival. In "ask spin news answer" the question has the
  // lower number, so its answer can't replace the news. In "spin ask answer news" the news is the
  // older one, and the server is asked. After "change" only a number taken later makes the state
  // fresh: "ask change answer" shows the answer, but it stays old.
  const std::vector<Case> cases{
      {"ask spin answer news", "News"},   {"ask spin news answer", "News"},
      {"spin ask news answer", "Answer"}, {"spin ask answer news", "Ascent"},
      {"ask deed answer", "Ascent"},      {"spin deed news", "Ascent"},
      {"spin news news", "News"},         {"spin news nothing", "Ascent"},
      {"change ask answer", "Answer"},    {"ask change answer", "Answer", true},
      {"change spin news", "News"},       {"spin change news", "News", true},
  };
  // All cases run on the same event, so each begins with the state that the last one left.
  for (const auto& [happens, name, isOld] : cases) {
    uint64_t question = 0;
    std::istringstream words(happens);
    for (std::string word; words >> word;) {
      if (word == "ask") question = presenter.TakeNumber();
      if (word == "answer") {
        // A copy of the present record keeps its end and its map, so that only the name tells
        // where the state came from.
        const auto answer = std::make_shared<challenge::ChallengeEventConfig>(event.Now());
        answer->name = "Answer";
        presenter.SetState(answer, question);
      }
      if (word == "spin") event.OnSpinStart();
      if (word == "news") event.OnSpinNews({news});
      if (word == "nothing") event.OnSpinNews({});
      if (word == "deed") Do("startQuest");
      if (word == "change") event.MarkAsOld();
    }
    // Lets a question that the last word led to be answered before the name is compared.
    game.world.Pass(1);
    EXPECT_EQ(event.Now().name, name) << happens;
    EXPECT_EQ(event.IsOld(), isOld) << happens;
  }
}

TEST_F(TimedEventTest, AsksAnewWhenTheAccountIsConnected) {
  struct Network : app::ISocialNetworkLight {
    bool IsRealNetwork() const override { return true; }
  };
  server.Switch("set events.challenge 0");
  game.world.Pass(1);
  // The server has ended the event, but nobody has asked, and the game's own clock still has
  // nearly an hour.
  ASSERT_TRUE(event.Running());
  game.world.Raise(app::ServiceProvider::globalEvents->OnUserLoggedIn, Network());
  game.world.Pass(1);
  EXPECT_FALSE(event.Running());
}

TEST_F(TimedEventTest, StatisticsKnowTheEventOfAWindowAndFromWhereItWasOpened) {
  struct Tracker : engine::Object, framework::IWindowActionTracker {
    void TrackWindowAction(const std::string&, const std::string& action, std::function<void()>,
                           std::function<void()>) override {
      actions.push_back(action);
    }
    std::vector<std::string> actions;
  } tracker;
  struct Window : BaseEventWindow {
    ui::WindowType GetWindowType() const override { return ui::WindowType::GatchaWindow; }
    void OnState() override {}
    using BaseEventWindow::Follow;
  };
  framework::WindowActionAnalytics::UseTracker(&tracker);
  event.OpenWindow("Bank");
  auto& window = game.world.Root().AddChild("Window").Add<Window>();
  // The window opens before it follows the event, so the entry with source and name can come only
  // after the plain ones.
  window.OpenWindow(std::make_shared<ui::BaseWindowInfo>(window.GetWindowType()));
  window.Follow(event);
  // TakeOpenedFrom() empties what it returns, so "Bank" in the entry for closing means that the
  // window has kept it.
  window.Close();
  game.world.Pass(1);
  EXPECT_EQ(tracker.actions, std::vector<std::string>(
                                 {"open", "loaded", R"({"action":"open","source":"Bank","name":"Ascent"})",
                                  "close", R"({"action":"close","source":"Bank","name":"Ascent"})"}));
}

TEST_F(TimedEventTest, TheClockIsntLateByTheReelsWay) {
  const framework::JsonObject news(
      R"({"config": {"name": "New", "endInEvent": 50, "map": {"steps": [1], "quest": {"type": "handler_spin"}}}})");
  // Gives the news a number later than that of the fixture's state, without which it would count
  // as older.
  event.OnSpinStart();
  const double arrival = game.world.Now().real;
  game.world.Pass(4);
  // Has to live while the news is read. The 50 seconds count from the arrival, 4 seconds ago, so
  // 46 are left; counted from now it would be 50.
  const app::LateNews late(arrival);
  event.OnSpinNews({news});
  EXPECT_NEAR(event.Now().endIn.Left(), 46, 0.2);
}

}  // namespace
}  // namespace events
