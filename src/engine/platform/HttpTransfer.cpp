/*
 * Carries one request through curl and turns the outcome into a reply or an error text. The
 * constructor prepares the handle, and Start opens the file and gives the handle to the client's
 * multi handle. Curl then calls back for the body to send and with the headers and data that
 * arrive, and TakeAnswer judges the result. The reply stays open until Finish finds it due or out
 * of time, or Abort ends it; both go through End, which frees the handle.
 */
#include "HttpTransfer.h"

#include <fmt/ranges.h>

#include <algorithm>
#include <cerrno>
#include <charconv>
#include <filesystem>
#include <limits>
#include <stdexcept>

#include "engine/Scalar.h"
#include "engine/Trim.h"

namespace engine {

namespace {

// While game time is on, servers answer at once. A server that doesn't must not stop the game for good.
constexpr long longestSilence = 30;  // seconds of real time

// A proxy that the environment names for everybody can't reach the game's own server beside it.
bool IsOnThisMachine(const std::string& address) {
  const std::unique_ptr<CURLU, decltype(&curl_url_cleanup)> url(curl_url(), curl_url_cleanup);
  char* host = nullptr;
  if (curl_url_set(url.get(), CURLUPART_URL, address.c_str(), 0) != CURLUE_OK ||
      curl_url_get(url.get(), CURLUPART_HOST, &host, 0) != CURLUE_OK)
    return false;
  const std::string name = LowerCase(host);
  curl_free(host);
  return name == "localhost" || name == "[::1]" || name.starts_with("127.");
}

}  // namespace

// With the due time at the moment of sending, a reply counts as soon as it is there, unless
// HoldBack moves that time.
HttpTransfer::HttpTransfer(HttpRequest request, OnReply onReply, double now, bool usesGameTime)
    : _request(std::move(request)),
      _onReply(std::move(onReply)),
      _sent(now),
      _due(now),
      _usesGameTime(usesGameTime) {
  SetUp();
}

// Curl keeps a pointer to this object for its callbacks, so the transfer must stay at its place in
// memory while the handle lives.
void HttpTransfer::SetUp() {
  // Curl takes options as variable arguments and can't convert them, so each value must have the
  // exact type: 10L and not 10. An option that curl refuses stops the request before it is sent.
  const auto set = [this](CURLoption option, auto value) {
    if (const CURLcode result = curl_easy_setopt(_curl.get(), option, value); result != CURLE_OK)
      throw std::runtime_error(curl_easy_strerror(result));
  };
  set(CURLOPT_URL, _request.address.c_str());
  set(CURLOPT_PROTOCOLS_STR, "http,https");
  if (IsOnThisMachine(_request.address)) set(CURLOPT_PROXY, "");
  // Led elsewhere, a body would get lost, and what went encrypted would go on in the clear.
  set(CURLOPT_FOLLOWLOCATION, _request.body ? 0L : 1L);
  set(CURLOPT_REDIR_PROTOCOLS_STR,
      LowerCase(_request.address).starts_with("https:") ? "https" : "http,https");
  set(CURLOPT_MAXREDIRS, 10L);
  set(CURLOPT_ACCEPT_ENCODING, "");  // all that curl can read
  set(CURLOPT_NOSIGNAL, 1L);
  set(CURLOPT_QUICK_EXIT, 1L);  // no waiting for an aborted look-up of a name
  set(CURLOPT_ERRORBUFFER, _curlError);
  set(CURLOPT_PRIVATE, this);
  set(CURLOPT_WRITEDATA, this);
  set(CURLOPT_WRITEFUNCTION, OnBody);
  set(CURLOPT_HEADERDATA, this);
  set(CURLOPT_HEADERFUNCTION, OnHeader);
  if (_request.body) {
    // A body that can only be read once is never sent again: curl would otherwise repeat a request whose
    // reply got lost, and with it what the request does.
    set(CURLOPT_POST, 1L);
    set(CURLOPT_POSTFIELDSIZE_LARGE, curl_off_t(_request.body->size()));
    set(CURLOPT_READDATA, this);
    set(CURLOPT_READFUNCTION, GiveBody);
    AddHeader("Expect:");  // or curl first asks whether it may, and waits
    // A Content-Type that the caller gave stays, as emplace doesn't replace an entry.
    _request.headers.emplace("Content-Type", "application/octet-stream");
  }
  // Less than a byte per second for the whole of that time makes curl give up, which is told as
  // "Request timeout".
  if (_usesGameTime) {
    set(CURLOPT_LOW_SPEED_LIMIT, 1L);
    set(CURLOPT_LOW_SPEED_TIME, longestSilence);
    _request.headers["X-Game-Time"] = "1";
  }
  for (const auto& [name, value] : _request.headers) {
    // A line break would end the header and begin another one, so such a request is refused.
    if (name.empty() || name.find_first_of(":; \r\n") != name.npos ||
        value.find_first_of("\r\n") != value.npos)
      throw std::invalid_argument("Not a header: " + name);
    // Curl takes "Name:" as an order to leave the header out; "Name;" sends it with an empty
    // value.
    AddHeader(value.empty() ? name + ";" : name + ": " + value);
  }
  set(CURLOPT_HTTPHEADER, _headers.get());
}

void HttpTransfer::AddHeader(const std::string& line) {
  _headers.reset(curl_slist_append(_headers.release(), line.c_str()));
}

// A file that can't be opened ends the request before curl gets it. _transfers then stays null,
// which tells End that there is no handle to take off and no file to remove.
void HttpTransfer::Start(CURLM* transfers) {
  if (!_request.md5.empty()) {
    _digest.reset(EVP_MD_CTX_new());
    EVP_DigestInit_ex(_digest.get(), EVP_md5(), nullptr);
  }
  if (!_request.file.empty()) {
    _file.open(_request.file, std::ios::binary | std::ios::trunc);
    if (!_file) return Fail("Cannot write " + _request.file);
  }
  _transfers = transfers;
  curl_multi_add_handle(transfers, _curl.get());
}

size_t HttpTransfer::GiveBody(char* data, size_t, size_t size, void* transfer) {
  auto& self = *static_cast<HttpTransfer*>(transfer);
  // Curl asks for piece after piece. Once _sentBytes has reached the size, copy gives 0, which
  // means the end.
  const size_t given = self._request.body->copy(data, size, self._sentBytes);
  self._sentBytes += given;
  return given;
}

size_t HttpTransfer::OnBody(char* data, size_t, size_t size, void* transfer) {
  auto& self = *static_cast<HttpTransfer*>(transfer);
  self.Keep({data, size});
  // A count other than the given one makes curl break off. It reports just a failed write, so
  // TakeAnswer looks for the real reason first.
  return self._refusal.empty() && self._file ? size : CURL_WRITEFUNC_ERROR;
}

size_t HttpTransfer::OnHeader(char* data, size_t, size_t size, void* transfer) {
  static_cast<HttpTransfer*>(transfer)->ReadHeader({data, size});
  return size;
}

// The limit is checked before a piece is kept, and it counts unpacked bytes. The body of an error
// status goes to memory even when a file was asked for, so that the reply can show the server's
// words.
void HttpTransfer::Keep(std::string_view data) {
  _received += data.size();
  if (_digest) EVP_DigestUpdate(_digest.get(), data.data(), data.size());
  if (_received > _request.largestBody)
    _refusal = "Reply is longer than " + std::to_string(_request.largestBody) + " bytes";
  else if (!_file.is_open() || IsRefused())
    _reply.body += data;
  else
    _file.write(data.data(), std::streamsize(data.size()));
}

// A redirected request gets several heads; the last one counts.
void HttpTransfer::ReadHeader(std::string_view line) {
  // Trimming also takes the space that may follow a bare number, so that TakeAnswer can recognise
  // a line that ends with " 404".
  line = Trim(line);
  if (line.starts_with("HTTP/")) {
    _statusLine = line;
    _reply.headers.clear();
    // In "HTTP/1.1 404 Not Found" the space is at 8, so the number is read from 9 on. Without a
    // space, find gives npos, and adding 1 wraps it to 0; no number is found then and the status
    // stays.
    const std::string_view status = line.substr(std::min(line.find(' ') + 1, line.size()));
    std::from_chars(status.data(), status.data() + status.size(), _reply.status);
  } else if (const size_t colon = line.find(':'); colon != line.npos) {
    std::string& value = _reply.headers[LowerCase(line.substr(0, colon))];
    // A header that comes twice, with "a" and with "b", is kept as "a, b".
    if (!value.empty()) value += ", ";
    value += Trim(line.substr(colon + 1));
  }
}

std::string HttpTransfer::Header(const std::string& name) const {
  const auto found = _reply.headers.find(name);
  return found == _reply.headers.end() ? "" : found->second;
}

// The order of the checks matters. A refusal or a full disk also looks like an error of curl's, so
// both are asked about before the result. An error status keeps the body and headers, while Fail
// throws them away.
void HttpTransfer::TakeAnswer(CURLcode result) {
  _answered = true;
  CloseFile();
  // Tells where redirects have led, as servers may do themselves.
  const char* address = nullptr;
  curl_easy_getinfo(_curl.get(), CURLINFO_EFFECTIVE_URL, &address);
  if (address) _reply.headers["content-location"] = address;
  if (_usesGameTime) HoldBack(result);
  if (!_refusal.empty())
    Fail(_refusal, _reply.status);
  else if (!_file)
    Fail("Cannot write " + _request.file, _reply.status);
  else if (result != CURLE_OK)
    Fail(Explain(result));
  else if (IsRefused())  // HTTP/2 sends no words with the number
    _reply.error = _statusLine + (_statusLine.ends_with(" 404") ? " Not Found" : "");
  else if (!IsRightBody())
    Fail("The reply is damaged", _reply.status);
}

void HttpTransfer::CloseFile() {
  // Closing writes out what the stream still buffers, so a full disk may show only here.
  // TakeAnswer therefore closes the file before it tests the stream.
  if (_file.is_open()) _file.close();
}

bool HttpTransfer::IsRightBody() const {
  if (!_digest) return true;
  unsigned char digest[EVP_MAX_MD_SIZE];
  unsigned size = 0;
  // This finishes the digest, so the body can be checked just once.
  EVP_DigestFinal_ex(_digest.get(), digest, &size);
  return LowerCase(_request.md5) == fmt::format("{:02x}", fmt::join(digest, digest + size, ""));
}

// The delay runs from the sending, not from the answer: sent at 100 with a delay of 3000, a reply
// is due at 3100. A missing or unreadable number leaves the delay at 0. The result is changed in
// place, so TakeAnswer must call this before it judges it.
void HttpTransfer::HoldBack(CURLcode& result) {
  double delay = 0;
  const std::string text = Header("x-delay");
  std::from_chars(text.data(), text.data() + text.size(), delay);
  _due = Header("x-hang") == "1" ? std::numeric_limits<double>::infinity() : _sent + delay;
  if (Header("x-drop") == "1") result = CURLE_RECV_ERROR;
}

bool HttpTransfer::Finish(double now) {
  // A reply that is due wins over a time limit reached in the same frame. With a limit of 3600, a
  // delay of 3600 still succeeds and one of 3700 times out.
  const bool isDue = _answered && now >= _due;
  if (!isDue && (_request.timeLimit <= 0 || now < _sent + _request.timeLimit)) return false;
  if (!isDue) Fail(Explain(CURLE_OPERATION_TIMEDOUT));
  End();
  return true;
}

void HttpTransfer::Abort() {
  // A finished reply stays as it is, so dropping a call after its answer does no harm to tasks
  // that still read it.
  if (_done) return;
  Fail("Request aborted");
  End();
}

void HttpTransfer::Fail(std::string error, int status) {
  _answered = true;
  // A stream that was never opened counts as good, so isUnsaved is set only when opening, writing
  // or closing the file failed.
  _reply = {.error = std::move(error), .status = status, .isUnsaved = !_file};
}

void HttpTransfer::End() {
  _done = true;
  // The handle must leave the multi handle before it is freed. From here on _curl is null, so
  // error texts have to be made before End.
  if (_transfers) curl_multi_remove_handle(_transfers, _curl.get());
  _curl.reset();
  CloseFile();
  std::error_code missing;
  // The reply must be final by now, since it decides whether the file stays. An error while
  // removing it is ignored, as its folder may be gone.
  if (_transfers && !_request.file.empty() && !_reply.IsGood())
    std::filesystem::remove(_request.file, missing);
}

double HttpTransfer::Progress() const {
  // A good reply counts as 1 and a failed one as 0. The handle is gone by then and can't be asked.
  if (_done) return _reply.IsGood();
  curl_off_t expected = 0;
  curl_off_t received = 0;
  curl_easy_getinfo(_curl.get(), CURLINFO_CONTENT_LENGTH_DOWNLOAD_T, &expected);
  curl_easy_getinfo(_curl.get(), CURLINFO_SIZE_DOWNLOAD_T, &received);
  // Without a known length there is no share to tell, so it stays 0. With 4 of 8 bytes it is 0.5.
  return IsHeldBack() || expected <= 0 ? 0 : std::min(1.0, double(received) / double(expected));
}

// The game tells kinds of trouble apart by these texts.
std::string HttpTransfer::Explain(CURLcode result) const {
  long systemError = 0;
  curl_easy_getinfo(_curl.get(), CURLINFO_OS_ERRNO, &systemError);
  switch (result) {
    case CURLE_COULDNT_RESOLVE_HOST:
    case CURLE_COULDNT_RESOLVE_PROXY:
      return "Cannot resolve destination host";
    case CURLE_COULDNT_CONNECT:
      return systemError == ENETUNREACH ? "Network is unreachable" : "Cannot connect to destination host";
    case CURLE_GOT_NOTHING:
    case CURLE_PARTIAL_FILE:
    case CURLE_RECV_ERROR:
    case CURLE_SEND_ERROR:
    case CURLE_SEND_FAIL_REWIND:
      return "The network connection was lost";
    case CURLE_OPERATION_TIMEDOUT:
      return "Request timeout";
    default:
      // Curl's detailed message is preferred; if it left none, its general text for the code
      // stands in.
      return *_curlError ? _curlError : curl_easy_strerror(result);
  }
}

}  // namespace engine
