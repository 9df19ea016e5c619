#pragma once

#include <cstdint>
#include <functional>
#include <map>
#include <memory>
#include <optional>
#include <string>

#include "engine/Task.h"

namespace engine {

class HttpTransfer;

// What a server is asked for.
struct HttpRequest {
  std::string address;
  // Sent as it is, by POST, and to no other address than this. A request without one is a GET, which follows
  // redirects.
  std::optional<std::string> body = {};
  std::map<std::string, std::string> headers = {};
  double timeLimit = 0;   // seconds for the whole request; 0 waits for ever
  std::string file = {};  // gets the reply's body in place of the memory; gone if the request fails
  uint64_t largestBody = 64ull << 20;  // bytes; a longer reply is an error
  std::string md5 = {};                // of the right body, in hexadecimal digits; another body is an error
};

// What came of a request.
struct HttpReply {
  std::string error = {};                           // why there is no good reply
  int status = 0;                                   // 0 when no answer came
  std::string body = {};                            // there also when the status is an error
  std::map<std::string, std::string> headers = {};  // their names in lower case
  bool isUnsaved = false;                           // the disk has no room for the request's file

  bool IsGood() const { return status != 0 && error.empty(); }
};

// A request under way. Dropping it aborts it.
class HttpCall {
 public:
  HttpCall() = default;
  HttpCall(HttpCall&&) = default;
  HttpCall& operator=(HttpCall&& other) noexcept;
  ~HttpCall() { Abort(); }

  bool IsDone() const;
  const HttpReply& Reply() const;    // empty until the request is done
  double Progress() const;           // of the download, 0 to 1
  uint64_t DownloadedBytes() const;  // of the body
  // Ends the request with the error "Request aborted". Tasks that wait for it go on; its callback isn't
  // called.
  void Abort();

  // A task that waits for the call gets the reply.
  auto operator co_await() const { return Done(_transfer); }

 private:
  friend class Http;

  class Done : public Wait {
   public:
    explicit Done(std::shared_ptr<HttpTransfer> transfer) : _transfer(std::move(transfer)) {}
    HttpReply await_resume() const;

   private:
    bool Begin(const FrameTime& now) override { return IsOver(now); }
    bool IsOver(const FrameTime&) override;

    std::shared_ptr<HttpTransfer> _transfer;
  };

  explicit HttpCall(std::shared_ptr<HttpTransfer> transfer) : _transfer(std::move(transfer)) {}

  std::shared_ptr<HttpTransfer> _transfer;
};

// Asks servers, many at once, while the game goes on. All happens on the main thread, at the start of a
// frame.
//
//   const HttpReply reply = co_await Http::Send({.address = "https://example.org/news", .timeLimit = 15});
//   if (reply.IsGood()) Show(reply.body);
//
//   _call = Http::Send({.address = address, .body = command}, IfAlive(this, &Backend::Read));
class Http {
 public:
  [[nodiscard]] static HttpCall Send(HttpRequest request,
                                     std::function<void(const HttpReply&)> onReply = nullptr);

  // For games that run faster than real time. Servers get the header "X-Game-Time: 1" and answer at once;
  // what they want to show goes by the game's clock: "X-Delay: SECONDS" holds the reply back, "X-Hang: 1"
  // does so for ever, "X-Drop: 1" makes it a broken connection.
  static void UseGameTime(bool on);
  // Blocks until every request under way has its answer. With game time on, each frame begins with it, so
  // that no time limit depends on the machine.
  static void WaitForAnswers();
};

}  // namespace engine
