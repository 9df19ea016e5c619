/*
 * Switches on one picture for the ones and, from 10 on, one for the tens, and places the plus to
 * suit.
 */
#include "TextPlus2Digits.h"

namespace ui {

REGISTER(TextPlus2Digits)

void TextPlus2Digits::SetValue(int value) {
  const int tens = value / 10;
  for (int digit = 0; digit < 10; ++digit) {
    digits0.at(size_t(digit))->SetActive(digit == value % 10);
    // For 7 the tens are 0, and no picture of them shows.
    digits1.at(size_t(digit))->SetActive(digit == tens && tens > 0);
  }
  if (tens > 0)
    plus->transform.SetPosition(_plusPosition);
  else
    plus->transform.SetWorldPosition(digits1[0]->transform.WorldPosition());  // in the place of the tens
}

}  // namespace ui
