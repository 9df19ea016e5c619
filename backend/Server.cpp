#include "Server.h"

#include <httplib.h>
#include <poll.h>
#include <sys/socket.h>

#include <algorithm>
#include <chrono>
#include <future>
#include <mutex>
#include <set>
#include <thread>

#include "Bundles.h"
#include "Game.h"

namespace backend {

namespace {

// The bytes of one connection. Versions of the library ask it for different things, so nothing is marked as
// an override.
class Socket : public httplib::Stream {
 public:
  explicit Socket(int number) : _number(number) {}

  // False when the client has closed the connection, or the server ends.
  bool WaitForRequest() {
    if (_left > 0) _left = largestRequest;
    if (_begin == _end) Fill();
    return _begin < _end;
  }

  bool is_readable() const { return true; }
  bool is_writable() const { return true; }
  bool wait_readable() const { return true; }
  bool wait_writable() const { return true; }
  time_t duration() const { return 0; }
  ssize_t read(char* bytes, size_t size) {
    if (_begin == _end) Fill();
    const size_t taken = std::min(size, _end - _begin);
    std::copy_n(_buffer + _begin, taken, bytes);
    _begin += taken;
    return ssize_t(taken);
  }
  ssize_t write(const char* bytes, size_t size) { return send(_number, bytes, size, MSG_NOSIGNAL); }
  // A handler can't see its connection, and the peer's port serves nobody: the socket takes its place.
  void get_remote_ip_and_port(std::string&, int& port) const { port = _number; }
  void get_local_ip_and_port(std::string&, int&) const {}
  socket_t socket() const { return _number; }

 private:
  // A request without end ends its connection.
  void Fill() {
    _begin = 0;
    _end = size_t(std::max<ssize_t>(0, recv(_number, _buffer, std::min(sizeof _buffer, _left), 0)));
    _left -= _end;
  }

  static constexpr size_t largestRequest = 16 << 20;
  const int _number;
  size_t _left = largestRequest;
  char _buffer[4096];
  size_t _begin = 0;
  size_t _end = 0;
};

std::string SessionOf(const httplib::Request& request) {
  const std::string cookie = request.get_header_value("Cookie");
  const size_t session = cookie.find("sid=");
  return session == cookie.npos ? "" : cookie.substr(session + 4);
}

// Only a page in a browser has an origin, and none may change a player's record.
bool IsFromPage(const httplib::Request& request) { return request.has_header("Origin"); }

// Each connection has a thread of its own, so that a silent one holds up no other.
class ConnectionThreads : public httplib::TaskQueue {
  using Queued = decltype(std::declval<TaskQueue>().enqueue({}));  // bool in newer libraries, else void

 public:
  Queued enqueue(std::function<void()> serve) override {
    std::erase_if(_threads, [](auto& thread) {
      return thread.wait_for(std::chrono::seconds(0)) == std::future_status::ready;
    });
    _threads.push_back(std::async(std::launch::async, std::move(serve)));
    return Queued(true);
  }
  void shutdown() override { _threads.clear(); }

 private:
  std::vector<std::future<void>> _threads;
};

}  // namespace

// Carries requests to the game. The listener serves its connections itself, because the library can neither
// close one without an answer nor end an idle one at once.
class Server::Listener : private httplib::Server {
 public:
  explicit Listener(const backend::Options& options);
  ~Listener() override { Close(); }

  void Open();
  void Close();

  const std::string& Url() const { return _game.url; }
  void Switch(std::string_view line);
  std::set<std::string> Asked();
  void OfferBundles(const std::string& folder) { _bundles = Bundles(folder); }

 private:
  bool process_and_close_socket(socket_t number) override;
  void AnswerPack(const httplib::Request& request, httplib::Response& response);
  void AnswerSwitch(const httplib::Request& request, httplib::Response& response);
  void AnswerVisit(const Paths::Path& path, const httplib::Request& request, httplib::Response& response);
  // The same answer, which a switch can spoil under this name.
  Handler Spoilable(const std::string& name, Handler answer);
  void Spoil(const Trouble& trouble, const httplib::Request& request, httplib::Response& response) const;

