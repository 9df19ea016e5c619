#pragma once

#include <curl/curl.h>
#include <openssl/evp.h>

#include <cstdint>
#include <fstream>
#include <functional>
#include <memory>
#include <string>
#include <string_view>

#include "Http.h"

namespace engine {

// The work behind one HttpCall: sends the request, gathers the reply and knows when the game may see it.
class HttpTransfer {
 public:
  using OnReply = std::function<void(const HttpReply&)>;

  HttpTransfer(HttpRequest request, OnReply onReply, double now, bool usesGameTime);
  HttpTransfer(const HttpTransfer&) = delete;
  HttpTransfer& operator=(const HttpTransfer&) = delete;

  void Start(CURLM* transfers);
  // The server's whole answer is here, or will never come.
  void TakeAnswer(CURLcode result);
  // True once the game may see the reply, or the time for it is up.
  bool Finish(double now);
  void CallBack() const {
    if (_onReply) _onReply(_reply);
  }
  void Abort();

  bool IsDone() const { return _done; }
  const HttpReply& Reply() const { return _reply; }
  double Progress() const;
  uint64_t DownloadedBytes() const { return IsHeldBack() ? 0 : _received; }

 private:
  static size_t GiveBody(char* data, size_t, size_t size, void* transfer);
  static size_t OnBody(char* data, size_t, size_t size, void* transfer);
  static size_t OnHeader(char* data, size_t, size_t size, void* transfer);

  void SetUp();
  void AddHeader(const std::string& line);
  void ReadHeader(std::string_view line);
  std::string Header(const std::string& name) const;
  bool IsRefused() const { return _reply.status >= 300; }  // also by a redirect that wasn't followed
  void Keep(std::string_view data);
  void CloseFile();
  bool IsRightBody() const;
  void HoldBack(CURLcode& result);
  bool IsHeldBack() const { return _answered && !_done; }
  void Fail(std::string error, int status = 0);
  std::string Explain(CURLcode result) const;
  void End();

  HttpRequest _request;
  OnReply _onReply;
  const double _sent;  // by the world's clock, like the next
  double _due;
  const bool _usesGameTime;

  HttpReply _reply;
  std::string _statusLine;
  std::string _refusal;  // why we took no more of the reply
  std::ofstream _file;
  std::unique_ptr<EVP_MD_CTX, decltype(&EVP_MD_CTX_free)> _digest{nullptr, EVP_MD_CTX_free};
  size_t _sentBytes = 0;  // of the request's body
  uint64_t _received = 0;
  bool _answered = false;
  bool _done = false;

  char _curlError[CURL_ERROR_SIZE] = "";
  std::unique_ptr<curl_slist, decltype(&curl_slist_free_all)> _headers{nullptr, curl_slist_free_all};
  std::unique_ptr<CURL, decltype(&curl_easy_cleanup)> _curl{curl_easy_init(), curl_easy_cleanup};
  CURLM* _transfers = nullptr;
};

}  // namespace engine
