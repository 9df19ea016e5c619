/*
 * Gives the world's full frame rate until one real second after the last KeepFull, and half of it
 * afterwards.
 */
#include "FrameRate.h"

#include "World.h"

namespace engine {

static const PerWorld<double> fullUntil;

double FrameRate::Of(World& world) {
  return world.Now().real < fullUntil.In(world) ? world.frameRate : world.frameRate / 2;
}

void FrameRate::KeepFull() {
  constexpr double moment = 1;
  *fullUntil = World::Current().Now().real + moment;
}

}  // namespace engine
