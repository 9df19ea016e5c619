#pragma once

#include <functional>
#include <string>

#include "ServiceProvider.h"

namespace app {

// Shows web pages inside the game, one at a time: payments, support.
class WebviewService : public engine::Object {
 public:
  // A page has begun to load.
  std::function<void(const std::string& address)> OnStarted;

  bool IsOpened() const { return _isOpened; }
  // Only http and https addresses open. While a page is shown, another one is refused.
  void ShowWebView(const std::string& url, std::function<void(const std::string& result)> onClose = nullptr);
  void Close(const std::string& result);

 private:
  bool _isOpened = false;
  std::function<void(const std::string&)> _onClose;
};

namespace ServiceProvider {
inline constexpr Service<WebviewService> webviewService{"webview"};
}

}  // namespace app
