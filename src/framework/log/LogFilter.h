#pragma once

#include <string_view>

namespace framework {

// Tells error reporters which warnings deserve a report.
class ILogFilter {
 public:
  virtual ~ILogFilter() = default;
  virtual bool IsImportantWarning(std::string_view condition, std::string_view stackTrace) = 0;
};

// Reports the warnings that hide an error in the callback of a tween.
class DefLogFilter : public ILogFilter {
 public:
  bool IsImportantWarning(std::string_view condition, std::string_view) override {
    return condition.starts_with("An error inside a tween callback was silently taken care of");
  }
};

}  // namespace framework
