#pragma once

#include <string>
#include <vector>

#include "engine/picture/TextMesh.h"

namespace ui {

// Shows one text on several labels at once, as where each layer of a title has its own colours.
class MultiLabelText : public engine::Component, public engine::ITextView {
 public:
  const std::string& Text() const override;
  void SetText(const std::string& text) override;
  engine::Event<> OnUpdateValue;  // a new text comes

  std::vector<engine::Ref<engine::TextMesh>> labels;  // the one on its own object, unless others are named
  bool capitaliseAll = false;
  DESCRIBE(MultiLabelText, (Component), labels, capitaliseAll, SetText)
};

}  // namespace ui
