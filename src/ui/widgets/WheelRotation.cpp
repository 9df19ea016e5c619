/*
 * Turns a wheel to a target angle in three phases: it speeds up, runs at full speed, then slows
 * down along a way measured so that it ends on the target. BeginRotate starts the task Rotate,
 * which moves the wheel through Turn once a frame; Turn also plays the tick. RotateToSector wraps
 * this for callers who wait, and takes over onWheelStop to do so.
 */
#include "WheelRotation.h"

#include <algorithm>
#include <cmath>

#include "engine/Answer.h"
#include "engine/FrameRate.h"
#include "engine/World.h"
#include "framework/values/Errors.h"
#include "ui/sound/AudioPlayer.h"

namespace ui {

REGISTER(WheelRotation)

void WheelRotation::SetSectorSize(float degrees) {
  if (degrees == 0) throw framework::ArgumentError("[WheelRotation]wrong random sector size", "size");
  _sectorSize = degrees;
}

engine::Task<> WheelRotation::RotateToSector(int sector) {
  const engine::Answer<> stopped;
  onWheelStop = stopped.Success();
  BeginRotateToSector(float(sector));
  co_await stopped;
}

void WheelRotation::BeginRotate(float targetAngle) {
  if (IsTurning()) throw framework::InvalidOperationError("[WheelRotation] Wrong state");
  _targetAngle = targetAngle;
  _slowsDown = false;
  _rotation = Run(Rotate());
}

// Players see the same whatever the game's clock does.
double WheelRotation::Now() const { return GetWorld().Now().real; }

void WheelRotation::Turn(float angle) {
  engine::FrameRate::KeepFull();
  Owner().transform.SetAngle(angle);
  // Cutting off the fraction gives the sector: with 12 of them, 59 degrees is sector 1 and 60 is
  // sector 2, which ticks.
  const int sector = int(Owner().transform.WorldAngle() * float(sectorsCount) / 360);
  if (std::exchange(_prevSector, sector) != sector && soundClip) AudioPlayer::PlayOneShot(soundClip);
}

engine::Task<> WheelRotation::Rotate() {
  engine::Transform& wheel = Owner().transform;
  // At least 20 degrees a second, or a speed of 0 would make the slowing down endless.
  const float fullSpeed = std::max(std::abs(rotationSpeed), 20.f);
  const double start = Now(), fullSpeedFrom = start + accelerationTime;
  // Slowdown counts only after the acceleration, so the last phase sets out from full speed.
  for (double last = start; last < fullSpeedFrom || (last < fullSpeedFrom + rotationTime && !_slowsDown);) {
    co_await engine::NextFrame();
    const double now = Now();
    const float speed = now < fullSpeedFrom ? float((now - start) / accelerationTime) : 1;
    Turn(wheel.Angle() - speed * fullSpeed * float(now - last));
    last = now;
  }

  // At least a round and a third, so that nobody sees where it will stop. Slowing down evenly takes twice as
  // long as the way would take at full speed.
  float way = std::remainder(wheel.Angle() - _targetAngle, 360.f);
  while (way < 120) way += 360;
  // Now between 480 and 840 degrees: 100 left to go became 460, then 820.
  way += 360;
  const double stopping = Now(), duration = 2 * way / fullSpeed;
  for (float left = 1; left > 0; left = float(1 - (Now() - stopping) / duration)) {
    // The square makes the speed fall evenly from fullSpeed to 0, without a jolt at the start.
    Turn(_targetAngle + way * left * left);
    co_await engine::NextFrame();
  }
  // The last frame was drawn a little before the end.
  wheel.SetAngle(_targetAngle);
  // Must come before the callback, which could not begin another turn while IsTurning holds.
  _rotation = {};
  engine::Fire(onWheelStop);
}

}  // namespace ui
