/*
 * Runs a world's requests side by side on one curl multi handle. Sending starts a transfer and
 * puts it on a list; each frame moves bytes, hands curl's results to their transfers, and then
 * finishes those that are due and calls them back. An HttpCall shares its transfer with that list
 * and gives empty answers when it has none.
 */
#include "Http.h"

#include <curl/curl.h>

#include <algorithm>
#include <vector>

#include "HttpTransfer.h"
#include "engine/World.h"

namespace engine {

namespace {

class Client {
 public:
  Client() {
    // The result is kept for the whole process, so curl is set up once, however many clients
    // follow.
    static const CURLcode ready = curl_global_init(CURL_GLOBAL_DEFAULT);
    if (ready != CURLE_OK) throw std::runtime_error(curl_easy_strerror(ready));
    _transfers.reset(curl_multi_init());
  }
  // Calls may outlive the client. Aborting takes their handles off the multi handle before that is
  // cleaned up.
  ~Client() {
    for (const auto& transfer : _underWay) transfer->Abort();
  }

  std::shared_ptr<HttpTransfer> Send(HttpRequest request, HttpTransfer::OnReply onReply) {
    auto transfer = std::make_shared<HttpTransfer>(std::move(request), std::move(onReply), _world.Now().real,
                                                   usesGameTime);
    transfer->Start(_transfers.get());
    _underWay.push_back(transfer);
    Receive();  // the request leaves now, and not with the next frame
    return transfer;
  }

  // Lets in what has arrived; false once nobody is left to answer.
  bool Receive() {
    int unanswered = 0;
    curl_multi_perform(_transfers.get(), &unanswered);
    for (int left = 0; const CURLMsg* message = curl_multi_info_read(_transfers.get(), &left);) {
      HttpTransfer* transfer = nullptr;
      // SetUp stored the transfer in its handle, which leads from curl's message back to it.
      curl_easy_getinfo(message->easy_handle, CURLINFO_PRIVATE, &transfer);
      transfer->TakeAnswer(message->data.result);
    }
    return unanswered > 0;
  }

  // Each poll sleeps until something arrives, for a second at most.
  void WaitForAnswers() {
    while (Receive()) curl_multi_poll(_transfers.get(), nullptr, 0, 1000, nullptr);
  }

  bool usesGameTime = false;

 private:
  void Step() {
    if (usesGameTime)
      WaitForAnswers();
    else
      Receive();
    std::erase_if(_underWay, [](const auto& transfer) { return transfer->IsDone(); });  // the aborted ones
    // A callback may send a request, which changes the list, so the loop walks a copy. It may also
    // abort a later transfer, hence the second look at IsDone.
    for (const auto& transfer : std::vector(_underWay))
      if (!transfer->IsDone() && transfer->Finish(_world.Now().real))
        _world.Guard([&] { transfer->CallBack(); });
  }

  World& _world = World::Current();
  std::unique_ptr<CURLM, decltype(&curl_multi_cleanup)> _transfers{nullptr, curl_multi_cleanup};
  std::vector<std::shared_ptr<HttpTransfer>> _underWay;
  Connection _frame = _world.Input.Connect([this] { Step(); });
};

const PerWorld<Client> client;

}  // namespace

HttpCall Http::Send(HttpRequest request, std::function<void(const HttpReply&)> onReply) {
  return HttpCall(client->Send(std::move(request), std::move(onReply)));
}
void Http::UseGameTime(bool on) { client->usesGameTime = on; }
void Http::WaitForAnswers() { client->WaitForAnswers(); }

// The old request is aborted first, or it would go on and still call back.
HttpCall& HttpCall::operator=(HttpCall&& other) noexcept {
  Abort();
  _transfer = std::move(other._transfer);
  return *this;
}

void HttpCall::Abort() {
  if (_transfer) _transfer->Abort();
}

bool HttpCall::IsDone() const { return _transfer && _transfer->IsDone(); }
double HttpCall::Progress() const { return _transfer ? _transfer->Progress() : 0; }
uint64_t HttpCall::DownloadedBytes() const { return _transfer ? _transfer->DownloadedBytes() : 0; }

const HttpReply& HttpCall::Reply() const {
  static const HttpReply none;
  return IsDone() ? _transfer->Reply() : none;
}

// A call without a transfer is over at once, so waiting for it can't hang.
bool HttpCall::Done::IsOver(const FrameTime&) { return !_transfer || _transfer->IsDone(); }
HttpReply HttpCall::Done::await_resume() const { return _transfer ? _transfer->Reply() : HttpReply(); }

}  // namespace engine
