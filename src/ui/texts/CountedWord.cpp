#include "CountedWord.h"

#include "framework/values/StringConverter.h"
#include "ui/texts/TextWith.h"

namespace ui {

REGISTER(CountedWord)

void CountedWord::OnLateUpdate() {
  int64_t count = 0;
  if (framework::StringConverter::TryToInt64(number->Text(), count))
    engine::ITextView::On(Owner())->SetText(TextWith(key, {{"value", count}}));
}

}  // namespace ui
