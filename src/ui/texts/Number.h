#pragma once

#include "framework/texts/Locale.h"
#include "framework/texts/LocaleExtension.h"

namespace ui {

// "1,234,567", as the player's language writes it.
inline std::string Number(int64_t value) {
  return framework::LocaleExtension::GetNumberToText(framework::Locale::CurrentLocale(), value);
}

// "1.5", as the player's language writes it.
inline std::string Decimal(double value) { return framework::Locale::CurrentCulture().Format(value, "G6"); }

}  // namespace ui
