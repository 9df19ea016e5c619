#pragma once

#include "LocalizeLabelComponent.h"

namespace framework {

// Shows a text of the player's language on the label of its own object. ShowText shows any other text.
class ToolkitTextLocalizeView : public LocalizeLabelComponent {
 public:
  std::string Text() const { return _label ? _label->Text() : ""; }

  void OnCreate() override;
  DESCRIBE(ToolkitTextLocalizeView, (LocalizeLabelComponent))

 protected:
  engine::Ref<engine::ITextView> GetTextView() override { return _label; }

 private:
  engine::Ref<engine::ITextView> _label;
};

}  // namespace framework
