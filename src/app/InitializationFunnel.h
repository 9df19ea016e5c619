#pragma once

#include <deque>
#include <string>
#include <string_view>

namespace app {

// How far this start of the game got, and what went wrong on the way. Posts wait here until they are sent.
class InitializationFunnel {
 public:
  struct FunnelItem {
    std::string tag;
    std::string param;
  };

  static void PostBreadcrumb(std::string_view tag, std::string_view param = "");
  static void PostErrorBreadcrumb(std::string_view text) { PostBreadcrumb("error", text); }
  static std::deque<FunnelItem>& Breadcrumbs();

  static void SetUserId(std::string_view uid);
  static const std::string& UserId();
};

}  // namespace app
