#pragma once

#include <cstdint>

namespace app {

// Measures by the wall clock, so that it goes on while the app is in the background. For the time that
// something still lasts there is Countdown.
class StopWatchMimic {
 public:
  static StopWatchMimic StartNew();

  void Start();
  void Stop() { _isRunning = false; }
  void Reset();
  bool IsRunning() const { return _isRunning; }

  double Elapsed() const { return _isRunning ? SinceStart() : 0; }  // seconds; 0 while it stands
  int64_t ElapsedMilliseconds() const { return int64_t(Elapsed() * 1000); }
  int64_t ElapsedTicks() const {
    return int64_t(SinceStart() * 10'000'000);
  }  // of 100 ns; also while it stands

 private:
  double SinceStart() const;

  double _startTime = 0;
  bool _isRunning = false;
};

}  // namespace app
