#pragma once

#include <cstddef>
#include <vector>

// How smoothly the game runs: frames a second over the last half of one. Frames are counted from the first
// question on.
namespace framework::FPSInfo {

inline constexpr float DEFAULT_FPS = 60;

// The last frame times, an odd number of them.
class FPSStats {
 public:
  explicit FPSStats(int sampleCount = 31, float defaultFps = DEFAULT_FPS);

  void AddSample();  // the engine's last frame
  void AddSample(float deltaTime);
  float GetQuartile(int quartile) const;  // from 0, the slowest, to 4
  float Median() const { return GetQuartile(2); }
  float Avg() const;
  bool IsFulfilled() const { return _count >= _samples.size(); }

 private:
  float InvertTime(float time) const { return time > 0 ? 1 / time : _defaultFps; }

  std::vector<float> _samples;  // a ring
  size_t _count = 0;            // ever added
  float _defaultFps;            // while nothing is known
};

float Median();
float Quartile1();
float Quartile2();
float Quartile3();
float Min();
float Max();
float Avg();
bool IsFulfilled();

}  // namespace framework::FPSInfo
