#pragma once

#include <sys/types.h>

#include <atomic>
#include <mutex>
#include <string>
#include <thread>
#include <vector>

#include "Options.h"
#include "engine/content/PlayScript.h"

namespace game {

// The game's server on this machine, as a program of its own that ends with the game. When it dies before, it
// is started again at the same address.
class LocalBackend {
 public:
  // Keeps its players in the game's folder. A seed makes it decide the same in each run. Where somebody
  // plays, events come and go by themselves, and newcomers have few coins: 200 of the smallest bets, half of
  // them as a gift, so that their first wins and gifts matter. Scripts start the events that they want, and
  // reckon with more.
  explicit LocalBackend(const Options& options);
  ~LocalBackend();
  LocalBackend(const LocalBackend&) = delete;

  const std::string& Url() const { return _url; }
  void Restart();  // on its files, as they are now; it forgets all else

 private:
  void Start();
  void KeepAlive();
  bool StartAgainOnceDead(int output);

  std::vector<std::string> _words;  // of the line that starts it
  std::string _url;
  std::mutex _lock;                 // for those below
  std::atomic<pid_t> _process = 0;  // the guard reads it without the lock while it waits for its end
  bool _isEnding = false;
  std::thread _guard;
};

// For play scripts: passes a line on to a server's switches, as in `backend fail slot.spin 500`.
engine::PlayScript::Word BackendWord(const std::string& url);

}  // namespace game
