#pragma once

#include <string>

#include "Commands.h"
#include "Slot.h"

namespace backend {

// What a spin came to, respins included.
struct SpinOutcome {
  Call& call;
  const Slot& slot;
  int64_t cost = 0;  // of all lines; none for a free spin
  int64_t reward = 0;
  Json::Array& notifications;  // for the client; each has a "type"
};

// Lets a feature follow what players do; stands in its own file:
//
//   static const SpinListener listener(CountForMissions);
class SpinListener {
 public:
  using Listen = void (*)(SpinOutcome& outcome);

  explicit SpinListener(Listen listen);
  static void TellAll(SpinOutcome outcome);
};

// Something that a player does often, and is paid for once it was done often enough.
enum class Deed { Spin, Win, WinCoins };

constexpr int64_t CountOf(Deed deed, const SpinOutcome& outcome) {
  if (deed == Deed::Spin) return 1;
  return deed == Deed::Win ? outcome.reward > 0 : outcome.reward;
}

std::string TextOf(Deed deed, const std::string& count);  // "Spin 20 times"

}  // namespace backend
