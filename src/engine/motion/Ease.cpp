/*
 * Maps a part of the time to a part of the way. Each family is written only as its In form, and
 * Apply makes the Out and InOut forms by mirroring it.
 */
#include "Ease.h"

#include <cmath>
#include <numbers>

namespace engine {

namespace {

constexpr float pi = std::numbers::pi_v<float>;

// An Out bounce turned round: time runs backwards from left, and each hop has its top and its
// lowest value there. The hops meet without a jump, as at time 1, where both the first and the
// second give 0.
float Bounce(float left) {
  constexpr float gravity = 7.5625f;  // the first fall takes 1 / 2.75 of the time
  const float time = (1 - left) * 2.75f;
  const auto hop = [&](float top, float low) {
    return 1 - (gravity / 2.75f / 2.75f * (time - top) * (time - top) + low);
  };
  if (time < 1) return hop(0, 0);
  if (time < 2) return hop(1.5f, 0.75f);
  if (time < 2.5f) return hop(2.25f, 0.9375f);
  return hop(2.625f, 0.984375f);
}

// How each family begins; its ends mirror that. In the order of the enumeration.
constexpr float (*beginnings[])(float) = {
    [](float t) { return 1 - std::cos(t * pi / 2); },
    [](float t) { return t * t; },
    [](float t) { return t * t * t; },
    [](float t) { return t * t * t * t; },
    [](float t) { return t * t * t * t * t; },
    [](float t) { return std::exp2(10 * (t - 1)); },
    [](float t) { return 1 - std::sqrt(1 - t * t); },
    [](float t) { return -std::exp2(10 * (t - 1)) * std::sin((t - 1.075f) * 2 * pi / 0.3f); },
    [](float t) { return t * t * (2.70158f * t - 1.70158f); },
    Bounce,
};

}  // namespace

float Apply(Ease ease, float part) {
  // The exponential beginnings aren't quite 0 at 0, and the circular one has no root beyond 1, so
  // the ends are settled first.
  if (part <= 0) return 0;
  if (part >= 1) return 1;
  if (ease == Ease::Unset) ease = defaultEase;
  if (ease == Ease::Linear) return part;
  // Has no In, Out and InOut forms, and its index would lie past the end of the table.
  if (ease == Ease::Spring) {
    const float swing = std::sin(pi * part * (0.2f + 2.5f * part * part * part));
    return (part + swing * std::pow(1 - part, 2.2f)) * (1 + 1.2f * (1 - part));
  }
  // The enumeration goes in threes from InSine on. InOutCubic has index 8, so family 2 and form 2;
  // at 0.75 that is 1 - 0.5 * 0.5 * 0.5 / 2 = 0.9375.
  const int index = int(ease) - int(Ease::InSine);
  const auto begin = beginnings[index / 3];
  switch (index % 3) {
    case 0:
      return begin(part);
    case 1:
      return 1 - begin(1 - part);
    default:
      return part < 0.5f ? begin(2 * part) / 2 : 1 - begin(2 - 2 * part) / 2;
  }
}

}  // namespace engine
