/*
 * Reads Linux's CLOCK_BOOTTIME, which unlike CLOCK_MONOTONIC also counts the time spent suspended.
 */
#include "DeviceClock.h"

#include <ctime>

namespace engine {

double SecondsSinceBoot() {
  timespec now{};
  clock_gettime(CLOCK_BOOTTIME, &now);
  return double(now.tv_sec) + double(now.tv_nsec) / 1e9;
}

}  // namespace engine
