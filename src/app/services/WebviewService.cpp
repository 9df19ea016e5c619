#include "WebviewService.h"

#include "ServiceInitializer.h"
#include "engine/Event.h"
#include "engine/platform/Device.h"
#include "framework/log/Log.h"

namespace app {

using framework::Log::Error;

static const ServiceInitializer webviewInitializer(
    ServiceProvider::webviewService, Needs(), []() static->engine::Task<std::shared_ptr<WebviewService>> {
      co_return std::make_shared<WebviewService>();
    });

static bool IsWebPage(const std::string& url) {
  return url.starts_with("https://") || url.starts_with("http://");
}

void WebviewService::ShowWebView(const std::string& url, std::function<void(const std::string&)> onClose) {
  if (onClose) _onClose = std::move(onClose);
  if (_isOpened) return Error("[WebviewService]Webview already opened");
  _isOpened = true;
  if (!IsWebPage(url) || !engine::Device::OpenAddress(url)) {
    Error("[WebviewService]No web page: {}", url);
    return Close("");
  }
  engine::Fire(OnStarted, url);
}

void WebviewService::Close(const std::string& result) {
  _isOpened = false;
  engine::Fire(std::exchange(_onClose, nullptr), result);
}

}  // namespace app
