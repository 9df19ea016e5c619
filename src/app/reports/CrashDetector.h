#pragma once

#include "engine/Component.h"

namespace app {

// Keeps a file with the last lines of the log while the game is in the foreground. A start that finds one
// comes after a run that ended without a word, and reports what the file tells.
class CrashDetector : public engine::Component {
 public:
  static constexpr auto GO_NAME = "[CrashDetector]";
  static constexpr auto FILE_NAME = "crash_detector.txt";
  static constexpr auto MESSAGE = "[unimportant]Unexpected exit detected!";

  static void Init();
  static void UpdateInfo();  // for moments after which the game may well be killed

  void OnStart() override { Start(); }
  void OnPause(bool paused) override;
  void OnQuit() override { Stop(); }
  void OnDestroy() override { Stop(); }
  DESCRIBE(CrashDetector, (Component))

 private:
  void Start();
  void Stop();

  bool _isWatching = false;
};

}  // namespace app
