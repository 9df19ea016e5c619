#pragma once

#include <functional>
#include <string>

namespace engine {

// One measured thing and its yardstick. Only the ratio counts: both were measured in the same run, on the
// same machine.
struct Figure {
  double ours;
  double yardstick;
  std::string unit;
};

// Stands in a file called ...Bench.cpp; ./bench runs it. The ratio is the highest that we allow ourselves.
//
//   MEASURE(TasksThatWait, 6) {
//     ...
//     return Compare([&] { world.Step(0.01); }, [&] { for (const auto& test : tests) test(); });
//   }
#define MEASURE(name, ratio)                                                                        \
  static ::engine::Figure name();                                                                   \
  [[maybe_unused]] static const bool measures##name = ::engine::AddMeasurement(#name, ratio, name); \
  static ::engine::Figure name()

bool AddMeasurement(std::string name, double ratio, Figure (*measure)());

// The time of one call of each, in turns so that both meet the same weather.
Figure Compare(const std::function<void()>& ours, const std::function<void()>& yardstick);
// The time of one call against a limit in seconds.
Figure Limit(const std::function<void()>& ours, double seconds);
// How often a call asks for memory, against none at all: a ratio of 0 is what counts.
Figure Allocations(const std::function<void()>& ours);

// Keeps the optimiser from dropping a computation whose result nobody reads.
template <class T>
void Use(const T& value) {
  asm volatile("" : : "r,m"(value) : "memory");
}

}  // namespace engine
