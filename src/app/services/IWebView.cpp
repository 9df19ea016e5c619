#include "IWebView.h"

#include "engine/World.h"
#include "engine/platform/Device.h"

namespace app {

static const engine::PerWorld<std::shared_ptr<IWebView>> current;

IWebView& IWebView::Current() {
  if (!*current) *current = std::make_shared<IWebView>();
  return **current;
}
void IWebView::SetCurrent(std::shared_ptr<IWebView> view) { *current = std::move(view); }

bool IWebView::Show(const std::string& address) {
  if (!engine::Device::OpenAddress(address)) return false;
  engine::World::Current().Raise(PageStarted, address);
  return true;
}

}  // namespace app
