#pragma once

#include <functional>
#include <string>

#include "ServiceProvider.h"
#include "engine/Event.h"

namespace app {

// Shows web pages inside the game, one at a time: payments, support.
class WebviewService : public engine::Object {
 public:
  engine::Event<const std::string& /*address*/> OnStarted;  // a page has begun to load

  bool IsOpened() const { return _isOpened; }
  // Only http and https addresses open. While a page is shown, another one is refused. The result is that of
  // Close, or empty when the player closed the page.
  void ShowWebView(const std::string& url, std::function<void(const std::string& result)> onClose = nullptr);
  void Close(const std::string& result);

 private:
  bool _isOpened = false;
  std::function<void(const std::string&)> _onClose;
  engine::Connections _view;
};

namespace ServiceProvider {
inline constexpr Service<WebviewService> webviewService{"webview"};
}

}  // namespace app
