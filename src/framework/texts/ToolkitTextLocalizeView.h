#pragma once

#include <memory>

#include "LocalizeLabelComponent.h"

namespace framework {

// Shows a text of the player's language on its own object: on the component there that is a text view, or
// else on its TextMesh. ShowText shows any other text.
class ToolkitTextLocalizeView : public LocalizeLabelComponent {
 public:
  std::string Text() const;

  void OnCreate() override;
  DESCRIBE(ToolkitTextLocalizeView, (LocalizeLabelComponent))

 protected:
  ITextView* GetTextView() override;

 private:
  engine::Ref<ITextView> _component;
  std::unique_ptr<ITextView> _mesh;
};

}  // namespace framework
