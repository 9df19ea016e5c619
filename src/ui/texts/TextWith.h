#pragma once

#include "framework/texts/Locale.h"
#include "framework/texts/LocaleExtension.h"

namespace ui {

// The player's text with values in its places: TextWith("plant_level", {{"lvl", level}}).
inline std::string TextWith(std::string_view key, const framework::StringTemplate::Parameters& values) {
  return framework::LocaleExtension::GetText(framework::Locale::CurrentLocale(), key, values);
}

}  // namespace ui
