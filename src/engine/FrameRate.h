#pragma once

namespace engine {

class World;

// How many frames a second a player can use: all that World::frameRate allows while they touch the screen, a
// scene begins or something moves fast, and half of them in a scene at rest, where lamps glow and leaves sway.
class FrameRate {
 public:
  static double Of(World& world);
  // Lists, wheels and reels tell it in each frame that moves them. It holds for a moment, in which a window
  // opens.
  static void KeepFull();
};

}  // namespace engine
