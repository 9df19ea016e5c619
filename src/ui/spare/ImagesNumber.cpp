/*
 * Switches digit pictures on and off so that one or two of them form the number. SetValue is the
 * way for every change: OnUpdate calls it too when initialValue no longer equals what is shown.
 */
#include "ImagesNumber.h"

#include "engine/picture/SpriteRenderer.h"
#include "framework/values/Errors.h"

namespace ui {

REGISTER(ImagesNumber)

static void Show(const ImagesNumber::Digits& digits, int shown) {
  if (digits.size() != 10) throw framework::ArgumentError("There must be ten pictures", "digits");
  // The index of a picture is its digit, so -1 matches none and hides them all.
  for (size_t i = 0; i < digits.size(); ++i) digits[i]->SetActive(int(i) == shown);
}

void ImagesNumber::SetValue(int value) {
  // Thrown before anything changes, so the former number stays.
  if (value < 0 || value > 99) throw framework::OutOfRangeError("Only two digits can be shown", "value");
  initialValue = _shown = value;
  constexpr int none = -1;
  const bool hasTwoDigits = value > 9;
  // 42 shows 4 on the left and 2 on the right, 7 only the middle picture.
  Show(left, hasTwoDigits ? value / 10 : none);
  Show(right, hasTwoDigits ? value % 10 : none);
  Show(center, hasTwoDigits ? none : value);
}

void ImagesNumber::SetColor(const engine::Color& color) {
  for (const Digits* digits : {&left, &right, &center})
    for (const auto& digit : *digits)
      if (const auto picture = digit->Get<engine::SpriteRenderer>(); picture && digit->IsActive())
        picture->color = color;
}

void ImagesNumber::OnUpdate() {
  if (initialValue != _shown) SetValue(initialValue);
}

}  // namespace ui
