/*
 * Hands the address to the device and raises PageStarted only once the device has taken it.
 */
#include "IWebView.h"

#include "engine/World.h"
#include "engine/platform/Device.h"

namespace app {

bool IWebView::Show(const std::string& address) {
  if (!engine::Device::OpenAddress(address)) return false;
  engine::World::Current().Raise(PageStarted, address);
  return true;
}

}  // namespace app
