#pragma once

#include <cstdint>
#include <memory>
#include <optional>
#include <set>
#include <string>
#include <string_view>
#include <vector>

#include "Projects.h"

namespace backend {

// Paths that aren't absolute start at the project's folder, from which the game and the tests are run.
struct Options {
  int port = 0;                       // 0: any free one
  std::string state = "";             // the file of the players; none: they are forgotten at the end
  std::string bundles = "";           // the folder of the bundles to serve
  int64_t firstCoins = 10'000;        // of a new player
  std::optional<uint64_t> seed = {};  // makes every draw repeat
  double delay = 0;                   // seconds at least until an answer comes: how slow the line is
  std::vector<std::string> switches = {};
  // Events come and go by it, and the server's own clock holds; else only switches start them, and the
  // client's clock does, as it does for testers.
  bool hasCalendar = false;
  Project project = Project::Velmora;
  bool hasTesters = false;    // players may change their own days
  std::string openSlot = "";  // one that is tried out: it is open whatever the player's level

  std::string slots = "content/slots";  // or one file of it
  std::string answers = "backend/answers";
  std::string people = "backend/people.json";
  std::string clientKey = "localplay0";  // the client's settings hold the same
  std::string paymentKey = "local1";     // and this
};

// Stands in for the game's server: answers the client's commands over HTTP on this machine. The program of
// this folder runs one; a test runs one of its own in its process.
//
//   backend::Server server;
//   server.Switch("fail slot.spin 500");
//   client.SetAddress(server.Url());
//
// Commands go by POST to any path but those of the features (`Paths`) and "/switch", which takes a switch's
// line. Under any path it also serves "ping", the bundles' manifest and the bundles.
//
// The server really waits, stays silent or closes the connection, unless a request has the header
// "X-Game-Time: 1": then the reply comes at once, and the game obeys its "X-Delay: SECONDS", "X-Hang: 1" and
// "X-Drop: 1" in the game's own time.
class Server {
 public:
  explicit Server(const Options& options = {});
  ~Server();

  const std::string& Url() const { return _url; }    // without a slash at its end
  const std::string& Name() const { return _name; }  // its own, also when a later server gets the same port

  // An error (std::invalid_argument) when the line can't be followed. COMMAND may be "*".
  //   fail COMMAND CODE        refuses it; nothing is carried out
  //   delay COMMAND SECONDS
  //   late COMMAND SECONDS     reaches the server only then, and is never answered
  //   hang COMMAND             never answers
  //   break COMMAND            answers with something that is no JSON
  //   drop COMMAND             neither carries it out nor answers
  //   lose COMMAND             carries it out, but doesn't answer
  //   once COMMAND             ends its trouble after the next time
  //   ok [COMMAND]             ends these
  //   set KEY VALUE            changes the record of who plays: set money 50
  //   answer COMMAND {...}     from now on, in place of what content says
  //   next SLOT RESULT...      what its next spins give: win, lose, free, respin or choice; "win 12" is worth
  //                            at least 12 total bets, and "more" adds to the free spins that are played
  //   next SLOT [RESULT...] {"extra":{...},"notifications":[...]}   adds these to the first one's reply; in a
  //                            play script without blanks
  // Instead of a command, "ping", "manifest", "bundle" and a feature's path name what else is served, and
  // "promos/starter.bundle" one bundle alone.
  void Switch(std::string_view line);
  std::set<std::string> Asked() const;  // the commands that have come so far
  // Serves these instead of those of the options; before the first client comes.
  void OfferBundles(const std::string& folder);

  // Between these nobody can reach it, and it has no threads: so its process may fork. It opens at the same
  // address, and remembers all.
  void Close();
  void Open();

 private:
  class Listener;
  std::unique_ptr<Listener> _listener;
  std::string _url, _name;
};

}  // namespace backend
