#pragma once

#include <functional>
#include <map>
#include <source_location>
#include <string>
#include <string_view>
#include <vector>

#include "app/connection/IOfflineServer.h"
#include "engine/Event.h"
#include "engine/Task.h"

namespace debug {

// One command that is answered without the server.
struct OfflineCommand {
  using Answer = std::function<framework::JsonObject(const framework::JsonObject& arguments)>;

  std::string name;
  Answer answer;       // an error is the command's failure
  double seconds = 0;  // until the answer comes
};

// The same answer each time, written as the server writes it.
OfflineCommand::Answer Always(std::string reply);

// Answers commands in the server's place, in this run alone: neither the server nor the player's folder ever
// hears of it. What an answer remembers stands in a PerWorld.
class OfflineServer : public app::IOfflineServer {
 public:
  OfflineServer();
  static OfflineServer& Current();  // only testers have one

  // This is what a command gets until that ends. The run is forgotten, see below.
  void Pretend(const std::string& command, framework::JsonObject reply);
  void StopPretending(const std::string& command) { _pretended.erase(command); }

  // Features by their names, joined by commas, or "all", to the end of the run. A name that there isn't is an
  // error.
  void Play(std::string_view features);
  // For who begins that in a running game: what it remembers from here on, such as what the player has seen,
  // ends with the run. It can't tell real things from those that are made up.
  void ForgetAtEnd();
  static bool WillForget();
  static std::vector<std::string> Names();  // of this project's features

  bool Answer(std::string_view command, const framework::Json& args,
              const app::IServerConnection::OnRequest& onRequest,
              const app::IServerConnection::OnError& onError) override;

 private:
  const OfflineCommand* Find(std::string_view command) const;

  using Commands = std::map<std::string, OfflineCommand, std::less<>>;
  Commands _played, _pretended;
  bool _forgetsAtEnd = false;
  engine::Connection _resets;
  engine::Tasks _answers;
};

// All commands of a feature, for "--tester --offline hunt":
//
//   static const OfflineFeature hunt("hunt", {{"eventTreasureHunt.configuration", Describe},
//                                             {"eventTreasureHunt.open", Open, 1}});
//
// Several of one name are played together.
class OfflineFeature {
 public:
  OfflineFeature(std::string name, std::vector<OfflineCommand> commands,
                 std::source_location where = std::source_location::current());
};

}  // namespace debug
