#pragma once

#include <vector>

#include "Drawable.h"
#include "Sprite.h"

namespace engine {

// Throws small pictures about: sparks, coins, confetti. Once it stops, those under way finish their flight.
class Particles : public Drawable {
 public:
  void Play() { _emitting = true; }
  void Stop() { _emitting = false; }
  void Burst(int count);
  bool IsPlaying() const { return _emitting || !_flying.empty(); }

  Ref<Sprite> sprite;
  float perSecond = 20;
  float lifetime = 1;             // seconds
  float speed = 3;                // units a second...
  float angle = 90, spread = 60;  // ...in this direction, in degrees, give or take half the spread
  Vector2 gravity{0, -4};
  float startSize = 0.3f, endSize = 0;
  float spin = 180;  // degrees a second at most, either way round
  Vector2 area;      // where the pictures start
  Color endColor{1, 1, 1, 0};
  bool playOnEnable = true;

  Rect LocalBounds() const override { return {}; }  // sparks don't count for what they fly around
  void Draw(Canvas& canvas) override;
  void OnEnable() override;
  void OnUpdate() override;
  void OnDisable() override;
  DESCRIBE(Particles, (), sprite, perSecond, lifetime, speed, angle, spread, gravity, startSize, endSize,
           spin, area, color, endColor, playOnEnable, sortingOrder, Play, Stop, Burst)

 private:
  struct Particle {
    Vector2 position, velocity;
    float age, angle, spin;
  };
  void Emit();
  void Move(float seconds);

  bool _emitting = false;
  float _due = 0;  // the part of the next one that time has already made
  std::vector<Particle> _flying;
};

}  // namespace engine
