#pragma once

namespace framework {

// Leaves a mark on the disk while the game is in the foreground. A start that finds one comes after a crash.
class MemoryCrashDetector {
 public:
  static constexpr auto FILE_NAME = "crash_mark";

  MemoryCrashDetector();
  void OnApplicationPause(bool pause);  // for its owner to call
  bool HadCrashOnPreviousLaunch() const { return _hadCrashOnPreviousLaunch; }

 private:
  bool _hadCrashOnPreviousLaunch = false;
};

}  // namespace framework
