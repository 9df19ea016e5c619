/*
 * Tests two services that pass work along a list of registered helpers: offers for a player
 * without money, and the display of new levels. The helpers write to a shared log, so its text
 * shows who was called and in what order.
 */
#include <gtest/gtest.h>

#include "app/player/NotEnoughMoneyService.h"
#include "app/rewards/LevelUpInfoParser.h"
#include "app/slot/SlotSpinServices.h"
#include "app/slot/SpinAnimationInARow.h"
#include "engine/TestWorld.h"

namespace app {
namespace {

struct Helper : INotEnoughMoneyHandler {
  Helper(std::string& log, std::string name) : log(log), name(std::move(name)) {}
  bool CanHandleNow(const Context&) override { return can; }
  // Stores the continuation instead of calling it, so the test decides when this offer is over.
  void TryHandle(const Context&, std::function<void()> processNext) override {
    log += name;
    next = std::move(processNext);
  }
  std::string& log;
  const std::string name;
  bool can = true;
  std::function<void()> next;
};

TEST(NotEnoughMoneyServiceTest, OffersComeOneAfterAnotherUntilOneHelps) {
  NotEnoughMoneyService service;
  std::string log;
  bool isOver = false;
  const auto start = [&] {
    service.HandleNoMoney(
        nullptr, [&] { return isOver; }, [&] { log += "."; });
  };
  start();
  EXPECT_EQ(log, ".") << "nobody helps";

  const auto c = std::make_shared<Helper>(log, "c"), a = std::make_shared<Helper>(log, "a"),
             b = std::make_shared<Helper>(log, "b");
  // Lower numbers come first, whatever the order of registration: a at -1, b at 2, c at 3. With b
  // unable to help, a is followed by c.
  service.RegisterHandler(c, 3);
  service.RegisterHandler(a, -1);
  service.RegisterHandler(b, 2);
  // A handler can't be registered twice, even at another place.
  EXPECT_THROW(service.RegisterHandler(a, 2), framework::ArgumentError);
  EXPECT_THROW(service.RegisterHandler(nullptr, 4), framework::ArgumentNullError);

  b->can = false;
  start();
  EXPECT_EQ(log, ".a");
  a->next();
  EXPECT_EQ(log, ".ac");
  // Once the condition holds, the final callback runs, and a new start asks no helper at all.
  isOver = true;
  c->next();
  EXPECT_EQ(log, ".ac.");
  start();
  EXPECT_EQ(log, ".ac..");
}

struct Reply : INotificationsContainer {
  // The gift between the two levels must be passed over by the parser.
  framework::JsonArray Notifications() const override {
    using framework::JsonObject;
    return {JsonObject{{"type", "levelUp"}, {"level", 2}}, JsonObject{{"type", "gift"}},
            JsonObject{{"type", "levelUp"}, {"level", 3}}};
  }
};

struct Step : IAction {
  explicit Step(std::function<void()> play) : play(std::move(play)) {}
  void Play() override { play(); }
  bool InProgress() override { return false; }
  std::function<void()> play;
};

struct Fireworks : ILevelUpProcessor {
  Fireworks(std::string& log, std::string name) : log(log), name(std::move(name)) {}
  std::shared_ptr<IAction> TryProcessLevelUp(const LevelUpToProcess& levelUp) override {
    // The level is copied into the step, because the step is played after this call has returned.
    // The step also uses this object, which therefore has to live until then.
    return std::make_shared<Step>(
        [this, level = levelUp.levelUpData->level] { log += name + std::to_string(level) + " "; });
  }
  std::string& log;
  const std::string name;
};

TEST(LevelUpInfoParserTest, EachLevelIsShownByAllBeforeTheNext) {
  engine::TestWorld world;
  std::string log;
  LevelUpInfoParser parser;
  // Without processors there is nothing to play, so the result is null despite two new levels.
  EXPECT_EQ(parser.TryParse(Reply(), nullptr), nullptr);
  const auto b = std::make_shared<Fireworks>(log, "b");
  parser.RegisterLevelUpProcessor(std::make_shared<Fireworks>(log, "a"));
  parser.RegisterLevelUpProcessor(b);
  const auto action = parser.TryParse(Reply(), nullptr);
  for (action->Play(); action->InProgress();) continue;
  // Levels are the outer order and processors the inner one, in the order of their registration.
  EXPECT_EQ(log, "a2 b2 a3 b3 ");
  parser.RemoveLevelUpProcessor(b);
  log.clear();
  const auto next = parser.TryParse(Reply(), nullptr);
  for (next->Play(); next->InProgress();) continue;
  EXPECT_EQ(log, "a2 a3 ");
}

}  // namespace
}  // namespace app
