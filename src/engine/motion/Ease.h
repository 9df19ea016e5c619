#pragma once

#include "engine/Describe.h"

namespace engine {

// How something gets on its way: an In begins slowly, an Out ends slowly. Elastic, Back
// and Spring swing past the end.
enum class Ease {
  Unset,  // leaves the choice to the code that uses it
  Linear,
  InSine,
  OutSine,
  InOutSine,
  InQuad,
  OutQuad,
  InOutQuad,
  InCubic,
  OutCubic,
  InOutCubic,
  InQuart,
  OutQuart,
  InOutQuart,
  InQuint,
  OutQuint,
  InOutQuint,
  InExpo,
  OutExpo,
  InOutExpo,
  InCirc,
  OutCirc,
  InOutCirc,
  InElastic,
  OutElastic,
  InOutElastic,
  InBack,
  OutBack,
  InOutBack,
  InBounce,
  OutBounce,
  InOutBounce,
  Spring
};
DESCRIBE_ENUM(Ease, Unset, Linear, InSine, OutSine, InOutSine, InQuad, OutQuad, InOutQuad, InCubic, OutCubic,
              InOutCubic, InQuart, OutQuart, InOutQuart, InQuint, OutQuint, InOutQuint, InExpo, OutExpo,
              InOutExpo, InCirc, OutCirc, InOutCirc, InElastic, OutElastic, InOutElastic, InBack, OutBack,
              InOutBack, InBounce, OutBounce, InOutBounce, Spring)

constexpr Ease defaultEase = Ease::OutQuad;

// The part of the way that is done after a part of the time; exactly 0 at 0 and 1 at 1.
float Apply(Ease ease, float part);

}  // namespace engine
