/*
 * Shows one web page at a time and tells the caller when it is over. ShowWebView connects to the
 * platform's view; the player's closing, a call from the game and a page that can't be shown all
 * end in Close.
 */
#include "WebviewService.h"

#include "IWebView.h"
#include "ServiceInitializer.h"
#include "engine/World.h"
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

// What follows the "?" may be signed, and is nobody's business but the page's.
static std::string WithoutParameters(const std::string& url) { return url.substr(0, url.find('?')); }

void WebviewService::ShowWebView(const std::string& url, std::function<void(const std::string&)> onClose) {
  // The page that is open keeps its own callback; the refused one is not called.
  if (_isOpened) return Error("[WebviewService]Webview already opened");
  _isOpened = true;
  _onClose = std::move(onClose);
  IWebView& view = IWebView::Current();
  _view += view.PageStarted.Connect(
      [this](const std::string& address) { engine::World::Current().Raise(OnStarted, address); });
  _view += view.Closed.Connect([this] { Close(""); });
  if (IsWebPage(url) && view.Show(url)) return;
  Error("[WebviewService]No web page: {}", WithoutParameters(url));
  Close("");
}

void WebviewService::Close(const std::string& result) {
  if (!std::exchange(_isOpened, false)) return;
  // Disconnected before Hide, so a Closed event raised by hiding can't come back here.
  _view.Clear();
  IWebView::Current().Hide();
  // The callback is taken out first and may therefore open the next page at once.
  engine::Fire(std::exchange(_onClose, nullptr), result);
}

}  // namespace app
