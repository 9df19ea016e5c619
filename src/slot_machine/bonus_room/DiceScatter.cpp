/*
 * Rolls the dice, changes its face when the roll is over, and leaves time to read it.
 */
#include "DiceScatter.h"

#include "engine/TypeInfo.h"

namespace slot_machine {

REGISTER(DiceScatter)

engine::Task<> DiceScatter::Dice(int value) {
  animator->SetTrigger("Roll");
  co_await engine::Seconds(rollTime);
  // A 1 takes faces[0]; a value without a face leaves the previous one.
  if (value >= 1 && size_t(value) <= faces.size()) face->sprite = faces[size_t(value - 1)];
  co_await engine::Seconds(readTime);
}

}  // namespace slot_machine
