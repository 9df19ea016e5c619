/*
 * Answers commands from tables in the server's place. OfflineFeature objects put themselves into
 * one list; Play copies the commands of the chosen ones into _played, while Pretend puts single
 * replies into _pretended. Answer looks a command up with Find and starts Deliver, a task that
 * waits, works out the reply and fires either onRequest or onError. For a command in neither table
 * Answer returns false, and the caller has to see to it.
 */
#include "OfflineServer.h"

#include <algorithm>
#include <ranges>
#include <set>
#include <stdexcept>

#include "app/services/GlobalComponents.h"
#include "app/services/Projects.h"
#include "engine/World.h"
#include "engine/platform/Preferences.h"
#include "framework/backend/BackEndResult.h"
#include "framework/log/Log.h"

namespace debug {

using namespace engine;
using namespace framework;
using app::IServerConnection;

namespace {

struct Feature {
  std::string name;
  std::vector<OfflineCommand> commands;
  std::source_location where;
};

// Made at the first call, because static objects in several .cpp files fill it and the order in
// which those are initialized isn't fixed.
std::vector<Feature>& Features() {
  static std::vector<Feature> features;
  return features;
}

// Takes everything by value: the task outlives the call that began it, and the tables may change
// while it waits.
Task<> Deliver(OfflineCommand command, JsonObject arguments, IServerConnection::OnRequest onRequest,
               IServerConnection::OnError onError) {
  co_await Seconds(command.seconds);
  JsonObject reply = nullptr;
  std::string failure;
  try {
    // Worked out after the wait, so it reflects how things stand then. The events are fired
    // outside the try, so that an exception from a listener isn't taken for a failed answer. A
    // null reply without an exception is a failure too, with an empty text.
    reply = command.answer(arguments);
  } catch (const std::exception& error) {
    failure = error.what();
  }
  if (reply)
    Fire(onRequest, reply);
  else
    Fire(onError, BackEndResult(CommandStatus::Error, ERR_UNDEFINED, failure));
}

}  // namespace

OfflineCommand::Answer Always(std::string reply) {
  return [reply = std::move(reply)](const JsonObject&) { return JsonObject(reply); };
}

OfflineFeature::OfflineFeature(std::string name, std::vector<OfflineCommand> commands,
                               std::source_location where) {
  Features().push_back({std::move(name), std::move(commands), where});
}

// What the player has seen of made-up things is nothing for the server to keep. As with its own answers, a
// reset of the game forgets those that are on their way.
OfflineServer::OfflineServer()
    : _played{{"user.setOption", {"user.setOption", Always("{}")}}},
      _resets(app::GlobalComponents::OnResetBegin().Connect([this] { _answers.StopAll(); })) {}

OfflineServer& OfflineServer::Current() {
  if (auto* const current = dynamic_cast<OfflineServer*>(&IOfflineServer::Current())) return *current;
  const auto server = std::make_shared<OfflineServer>();
  SetCurrent(server);
  return *server;
}

// Unlike Current(), asking this doesn't put an offline server in place.
bool OfflineServer::WillForget() {
  const auto* const current = dynamic_cast<const OfflineServer*>(&IOfflineServer::Current());
  return current && current->_forgetsAtEnd;
}

void OfflineServer::Pretend(const std::string& command, JsonObject reply) {
  ForgetAtEnd();
  // Replaces an earlier pretence for the same command but leaves _played alone, so StopPretending
  // brings a played answer back.
  _pretended[command] = {command, [reply](const JsonObject&) { return reply; }};
}

void OfflineServer::ForgetAtEnd() {
  if (std::exchange(_forgetsAtEnd, true)) return;
  Preferences::StopSaving();
  framework::Log::Trace("The game remembers nothing new from here on");
}

// The set names features that share a name once, and sorts them.
std::vector<std::string> OfflineServer::Names() {
  std::set<std::string> names;
  for (const Feature& feature : Features())
    if (app::IsInProject(feature.where)) names.insert(feature.name);
  return {names.begin(), names.end()};
}

// Parts are taken in turn and as they are written: "sums,nonsense" has already put sums into
// _played when nonsense throws, and a space after a comma counts as part of the name. When two
// features have the same command, the one played last wins.
void OfflineServer::Play(std::string_view features) {
  const std::vector<std::string> known = Names();
  for (const auto part : std::views::split(features, ',')) {
    const std::string name(part.begin(), part.end());
    const bool isAll = name == "all";
    if (!isAll && !std::ranges::count(known, name)) {
      std::string message = "Nothing is called " + name + " that could be played offline. There is:";
      for (const std::string& each : known) message += " " + each;
      throw std::invalid_argument(message);
    }
    for (const Feature& feature : Features())
      if ((isAll || feature.name == name) && app::IsInProject(feature.where))
        for (const OfflineCommand& command : feature.commands) _played[command.name] = command;
    framework::Log::Trace("{0}: played without the server", name);
  }
}

const OfflineCommand* OfflineServer::Find(std::string_view command) const {
  // The pretended table comes first, so it hides a played command of the same name.
  for (const Commands* const commands : {&_pretended, &_played})
    if (const auto found = commands->find(command); found != commands->end()) return &found->second;
  return nullptr;
}

bool OfflineServer::Answer(std::string_view command, const Json& args,
                           const IServerConnection::OnRequest& onRequest,
                           const IServerConnection::OnError& onError) {
  const OfflineCommand* const found = Find(command);
  if (!found) return false;
  // A command sent without arguments gets an empty object, so that answers needn't check for null.
  const JsonObject arguments = args.IsNull() ? JsonObject() : JsonObject::FromObject(args);
  _answers.Run(Deliver(*found, arguments, onRequest, onError));
  return true;
}

}  // namespace debug
