#pragma once

#include <cstdint>
#include <memory>

namespace slot_machine {

// What double or nothing does with the coins of a bonus game. Where nothing is overridden, nothing happens.
class IDoNBonusChooserParser {
 public:
  virtual ~IDoNBonusChooserParser() = default;
  // That of the running game.
  static IDoNBonusChooserParser& Current();
  static void SetCurrent(std::shared_ptr<IDoNBonusChooserParser> parser);

  virtual void OnChoose(int64_t /*reward*/) {}
};

}  // namespace slot_machine
