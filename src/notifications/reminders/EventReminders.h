#pragma once

#include <chrono>
#include <string>

// Reminders of what runs for a time: sales, challenges, hunts. A feature calls these with each new state, and
// with no seconds left once it doesn't run.
namespace notifications::EventReminders {

// "gatcha_endingsoon_reminder": before the end, as long as the feature runs. An exact time is never moved.
void InstallExpireReminder(const std::string& name, int64_t endIn,
                           std::chrono::seconds before = std::chrono::hours(3), bool isExact = false);
// "challenge_everyday_reminder": at this time of each day up to the end.
void InstallInProgressReminder(const std::string& name, int64_t endIn);

}  // namespace notifications::EventReminders
