/*
 * Checks the order in which EventPresenter tells of answers and failures, and how numbered
 * questions decide which state counts. A small presenter answers at once with whatever the test
 * has put into reply, and its hooks, its events and the callbacks of the question write to one
 * log. Comparing that log therefore checks both what was called and in which order.
 */
#include <gtest/gtest.h>

#include "EventPresenter.h"
#include "engine/TestWorld.h"
#include "framework/values/Errors.h"

namespace app {
namespace {

struct Garden : EventPresenter<std::string> {
  Garden() {
    changed = OnStateChanged.Connect([this](const State& state) { log += "changed:" + Text(state) + " "; });
    failed = OnError.Connect([this] { log += "error "; });
  }
  static std::string Text(const State& state) { return state ? *state : "none"; }

  // The reply picks the outcome: "throw" fails before there is an answer, "fail" reports an error,
  // "none" answers that the feature doesn't run, and other text becomes the state.
  void GetConfigApi(OnConfig onSuccess, OnFailure onError) override {
    if (reply == "throw") throw framework::InvalidOperationError("Session not initialized yet");
    if (reply == "fail") return onError("offline");
    onSuccess(reply == "none" ? nullptr : std::make_shared<const std::string>(reply));
  }
  void OnStateReceived(const State& state) override { log += "received:" + Text(state) + " "; }

  std::string reply;
  std::string log;
  engine::Connection changed, failed;
};

// On success the asker hears last, after the state is set and its listeners know. On failure the
// asker hears first, and ProcessError raises OnError after that. An exception from GetConfigApi
// has to end up in the same place as a reported error.
TEST(EventPresenterTest, TellsWhatBecameOfEachQuestion) {
  const std::pair<std::string, std::string> cases[] = {
      {"roses", "received:roses changed:roses ok:roses "},
      {"none", "received:none changed:none ok:none "},
      {"fail", "failed:offline error "},
      {"throw", "failed:Session not initialized yet error "},
  };
  for (const auto& [reply, log] : cases) {
    engine::TestWorld world;
    Garden garden;
    garden.reply = reply;
    EXPECT_FALSE(garden.IsInitialized());
    garden.RequestConfig([&](const auto& state) { garden.log += "ok:" + Garden::Text(state) + " "; },
                         [&](const std::string& error) { garden.log += "failed:" + error + " "; });
    EXPECT_EQ(garden.log, log);
    EXPECT_TRUE(garden.IsInitialized());
    world.TakeErrors();
  }
}

TEST(EventPresenterTest, AFeatureOfAnotherProjectAsksNothingAndNeverRuns) {
  engine::TestWorld world;
  Garden garden;
  garden.isInProject = false;
  // If GetConfigApi were called after all, this reply would make it throw and the log would show
  // an error.
  garden.reply = "throw";
  garden.RequestConfig([&](const auto& state) { garden.log += "ok:" + Garden::Text(state) + " "; }, nullptr);
  garden.SetState(std::make_shared<const std::string>("roses"));
  EXPECT_EQ(garden.log, "ok:none ");
  EXPECT_TRUE(garden.IsInitialized());
}

TEST(EventPresenterTest, AnErrorOfAListenerIsNoFailureOfTheQuestion) {
  engine::TestWorld world;
  Garden garden;
  garden.reply = "roses";
  garden.RequestConfig([](const auto&) { throw std::runtime_error("no window"); },
                       [&](const std::string&) { garden.log += "failed "; });
  EXPECT_EQ(garden.log, "received:roses changed:roses ");
  EXPECT_EQ(world.TakeErrors(), "no window\n");
}

// A failure never touches the state. A reset sets a null state under a new number, and the
// presenter stays initialized because it has been answered before.
TEST(EventPresenterTest, AFailureKeepsTheStateAndAResetForgetsIt) {
  engine::TestWorld world;
  Garden garden;
  garden.reply = "roses";
  garden.RequestInitialConfig();
  garden.reply = "fail";
  garden.RequestInitialConfig();
  EXPECT_EQ(*garden.GetState(), "roses");
  garden.log.clear();
  garden.ResetState();
  EXPECT_EQ(garden.log, "received:none changed:none ");
  EXPECT_TRUE(garden.IsInitialized());
  EXPECT_EQ(world.TakeErrors(), "offline\n");
}

// A question may overtake a change that is slow, and bring what was before it.
TEST(EventPresenterTest, AStateIsOldUntilALaterQuestionIsAnswered) {
  engine::TestWorld world;
  Garden garden;
  const auto hear = [&](const std::string& state, uint64_t asked) {
    garden.SetState(std::make_shared<const std::string>(state), asked);
    return *garden.GetState() + (garden.IsOld() ? ", old" : "");
  };
  // The numbers run like this: roses has 1, before is 2, MarkAsOld makes 3 the first new number,
  // and after is 4. So tulips with 2 replaces roses but is old, and lilies with 4 is not.
  EXPECT_EQ(hear("roses", garden.TakeNumber()), "roses");
  const uint64_t before = garden.TakeNumber();
  garden.MarkAsOld();
  const uint64_t after = garden.TakeNumber();
  garden.hasFailed = true;
  EXPECT_EQ(hear("tulips", before), "tulips, old");
  EXPECT_TRUE(garden.hasFailed) << "nobody would ask again";
  EXPECT_EQ(hear("lilies", after), "lilies");
  EXPECT_FALSE(garden.hasFailed);
  // Gives the state number 5 and makes 6 the first new one, so the answer with number 4 is dropped
  // and lilies stays, now old.
  garden.OnPlayerChanged();
  EXPECT_EQ(hear("of the last player", after), "lilies, old");
}

}  // namespace
}  // namespace app
