/*
 * Looks at the number's text in each frame and writes the word anew only when that has changed. A
 * language switch clears the remembered text, which forces a rewrite.
 */
#include "CountedWord.h"

#include "framework/texts/Locale.h"
#include "framework/values/StringConverter.h"
#include "ui/texts/TextWith.h"

namespace ui {

REGISTER(CountedWord)

void CountedWord::OnStart() {
  _languageSwitched = framework::Locale::OnLocaleSwitch().Connect([this] { _counted.clear(); });
}

void CountedWord::OnLateUpdate() {
  if (number->Text() == _counted) return;
  _counted = number->Text();
  int64_t count = 0;
  // A text that is no whole number leaves the word as it was.
  if (framework::StringConverter::TryToInt64(_counted, count))
    engine::ITextView::On(Owner())->SetText(TextWith(key, {{"value", count}}));
}

}  // namespace ui
