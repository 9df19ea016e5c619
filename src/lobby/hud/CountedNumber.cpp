/*
 * Writes a number to a label, at once or by counting, and again whenever the language changes.
 */
#include "CountedNumber.h"

#include "ui/texts/Number.h"
#include "ui/texts/TextRunnerExtension.h"

namespace lobby {

using framework::Locale;

void CountedNumber::Show(const engine::Ref<ui::TextRunner>& label, int64_t value) {
  _label = label;
  _value = value;
  if (!_label) return;
  const auto write = [this] { _label->SetValue(ui::Number(_value)); };
  _languageSwitched = Locale::OnLocaleSwitch().Connect(write);
  write();
}

void CountedNumber::CountTo(int64_t value, std::function<void()> onEnd) {
  // The new value is stored before the counting ends, so Value() is ahead of the label.
  ui::TextRunnerExtension::Animate(_label, std::exchange(_value, value), value, std::move(onEnd));
}

}  // namespace lobby
