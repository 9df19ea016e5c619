#pragma once

#include <string>

#include "engine/Task.h"

namespace commerce {

// Shows a video over the whole game, which takes no touches meanwhile. The back key leaves it, once it has
// run for a while. It is heard as loud as the player likes the game, though that is silent.
struct VideoView {
  std::string file = {};  // of the app's own files; without one a sample runs
  float length = 20;      // of a sample, in seconds
  float leaveAfter = 10;  // seconds
};
struct VideoEnd {
  float position = 0;  // seconds into the video
  bool isWhole = false;
  bool hasFailed = false;  // it can't be shown
};
engine::Task<VideoEnd> ShowVideoOverlay(VideoView view);

}  // namespace commerce
