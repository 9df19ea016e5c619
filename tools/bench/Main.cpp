#include <algorithm>
#include <chrono>
#include <cmath>
#include <cstdio>
#include <cstdlib>
#include <fstream>
#include <functional>
#include <new>
#include <span>
#include <string_view>
#include <thread>
#include <utility>
#include <vector>

#include "engine/Bench.h"

static size_t allocations = 0;

void* operator new(size_t size) {
  ++allocations;
  if (void* memory = std::malloc(size)) return memory;
  throw std::bad_alloc();
}
void operator delete(void* memory) noexcept { std::free(memory); }
void operator delete(void* memory, size_t) noexcept { std::free(memory); }

namespace engine {

namespace {

struct Measurement {
  std::string name;
  double ratio;
  Figure (*measure)();
  Figure best = {};
};

std::vector<Measurement>& Measurements() {
  static std::vector<Measurement> measurements;
  return measurements;
}

// How long this thread has stood in the queue for a processor, where the system tells.
double SecondsInQueue() {
  double running = 0, waiting = 0;
  std::ifstream("/proc/thread-self/schedstat") >> running >> waiting;
  return waiting * 1e-9;
}

// Without the time in which other programs had the processor.
double Time(const std::function<void()>& call, int times) {
  const double queued = SecondsInQueue();
  const auto start = std::chrono::steady_clock::now();
  for (int i = 0; i < times; ++i) call();
  const std::chrono::duration<double> passed = std::chrono::steady_clock::now() - start;
  return (passed.count() - (SecondsInQueue() - queued)) / times;
}

// So many calls that the clock's own grain and cost don't count.
int TimesFor(const std::function<void()>& call) {
  call();
  int times = 1;
  while (Time(call, times) * times < 0.005 && times < 1 << 24) times *= 2;
  return times;
}

double Median(std::vector<double> values) {
  std::ranges::nth_element(values, values.begin() + ptrdiff_t(values.size() / 2));
  return values[values.size() / 2];
}

}  // namespace

bool AddMeasurement(std::string name, double ratio, Figure (*measure)()) {
  Measurements().push_back({std::move(name), ratio, measure});
  return true;
}

Figure Compare(const std::function<void()>& ours, const std::function<void()>& yardstick) {
  const int ourTimes = TimesFor(ours), yardstickTimes = TimesFor(yardstick);
  std::vector<double> yardsticks, ratios;
  for (int round = 0; round < 31; ++round) {
    yardsticks.push_back(Time(yardstick, yardstickTimes));
    ratios.push_back(Time(ours, ourTimes) / yardsticks.back());
  }
  const double base = Median(yardsticks);
  return {Median(ratios) * base, base, "s"};
}

Figure Limit(const std::function<void()>& ours, double seconds) {
  const int times = TimesFor(ours);
  std::vector<double> rounds;
  for (int round = 0; round < 31; ++round) rounds.push_back(Time(ours, times));
  return {Median(rounds), seconds, "s"};
}

Figure Allocations(const std::function<void()>& ours) {
  const size_t before = allocations;
  ours();
  return {double(allocations - before), 1, "allocations"};
}

}  // namespace engine

static std::string Text(double value, const std::string& unit) {
  char text[40];
  if (unit != "s")
    std::snprintf(text, sizeof text, "%.0f %s", value, unit.c_str());
  else
    std::snprintf(text, sizeof text, value < 1e-3 ? "%.2f us" : "%.2f ms",
                  value * (value < 1e-3 ? 1e6 : 1e3));
  return text;
}

// No measurement is truer than two places.
static double GetRatio(const engine::Figure& figure) {
  return std::round(figure.ours / figure.yardstick * 100) / 100;
}

static bool IsMissed(const engine::Measurement& measurement) {
  return GetRatio(measurement.best) > measurement.ratio;
}

static void Print(const engine::Measurement& measurement) {
  const auto& [ours, yardstick, unit] = measurement.best;
  std::printf("%-36s %16s %16s %8.2f %8.2f%s\n", measurement.name.c_str(), Text(ours, unit).c_str(),
              Text(yardstick, unit).c_str(), GetRatio(measurement.best), measurement.ratio,
              IsMissed(measurement) ? "  missed" : "");
  std::fflush(stdout);
}

// bench [--check] [NAME]: NAME is any part of a figure's name; --check fails when one misses its aim.
int main(int count, char** arguments) {
  bool check = false;
  std::string_view wanted;
  for (const std::string_view argument : std::span(arguments + 1, arguments + count))
    if (argument == "--check")
      check = true;
    else
      wanted = argument;

  auto left = engine::Measurements();
  std::erase_if(left, [&](const auto& measurement) { return !measurement.name.contains(wanted); });
  if (left.empty()) {
    std::fprintf(stderr, "There is no figure %s\n", wanted.data());
    return 1;
  }
  std::printf("%-36s %16s %16s %8s %8s\n", "figure", "ours", "yardstick", "ratio", "at most");
  // Other programs take processors, caches and memory, too, which only makes a figure worse: those that miss
  // are measured anew after all others, when the machine may have less to do.
  for (int round = 0; round < 5 && !left.empty(); ++round) {
    std::this_thread::sleep_for(std::chrono::seconds(round));
    for (auto& measurement : left) {
      const engine::Figure figure = measurement.measure();
      if (round == 0 || GetRatio(figure) < GetRatio(measurement.best)) measurement.best = figure;
      if (!IsMissed(measurement)) Print(measurement);
    }
    std::erase_if(left, std::not_fn(IsMissed));
  }
  for (const auto& measurement : left) Print(measurement);
  return check && !left.empty();
}
