/*
 * Checks that a pause schedules what an emitter wants and that the return takes it all back, for
 * both ways of using texts. The clock is fixed by day in a fixed zone, so the night doesn't shift
 * the times.
 */
#include <gtest/gtest.h>

#include "NotifController.h"
#include "engine/TestWorld.h"

namespace notifications {
namespace {

using namespace std::chrono_literals;
using framework::StringTemplate;
using enum NotifObject::EGenerationBehaviour;

struct Emitter : IBaseNotificationEmitter {
  explicit Emitter(NotifObject wanted) : wanted(std::move(wanted)) {}
  std::vector<NotifObject> GetActualNotifs() override { return {wanted}; }
  NotifObject wanted;
};

TEST(NotifControllerTest, EmittersAreAskedWhenThePlayerLeaves) {
  engine::TestWorld world;
  world.SetUtc(1'767'614'400);  // noon
  engine::LocalTime::SetZone("UTC");
  struct Case {
    NotifObject::EGenerationBehaviour behaviour;
    size_t count;
  };
  // The third text needs a value that the context lacks, so two fit. Of the four times the last,
  // nine hours on, lies past the expiry at three. That leaves three notifications with a repeated
  // text, or two when each text serves once.
  for (const auto& [behaviour, count] : {Case{UseTimeCount, 3}, {UseTextCount, 2}}) {
    NotifController controller;
    const NotifObject wanted{.generationBehaviour = behaviour,
                             .texts = {{1, StringTemplate("A"), StringTemplate("a")},
                                       {2, StringTemplate("B"), StringTemplate("b")},
                                       {3, StringTemplate("C"), StringTemplate("{unknown}")}},
                             .eventSchedule = {{Now(), Now() + 1h, Now() + 2h, Now() + 9h}},
                             .expirationTime = Now() + 3h};
    controller.RegisterEmitter(std::make_shared<Emitter>(wanted));
    world.Pause(true);
    const auto& notifications = LocalNotification::Notifications();
    ASSERT_EQ(notifications.size(), count);
    // The first time asked for is the present, which the default scheduler moves on by ten
    // seconds.
    EXPECT_EQ(notifications[0].when, Now() + 10s);
    // The order is shuffled, so only the difference can be checked.
    EXPECT_NE(notifications[0].id, notifications[1].id);
    world.Pause(false);
    EXPECT_TRUE(LocalNotification::Notifications().empty());
  }
}

}  // namespace
}  // namespace notifications
