#include "FPSInfo.h"

#include <algorithm>
#include <functional>
#include <numeric>

#include "engine/World.h"
#include "framework/frame/CoroutineHelper.h"

namespace framework::FPSInfo {

FPSStats::FPSStats(int sampleCount, float defaultFps)
    : _samples(size_t(std::max(sampleCount, 5) / 2 * 2 + 1)), _defaultFps(defaultFps) {}

void FPSStats::AddSample() { AddSample(float(engine::World::Current().Now().delta)); }
void FPSStats::AddSample(float deltaTime) { _samples[_count++ % _samples.size()] = deltaTime; }

float FPSStats::GetQuartile(int quartile) const {
  const size_t last = _samples.size() - 1;
  const size_t quartiles[] = {0, last / 4, last / 2, last / 2 + last / 4, last};
  auto sorted = _samples;
  std::ranges::sort(sorted, std::greater());
  return InvertTime(sorted[quartiles[quartile]]);
}

float FPSStats::Avg() const {
  return InvertTime(std::accumulate(_samples.begin(), _samples.end(), 0.0f) / float(_samples.size()));
}

namespace {

struct Measurement : engine::Object {
  Measurement() { CoroutineHelper::Start(Sample()); }
  engine::Task<> Sample() {
    for (;;) {
      co_await engine::EndOfFrame();
      stats.AddSample();
    }
  }
  FPSStats stats;
};

}  // namespace

static const engine::PerWorld<Measurement> measured;

float Median() { return measured->stats.Median(); }
float Quartile1() { return measured->stats.GetQuartile(1); }
float Quartile2() { return measured->stats.GetQuartile(2); }
float Quartile3() { return measured->stats.GetQuartile(3); }
float Min() { return measured->stats.GetQuartile(0); }
float Max() { return measured->stats.GetQuartile(4); }
float Avg() { return measured->stats.Avg(); }
bool IsFulfilled() { return measured->stats.IsFulfilled(); }

}  // namespace framework::FPSInfo
