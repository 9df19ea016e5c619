#include "WebPicture.h"

#include <algorithm>

#include "engine/platform/Http.h"
#include "framework/log/Log.h"

namespace ui {

using namespace engine;

REGISTER(WebPicture)

void WebPicture::OnCreate() {
  _view = Owner().Get<SpriteRenderer>();
  _ownPicture = _view->sprite;
  _ownSize = _view->size;
}

void WebPicture::SetAddress(const std::string& address) {
  if (address == _address && _picture) return;
  StopTasks();
  _address = address;
  _view->sprite = _ownPicture;
  _view->size = _ownSize;
  _picture = nullptr;
  if (!address.empty()) Run(Load(address));
}

Task<> WebPicture::Load(std::string address) {
  constexpr double timeLimit = 30;
  constexpr uint64_t largest = 8ull << 20;
  const HttpReply reply =
      co_await Http::Send({.address = address, .timeLimit = timeLimit, .largestBody = largest});
  if (!reply.IsGood()) {
    framework::Log::Warning("The picture {0} can't be had: {1}", address, reply.error);
    co_return;
  }
  _picture = std::make_shared<Sprite>(Texture::Read(reply.body));
  const Vector2 size = _picture->Size();
  _view->size = size * std::min(room.x / size.x, room.y / size.y);
  _view->sprite = _picture.get();
}

}  // namespace ui
