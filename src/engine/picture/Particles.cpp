/*
 * Lets small pictures fly, turn, change their size and color, and vanish after their lifetime.
 * OnUpdate moves those under way before it emits new ones, so these start at age 0. Burst works
 * without Play, and its particles move on even when nothing is emitted.
 */
#include "Particles.h"

#include <algorithm>
#include <cmath>
#include <numbers>

#include "Canvas.h"
#include "engine/World.h"

namespace engine {

REGISTER(Particles)

static constexpr float radians = std::numbers::pi_v<float> / 180;

void Particles::OnEnable() {
  Drawable::OnEnable();
  if (playOnEnable) Play();
}

void Particles::OnDisable() {
  Drawable::OnDisable();
  _flying.clear();
  _due = 0;
  Stop();
}

void Particles::OnUpdate() {
  const float seconds = float(GetWorld().Now().delta);
  Move(seconds);
  if (!_emitting) return;
  // With 20 a second and a frame of 0.08 seconds 1.6 are due: one is emitted and 0.6 stay. The
  // next frame makes it 2.2, so two follow.
  _due += perSecond * seconds;
  Burst(int(_due));
  _due -= std::floor(_due);
}

void Particles::Burst(int count) {
  for (int i = 0; i < count; ++i) Emit();
}

void Particles::Emit() {
  Random& random = GetWorld().random;
  // An angle of 90 and a spread of 60 give directions from 60 to 120 degrees.
  const float direction = (angle + random.Range(-spread / 2, spread / 2)) * radians;
  const Vector2 start = area * Vector2{random.Range(-0.5f, 0.5f), random.Range(-0.5f, 0.5f)};
  _flying.push_back({start,
                     Vector2{std::cos(direction), std::sin(direction)} * speed * random.Range(0.7f, 1.f), 0,
                     random.Range(0.f, spin), random.Range(-spin, spin)});
}

void Particles::Move(float seconds) {
  for (Particle& particle : _flying) {
    particle.age += seconds;
    particle.velocity = particle.velocity + gravity * seconds;
    particle.position = particle.position + particle.velocity * seconds;
    particle.angle += particle.spin * seconds;
  }
  std::erase_if(_flying, [this](const Particle& particle) { return particle.age >= lifetime; });
}

void Particles::Draw(Canvas& canvas) {
  const Texture* const texture = sprite ? sprite->texture.get() : nullptr;
  const Rect texels =
      sprite ? Rect{sprite->area.min * texture->TexelSize(), sprite->area.max * texture->TexelSize()}
             : Rect{{0, 0}, {1, 1}};
  for (const Particle& particle : _flying) {
    const float part = particle.age / lifetime, half = std::lerp(startSize, endSize, part) / 2;
    const float turn = particle.angle * radians;
    // Both reach from the middle to a side, and up is right turned by 90 degrees. A size of 0.3
    // without a turn gives (0.15, 0) and (0, 0.15).
    const Vector2 right = Vector2{std::cos(turn), std::sin(turn)} * half, up{-right.y, right.x};
    const Vector2 middle = particle.position;
    const Paint paint = Mix(color, endColor, part);
    canvas.Add(texture, {{{middle - right + up, paint, texels.min},
                          {middle + right + up, paint, {texels.max.x, texels.min.y}},
                          {middle + right - up, paint, texels.max},
                          {middle - right - up, paint, {texels.min.x, texels.max.y}}}});
  }
}

}  // namespace engine
