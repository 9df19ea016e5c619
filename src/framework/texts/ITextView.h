#pragma once

#include <string>

namespace framework {

// Whatever shows a text.
class ITextView {
 public:
  virtual ~ITextView() = default;
  virtual std::string Text() const = 0;
  virtual void SetText(const std::string& text) = 0;
};

}  // namespace framework
