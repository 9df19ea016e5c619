/*
 * Each route to a new text, be it the start, a changed key or a locale switch, ends in UpdateText,
 * which looks the key up, sends a found text through the case change and puts a missing one on the
 * label as an error.
 */
#include "LocalizeLabelComponent.h"

#include "LocaleExtension.h"
#include "StringUtils.h"
#include "framework/log/Log.h"

namespace framework {

void LocalizeLabelComponent::OnStart() {
  _languageSwitched = Locale::OnLocaleSwitch().Connect([this] { UpdateText(); });
  UpdateText();
}

void LocalizeLabelComponent::SetKey(const std::string& newKey) {
  key = newKey;
  UpdateText();
}

void LocalizeLabelComponent::UpdateText() {
  const ILocale& locale = Locale::CurrentLocale();
  // Without a locale or a real key the label keeps whatever it showed before.
  if (!locale || StringUtils::IsEmptyOrZero(key)) return;
  const std::string text = LocaleExtension::GetText(locale, key);
  // A lookup that returns the key itself counts as a miss.
  if (text != key) return ShowText(text);
  const std::string message = "Key NotFound: " + key;
  Log::Error(Owner(), message);
  SetText(message);
}

void LocalizeLabelComponent::ShowText(const std::string& text) {
  switch (sizeChangeMode) {
    case ESizeChange::None:
      return SetText(text);
    case ESizeChange::ToUpper:
      return SetText(Locale::CurrentCulture().ToUpper(text));
    case ESizeChange::ToLower:
      return SetText(Locale::CurrentCulture().ToLower(text));
  }
}

void LocalizeLabelComponent::SetText(const std::string& text) {
  if (const auto label = GetTextView()) label->SetText(text);
}

}  // namespace framework
