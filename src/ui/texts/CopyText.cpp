/*
 * Puts a text on the clipboard and, if there is a label, shows a notice there for 1.5 seconds.
 */
#include "CopyText.h"

#include "engine/platform/Device.h"
#include "framework/texts/Locale.h"

namespace ui {

using namespace engine;

Task<> CopyText(Ref<TextMesh> label, std::string text, std::string shown) {
  Device::SetClipboard(text);
  if (!label) co_return;
  label->SetText(framework::Locale::GetText("settings_copied"));
  co_await Seconds(1.5);
  // The label may have gone during the wait.
  if (label) label->SetText(shown);
}

}  // namespace ui
