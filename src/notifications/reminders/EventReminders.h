#pragma once

#include <chrono>
#include <string>

// Reminders of what runs for a time: sales, challenges, hunts. A feature calls these with each new state, and
// with no seconds left once it doesn't run.
namespace notifications::EventReminders {

// What becomes of a reminder that is late as the player leaves, or falls into the night or close to another.
enum class Timing {
  Movable,  // it comes later, up to the end
  Ahead,    // the same, unless it is late already when it is installed
  InTime,   // it doesn't come
  Exact,    // only a late one doesn't come
};

// "gatcha_endingsoon_reminder": before the end, as long as the feature runs.
void InstallExpireReminder(const std::string& name, int64_t endIn,
                           std::chrono::seconds before = std::chrono::hours(3),
                           Timing timing = Timing::Movable);
// "challenge_everyday_reminder": at this time of each day up to the end.
void InstallInProgressReminder(const std::string& name, int64_t endIn);

}  // namespace notifications::EventReminders
