#pragma once

namespace framework {

// Whether the game should run on in the background: as long as anybody asks for it.
class AppInBackgroundService {
 public:
  static void Acquire();
  static void Release();
  static int RefCount();
  static bool RunInBackground() { return RefCount() > 0; }
};

// One request at most.
class AppInBackgroundUniqueGuard {
 public:
  void TryToAcquire();
  void TryToRelease();

 private:
  bool _acquired = false;
};

}  // namespace framework
