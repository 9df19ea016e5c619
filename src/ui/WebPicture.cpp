/*
 * Gives an object a picture from the web, scaled into its room, once it comes near the camera's
 * view. SetAddress and OnEnable start the component's Load task, which waits for the place to be
 * near, then takes the address's entry from the shared downloads and waits until it is done. The
 * request itself runs among the tasks of those downloads, so it goes on when the component that
 * began it is hidden. OnCreate must note the object's own sprite and size before they can be
 * replaced.
 */
#include "WebPicture.h"

#include <algorithm>
#include <deque>

#include "engine/Finally.h"
#include "engine/picture/Camera.h"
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
  // The same address without a picture starts over, so setting it again is a way to retry after a
  // failure.
  if (address == _address && _picture) return;
  StopTasks();
  _address = address;
  if (!_view) return;  // nobody has seen it yet
  // The view gets a plain pointer from Load, so it must let go of the sprite before _picture,
  // perhaps its last owner, does.
  _view->sprite = _ownPicture;
  _view->size = _ownSize;
  _picture = nullptr;
  if (IsActiveAndEnabled()) OnEnable();
}

// Whoever hides the object ends the wait for its picture.
void WebPicture::OnEnable() {
  if (!_address.empty() && !_picture) Run(Load(_address));
}

namespace {

struct Download {
  bool isDone = false;
  std::shared_ptr<Sprite> picture;  // none when it failed
};

// All who show the same picture share its download, and the latest ones stay.
struct Downloads {
  std::deque<std::pair<std::string, std::shared_ptr<Download>>> latest;
  Tasks tasks;

  std::shared_ptr<Download> Get(const std::string& address);
  static Task<> Load(std::string address, std::shared_ptr<Download> download);
};
const PerWorld<Downloads> downloads;

std::shared_ptr<Download> Downloads::Get(const std::string& address) {
  constexpr size_t mostKept = 64;
  const auto isUseless = [](const auto& one) { return one.second->isDone && !one.second->picture; };
  // Downloads that still run stay, so that whoever comes later can join them.
  std::erase_if(latest, isUseless);  // the next one tries again
  for (const auto& [known, download] : latest)
    if (known == address) return download;
  // Drops the one first asked for, however lately it was used. Components that show its picture
  // own a share, so it stays alive for them.
  if (latest.size() == mostKept) latest.pop_front();
  const auto download = std::make_shared<Download>();
  latest.emplace_back(address, download);
  tasks.Run(Load(address, download));
  return download;
}

Task<> Downloads::Load(std::string address, std::shared_ptr<Download> download) {
  constexpr double timeLimit = 30;
  constexpr uint64_t largest = 8ull << 20;
  // Runs however the coroutine ends, also by an exception while the picture is read. Without it
  // those who wait for isDone would wait on.
  const Finally end([download] { download->isDone = true; });
  const HttpReply reply =
      co_await Http::Send({.address = address, .timeLimit = timeLimit, .largestBody = largest});
  if (reply.IsGood())
    download->picture = std::make_shared<Sprite>(Texture::Read(reply.body));
  else
    framework::Log::Warning("The picture {0} can't be had: {1}", address, reply.error);
}

}  // namespace

bool WebPicture::IsNearlySeen() const {
  const auto camera = Camera::Showing(GetWorld(), Owner().layer);
  if (!camera) return false;
  const Rect view = camera->View();
  // Twice the view's size about its centre: a view 10 high reaches 5 up and down, this one 10. The
  // object's position counts, not its extent.
  return Rect::Around(view.Center(), view.Size() * 2).Contains(Owner().transform.WorldPosition().Flat());
}

Task<> WebPicture::Load(std::string address) {
  co_await Until([this] { return IsNearlySeen(); });
  const auto download = downloads->Get(address);
  co_await Until([download] { return download->isDone; });
  if (!download->picture) co_return;
  _picture = download->picture;
  const Vector2 size = _picture->Size();
  // The smaller ratio lets both sides fit: 4 by 1 in a room of 2 by 2 gives min(0.5, 2), and so 2
  // by 0.5.
  _view->size = size * std::min(room.x / size.x, room.y / size.y);
  _view->sprite = _picture.get();
}

}  // namespace ui
