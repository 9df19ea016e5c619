#pragma once

#include "engine/Event.h"
#include "ui/texts/TextRunner.h"

namespace lobby {

// A number of the display that counts to each new value, in the player's language. Without a label it only
// keeps the value.
class CountedNumber {
 public:
  int64_t Value() const { return _value; }
  void Show(const engine::Ref<ui::TextRunner>& label, int64_t value);  // at once
  void CountTo(int64_t value, std::function<void()> onEnd = nullptr);

 private:
  engine::Ref<ui::TextRunner> _label;
  int64_t _value = 0;
  engine::Connection _languageSwitched;
};

}  // namespace lobby
