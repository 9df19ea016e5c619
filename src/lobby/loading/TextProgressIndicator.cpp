/*
 * Turns the state of a download into a text and a bar from 0 to 1, and shows the loading text once
 * the current locale has it. Scene loading reuses the same text with an empty bar. A missing label
 * or bar is left out.
 */
#include "TextProgressIndicator.h"

#include "framework/texts/Locale.h"
#include "framework/texts/LocaleExtension.h"

namespace lobby {

REGISTER(TextProgressIndicator)
REGISTER(SceneLoadingTextProgressIndicator)

using framework::Locale;

static std::string Capitals(const std::string& key) {
  return Locale::CurrentCulture().ToUpper(Locale::GetText(key));
}

void TextProgressIndicator::SetProgress(float, int64_t count, int64_t amount, std::string_view) {
  if (amount != 0) Show(Capitals(downloadingKey) + " " + FormatBytes(count) + "/" + FormatBytes(amount));
  // An unknown amount of 0 would mean a division by zero, so the bar is full then and the text
  // stays as it was.
  SetProgressValue(amount == 0 ? 1 : float(double(count) / double(amount)));
}

void TextProgressIndicator::SetProgressValue(float progress) {
  if (progressBar) progressBar->SetValue(progress);
}

engine::Task<> TextProgressIndicator::ShowLoadingOnceThereAreTexts() {
  co_await engine::Until(
      [this] { return framework::LocaleExtension::Contains(Locale::CurrentLocale(), loadingKey); });
  ShowLoading();
}

void TextProgressIndicator::ShowLoading() { Show(Capitals(loadingKey)); }

void TextProgressIndicator::Show(const std::string& text) {
  if (percentText) percentText->SetText(text);
}

void SceneLoadingTextProgressIndicator::SetLoadSceneProgress(float) {
  ShowLoading();
  SetProgressValue(0);
}

std::string TextProgressIndicator::FormatBytes(int64_t bytes) {
  if (bytes < 1024) return std::to_string(bytes) + " Bytes";
  int64_t size = bytes;  // in the unit below the one that is shown
  size_t unit = 0;
  // Shifts by 10 bits until less than 1024 * 1024 is left: 5242880 becomes 5120 with unit 1, and
  // 5120 / 1024 gives "5 MB". The limit of 5 keeps the index within the six units.
  for (; size >= 1024 * 1024 && unit < 5; size >>= 10) ++unit;
  static constexpr const char* units[]{" KB", " MB", " GB", " TB", " PB", " EB"};
  // KB, MB and GB are whole numbers; from TB on there are up to three decimals.
  return Locale::CurrentCulture().Format(double(size) / 1024, unit < 3 ? "0" : "0.###") + units[unit];
}

}  // namespace lobby
