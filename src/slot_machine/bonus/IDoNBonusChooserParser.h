#pragma once

#include <cstdint>

#include "app/services/Replaceable.h"

namespace slot_machine {

// What double or nothing does with the coins of a bonus game. Where nothing is overridden, nothing happens.
class IDoNBonusChooserParser : public app::Replaceable<IDoNBonusChooserParser> {
 public:
  virtual void OnChoose(int64_t /*reward*/) {}
};

}  // namespace slot_machine
