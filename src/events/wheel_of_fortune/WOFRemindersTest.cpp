/*
 * Installs reminders for a wheel with a free spin waiting, and checks that just one of the two
 * carries a factor.
 */
#include <gtest/gtest.h>

#include "WOFReminders.h"
#include "engine/TestWorld.h"
#include "engine/platform/Preferences.h"
#include "notifications/Notification.h"

namespace events::wheel_of_fortune {

// Whoever lets a day pass begins the row of days anew.
TEST(WOFRemindersTest, PromiseAFactorOnlyForToday) {
  const engine::TestWorld world;
  // Without this mark Install() would plan nothing, as the spin is still available.
  engine::Preferences::SetInteger("fortune_wheel_reminder", 1);
  // Day 3 takes the usual reminder, day 6 that of the last day.
  for (const int day : {3, 6}) {
    app::IWOFConfiguration wheel;
    wheel.isAvailable = true;
    wheel.day = day;
    wheel.multiplier = 5;
    WOFReminders::Install(wheel);
    std::vector<size_t> factors;
    notifications::Notification::SetNotifications(
        nullptr, [&](const notifications::Notification& reminder, notifications::Moment) {
          EXPECT_TRUE(reminder.TypeOfTexts().starts_with("fortune_wheel_reminder"));
          factors.push_back(reminder.context.size());
        });
    // Sorted, since the order in which they are listed doesn't matter.
    std::ranges::sort(factors);
    EXPECT_EQ(factors, (std::vector<size_t>{0, 1})) << day;
  }
}

}  // namespace events::wheel_of_fortune
