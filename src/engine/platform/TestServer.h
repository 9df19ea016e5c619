#pragma once

#include <httplib.h>
#include <sys/socket.h>

#include <string>
#include <thread>

namespace engine {

// A server on this machine for tests, in a thread of its own. Set up what it answers, then start it.
class TestServer : public httplib::Server {
 public:
  TestServer() {
    set_keep_alive_max_count(1);  // or it waits at its end for more requests
    new_task_queue = [] { return new httplib::ThreadPool(10); };
  }
  ~TestServer() {
    stop();
    if (_listening.joinable()) _listening.join();
  }
  void Start() {
    ::listen(svr_sock_, 64);  // where only five can wait to be let in, others try again after a second
    _listening = std::thread([this] { listen_after_bind(); });
    while (!is_running()) std::this_thread::yield();
  }

  const std::string address = "http://127.0.0.1:" + std::to_string(Bind());

 private:
  int Bind() {
    set_tcp_nodelay(true);
    return bind_to_any_port("127.0.0.1");
  }

  std::thread _listening;
};

}  // namespace engine
