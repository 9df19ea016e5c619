/*
 * Gives one text to all its labels, in capitals if wished, and reads it back from the first of
 * them.
 */
#include "MultiLabelText.h"

#include "engine/World.h"
#include "framework/texts/Locale.h"

namespace ui {

REGISTER(MultiLabelText)

const std::string& MultiLabelText::Text() const {
  static const std::string none;
  // Until a text is set the list may be empty, so the object's own label is asked.
  const auto label = labels.empty() ? Owner().Get<engine::TextMesh>() : labels.front();
  return label ? label->Text() : none;
}

void MultiLabelText::SetText(const std::string& text) {
  GetWorld().Raise(OnUpdateValue);
  // Once added, the own label makes the list non-empty, so later calls don't add it again.
  if (const auto own = Owner().Get<engine::TextMesh>(); own && labels.empty()) labels.push_back(own);
  const std::string shown = capitaliseAll ? framework::Locale::CurrentCulture().ToUpper(text) : text;
  for (const auto& label : labels) label->SetText(shown);
}

}  // namespace ui