  std::mutex _gameLock;
  Game _game;
  Bundles _bundles;
  const double _delay;

  std::mutex _socketsLock;
  std::set<int> _sockets;
  bool _ending = false;
  int _port = 0;
  std::thread _thread;
};

Server::Listener::Listener(const backend::Options& options)
    : _game(options), _bundles(options.bundles), _delay(options.delay) {
  new_task_queue = [] { return new ConnectionThreads; };
  set_tcp_nodelay(true);
  // The library would let two servers share a port, and each would get a part of the players.
  set_socket_options([](socket_t socket) {
    constexpr int yes = 1;
    setsockopt(socket, SOL_SOCKET, SO_REUSEADDR, &yes, sizeof yes);  // a server that was killed starts anew
  });
  constexpr time_t longestSilence = 3600;
  set_keep_alive_timeout(longestSilence);  // what the client is told
  set_read_timeout(longestSilence);        // what holds
  set_keep_alive_max_count(1'000'000);
  constexpr size_t largestPack = 1 << 20;
  set_payload_max_length(largestPack);  // more is read, not kept: so the client hears of it, and may go on
  for (const auto& path : Paths::All()) {
    Handler answer = Spoilable(path.path, [this, &path](const auto& request, auto& response) {
      AnswerVisit(path, request, response);
    });
    if (path.method == "GET")
      Get(path.path, answer);
    else
      Post(path.path, answer);
  }
  Post("/switch", [this](const auto& request, auto& response) { AnswerSwitch(request, response); });
  Post(".*", [this](const auto& request, auto& response) { AnswerPack(request, response); });
  Get(".*/ping",
      Spoilable("ping", [](const auto&, auto& response) { response.set_content("ok", "text/plain"); }));
  Get(".*/manifest_v[^/]*\\.json", Spoilable("manifest", [this](const auto&, auto& response) {
        response.set_content(_bundles.Manifest(), "application/json");
      }));
  Get(".*\\.bundle", Spoilable("bundle", [this](const auto& request, auto& response) {
        auto bytes = _bundles.Read(request.path);
        if (bytes) {
          response.set_content(std::move(*bytes), "application/octet-stream");
        } else {
          response.status = 404;
        }
      }));

  _port = options.port;
  Open();
}

void Server::Listener::Open() {
  constexpr const char* thisMachineOnly = "127.0.0.1";
  const int port = _port;
  if (port == 0) {
    _port = bind_to_any_port(thisMachineOnly);
  } else if (!bind_to_port(thisMachineOnly, port)) {
    _port = -1;
  }
  if (_port < 0) throw std::runtime_error("Port " + std::to_string(port) + " can't be used");
  ::listen(svr_sock_,
           SOMAXCONN);  // the library lets five clients wait; others would try again after a second
  _game.url = std::string("http://") + thisMachineOnly + ":" + std::to_string(_port);
  _thread = std::thread([this] { listen_after_bind(); });
  while (!is_running()) std::this_thread::yield();
}

void Server::Listener::Close() {
  if (!_thread.joinable()) return;
  {
    const std::lock_guard lock(_socketsLock);
    _ending = true;
    for (const int number : _sockets) ::shutdown(number, SHUT_RDWR);
  }
  stop();
  _thread.join();
  _ending = false;
}

bool Server::Listener::process_and_close_socket(socket_t number) {
  bool closed = false;
  {
    const std::lock_guard lock(_socketsLock);
    _sockets.insert(number);
    closed = _ending;
  }
  // Newer versions of the library are told what older ones ask the socket for.
  const auto process = [&](auto& socket) {
    if constexpr (requires { process_request(socket, false, closed, nullptr); })
      return process_request(socket, false, closed, nullptr);
    else
      return process_request(socket, "", number, "", 0, false, closed, nullptr);
  };
  Socket socket(number);
  while (!closed && socket.WaitForRequest())
    if (!process(socket)) break;
  const std::lock_guard lock(_socketsLock);
  _sockets.erase(number);
  return close(number) == 0;
}

void Server::Listener::Switch(std::string_view line) {
  const std::lock_guard lock(_gameLock);
  _game.Switch(line);
}

std::set<std::string> Server::Listener::Asked() {
  const std::lock_guard lock(_gameLock);
  return _game.Asked();
}

// Switches can do more than any tester's command. Where people play, nobody sends them.
void Server::Listener::AnswerSwitch(const httplib::Request& request, httplib::Response& response) {
  if (IsFromPage(request) || (_game.hasCalendar && !_game.hasTesters)) {
    response.status = 403;
    return;
  }
  try {
    Switch(request.body);
  } catch (const std::exception& error) {
    response.status = 400;
    response.set_content(error.what(), "text/plain");
  }
}

void Server::Listener::AnswerPack(const httplib::Request& request, httplib::Response& response) {
  Game::Reply reply;
  {
    const std::lock_guard lock(_gameLock);
    reply = _game.Answer(request.body, SessionOf(request));
  }
  // Under the plain type's name the library would compress it, which takes longer than all else here.
  response.set_content(std::move(reply.body), "application/json; charset=utf-8");
  Spoil(reply.trouble, request, response);
}

void Server::Listener::AnswerVisit(const Paths::Path& path, const httplib::Request& request,
                                   httplib::Response& response) {
  if (path.method == "POST" && IsFromPage(request)) {
    response.status = 403;
    return;
  }
  const std::lock_guard lock(_gameLock);
  Page page = _game.Answer(path, {_game, request.path, request.params, request.body}, SessionOf(request));
  if (page.redirect.empty())
    response.status = page.status;
  else
    response.set_redirect(page.redirect);
  response.set_content(std::move(page.body), page.type);
}

httplib::Server::Handler Server::Listener::Spoilable(const std::string& name, Handler answer) {
  return [this, name, answer = std::move(answer)](const auto& request, auto& response) {
    Trouble trouble;
    {
      const std::lock_guard lock(_gameLock);
      trouble = _game.GetSwitches().Of(name);
      trouble.Add(_game.GetSwitches().OfAddress(request.path));
    }
    if (!trouble.code && !trouble.drop && !trouble.hang) answer(request, response);
    if (trouble.code) response.status = trouble.code;
    if (trouble.broken) response.set_content("<html>Bad gateway</html>", "text/html");
    Spoil(trouble, request, response);
  };
}

// A game without a window counts its own time: the reply tells of delays and silence, and the game obeys
// them. What is on the phone itself is near, however slow the line.
void Server::Listener::Spoil(const Trouble& trouble, const httplib::Request& request,
                             httplib::Response& response) const {
  const bool silent = trouble.drop || trouble.lose;
  const double delay = std::max(trouble.delay, request.path.starts_with("/phone/") ? 0 : _delay);
  if (request.has_header("X-Game-Time")) {
    if (delay > 0) response.set_header("X-Delay", std::to_string(delay));
    if (trouble.hang) response.set_header("X-Hang", "1");
    if (silent) response.set_header("X-Drop", "1");
    if (silent || trouble.hang) response.body.clear();
    return;
  }
  // Waiting ends early when the client gives up, or the server ends.
  pollfd connection{.fd = request.remote_port, .events = POLLRDHUP, .revents = 0};
  if (trouble.hang) poll(&connection, 1, -1);
  if (delay > 0) poll(&connection, 1, int(delay * 1000));
  if (silent || trouble.hang) ::shutdown(request.remote_port, SHUT_RDWR);
}

Server::Server(const Options& options)
    : _listener(std::make_unique<Listener>(options)),
      _url(_listener->Url()),
      _name(std::to_string(std::chrono::steady_clock::now().time_since_epoch().count())) {}

Server::~Server() = default;

void Server::Switch(std::string_view line) { _listener->Switch(line); }
std::set<std::string> Server::Asked() const { return _listener->Asked(); }
void Server::Close() { _listener->Close(); }
void Server::Open() { _listener->Open(); }
void Server::OfferBundles(const std::string& folder) { _listener->OfferBundles(folder); }

}  // namespace backend
