#pragma once

#include <optional>

namespace framework {

// Time left until a limit, by the wall clock, which counts between Start and Stop.
class CountdownTimer {
 public:
  explicit CountdownTimer(double timeSeconds) : _timeSeconds(timeSeconds) {}

  void Start();
  void Stop();
  void Reset() { Reset(_timeSeconds); }
  void Reset(double timeSeconds) { *this = CountdownTimer(timeSeconds); }
  double SecondsRemaining() const;  // negative once overrun
  bool TimeIsUp() const { return SecondsRemaining() <= 0; }

 private:
  double _timeSeconds;
  double _elapsed = 0;  // before the last start
  std::optional<double> _started;
};

}  // namespace framework
