/*
 * Lets a TextMesh serve as an ITextView by passing reads and writes on to it. The constructor
 * refuses a null label, so the other methods use it without a test.
 */
#pragma once

#include "ITextView.h"
#include "engine/picture/TextMesh.h"
#include "framework/values/Errors.h"

namespace framework {

class ToolkitTextView : public ITextView {
 public:
  // The member is tested, since the parameter has already been moved from.
  explicit ToolkitTextView(engine::Ref<engine::TextMesh> label) : _label(std::move(label)) {
    if (!_label) throw ArgumentNullError("label");
  }
  std::string Text() const override { return _label->Text(); }
  void SetText(const std::string& text) override { _label->SetText(text); }

 private:
  engine::Ref<engine::TextMesh> _label;
};

}  // namespace framework
