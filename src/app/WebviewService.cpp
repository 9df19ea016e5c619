/*
 * Registers the webview service, which needs no other service and is made by a coroutine.
 */
#include "WebviewService.h"

#include "ServiceInitializer.h"

namespace app {

static const ServiceInitializer webviewInitializer(
    ServiceProvider::webviewService, Needs(), []() static->engine::Task<std::shared_ptr<WebviewService>> {
      co_return std::make_shared<WebviewService>();
    });

}  // namespace app
