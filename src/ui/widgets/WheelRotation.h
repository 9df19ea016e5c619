#pragma once

#include <functional>

#include "engine/Component.h"
#include "engine/sound/AudioClip.h"

namespace ui {

// Turns a wheel of fortune, clockwise, and stops it exactly on the sector that the server chose. Sector i
// faces the pointer when the wheel is turned by i times the size of a sector.
//
//   wheel->SetSectors(12);
//   co_await wheel->RotateToSector(reply.sector);
class WheelRotation : public engine::Component {
 public:
  void SetSectors(size_t count) { SetSectorSize(360 / float(count)); }
  engine::Task<> RotateToSector(int sector);  // ends when it stands

  void SetSectorSize(float degrees);
  // An error while it turns already.
  void BeginRotateToSector(float sector) { BeginRotate(_sectorSize * sector); }
  void BeginRotate(float targetAngle);
  void SetTargetAngle(float angle) { _targetAngle = angle; }  // until it slows down
  void Slowdown() { _slowsDown = true; }                      // as soon as it has its full speed
  bool IsTurning() const { return _rotation.IsRunning(); }

  std::function<void()> onWheelStop;  // may turn the wheel again

  float accelerationTime = 0.5f;             // in seconds
  float rotationTime = 1;                    // at full speed
  float rotationSpeed = 400;                 // in degrees a second
  engine::Ref<engine::AudioClip> soundClip;  // the tick of each sector that passes
  int sectorsCount = 12;                     // that tick
  DESCRIBE(WheelRotation, (Component), accelerationTime, rotationTime, rotationSpeed, soundClip, sectorsCount,
           BeginRotateToSector, Slowdown)

 private:
  engine::Task<> Rotate();
  void Turn(float angle);
  double Now() const;

  float _sectorSize = 0;
  float _targetAngle = 0;
  bool _slowsDown = false;
  int _prevSector = 0;
  engine::TaskHandle _rotation;
};

}  // namespace ui
