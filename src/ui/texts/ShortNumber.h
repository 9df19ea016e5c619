#pragma once

#include "framework/texts/Locale.h"
#include "framework/texts/LocaleExtension.h"

namespace ui {

// "1.23M", where there is no room for a whole Number.
inline std::string ShortNumber(int64_t value, int digitsAfterDot = 2) {
  return framework::LocaleExtension::GetNumberToTextWithLetters(framework::Locale::CurrentLocale(), value,
                                                                digitsAfterDot);
}

}  // namespace ui
