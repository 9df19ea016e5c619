#pragma once

#include "engine/SceneObject.h"
#include "engine/picture/TextMesh.h"
#include "engine/sound/AudioClip.h"

namespace themes::zeus {

// One of the four who wait for the wheels to stop at their colour, with three lamps and with points, which
// grow.
class ZeusBonusGameCharacter : public engine::Component {
 public:
  void Reset(int points);
  int Points() const { return _points; }
  int LampsOn() const { return _lampsOn; }
  engine::Vector3 NextLampPosition() const;  // of the last one when all are lit
  void TurnOnLamp();
  void IncresePoints();  // the new number takes the place of the old one
  void ShowWinFX() { winFX->SetActive(true); }

  std::vector<engine::Ref<engine::SceneObject>> lamps;
  engine::Ref<engine::TextMesh> pointsLabel;
  engine::Ref<engine::SceneObject> winFX, pointsChangeFX;
  engine::Ref<engine::AudioClip> turnOnLampSound;
  float scaleAnimLength = 0.6f;   // seconds in which a number goes, and the next one comes...
  float scaleUpAnimDelay = 0.5f;  // ...so long after it
  DESCRIBE(ZeusBonusGameCharacter, (Component), lamps, pointsLabel, winFX, pointsChangeFX, turnOnLampSound,
           scaleAnimLength, scaleUpAnimDelay)

 private:
  static constexpr int pointsMult = 2;
  engine::Task<> ChangeNumber();

  int _points = 0;
  int _lampsOn = 0;
  engine::TaskHandle _change;
};

}  // namespace themes::zeus
