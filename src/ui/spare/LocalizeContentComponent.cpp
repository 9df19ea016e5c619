/*
 * On each enabling, switches every content on or off by comparing its locale with the current one,
 * and shows the default only if none matched.
 */
#include "LocalizeContentComponent.h"

#include "framework/texts/Locale.h"

namespace ui {

REGISTER(LocalizeContentComponent)

void LocalizeContentComponent::OnEnable() {
  const std::string& language = framework::Locale::CurrentLocale().locale;
  bool isKnown = false;
  for (const auto& [locale, content] : localeInfoList) {
    content->SetActive(locale == language);
    isKnown |= locale == language;
  }
  if (defaultLocaleGO) defaultLocaleGO->SetActive(!isKnown);
}

}  // namespace ui
