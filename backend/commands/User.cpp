/*
 * Lets a device get a player, lets that player start a session, and then serves their profile and
 * options. A client first calls user.create for a uid and token, then session.start, signed with
 * that token, for a sid. Those two commands work without a current player and look theirs up
 * themselves, while the profile and option commands work on call.player. Values that a client
 * sends are kept in the player's record.
 */
#include <array>

#include "../Events.h"
#include "../Game.h"
#include "../records/Md5.h"

namespace backend {

// The signature is the MD5 of the secret followed by the call's time, so one made for another time
// doesn't match. It throws, so callers check before they change anything.
static void CheckSignature(const Call& call, const std::string& secret) {
  if (call.arguments["sign"].Text() != Md5(secret + call.time))
    throw CommandError(WrongSignature, "Wrong signature");
}

// A player who never got in asks again: the reply was lost, and they are still the same one.
static Json::Object Create(Call& call) {
  const std::string& device = call.TextToKeep("device_id");
  CheckSignature(call, call.game.clientKey + device);
  if (device.empty()) throw CommandError(WrongRequest, "Which device?");  // others have none, too
  auto player = call.game.players.FindNewestOf(device);
  // A session in the record means that the player got in. Two calls in a row thus return the same
  // uid and token, but one after session.start makes a new player.
  if (!player || !player->record["session"].IsNull()) player = call.game.CreatePlayer(device);
  return {{"uid", player->record["uid"]}, {"token", player->record["token"]}};
}

static Json::Object StartSession(Call& call) {
  auto player = call.game.players.Find(call.arguments["uid"].Text());
  if (!player) throw CommandError(UserNotFound, "User not found");
  Json& record = player->record;
  // The token is part of the secret, so the player has to be found first.
  CheckSignature(call, record["token"].Text() + player->Uid());

  record["device"] = call.TextToKeep("device_id");
  record["os"] = call.TextToKeep("os");
  record["session"] = call.game.MakeSession(*player);
  record["language"] = call.TextToKeep("device_lang");
  // Set only if there is none yet; a later session leaves the known moment as it is.
  if (record["lastActivityAt"].IsNull()) record["lastActivityAt"] = WriteMoment(call.now);
  call.game.players.Save(*player);
  return {{"sid", record["session"]}};
}

static Json::Object Profile(Call& call) {
  // Settling comes first, so that the profile already shows what events that are over have
  // changed.
  TimedEvent::SettleAll(call);
  return call.game.ProfileOf(call.player);
}

// Whoever plays Cobbleton by a script has seen its first steps, unless a switch says otherwise.
static Json::Object GetOptions(Call& call) {
  constexpr std::array firstSteps{"tc.welcome", "tc.play_tap", "tc.spin_tap"};
  const Json& known = std::as_const(call.player.record)["options"];
  Json::Array options;
  for (const auto& [key, value] : known.Members())
    options.push_back(Json::Object{{"key", key}, {"value", value}});
  // Added to the reply alone, not to the record. A stored value wins, and its key isn't listed
  // twice.
  if (call.game.project == Project::Cobbleton && !call.game.hasCalendar)
    for (const char* const key : firstSteps)
      if (known[key].IsNull()) options.push_back(Json::Object{{"key", key}, {"value", "1"}});
  return {{"options", options}};
}

static Json::Object SetOption(Call& call) {
  constexpr size_t maxKey = 25, maxValue = 100'000, mostOptions = 200;
  const std::string &key = call.arguments["key"].Text(), &value = call.arguments["value"].Text();
  if (key.empty() || key.size() > maxKey)
    throw CommandError(WrongRequest, "An option's key has 1 to 25 characters");
  if (value.size() > maxValue) throw CommandError(WrongRequest, "This option is too long");
  Json& options = call.player.record["options"];
  options[key] = value;
  // Counted after the write, so that a player with 200 options can still change one of them; only
  // a new key makes 201.
  if (options.Members().size() > mostOptions) throw CommandError(WrongRequest, "There are too many options");
  return {};
}

static Json::Object SetData(Call& call) {
  call.player.record["appsflyer_id"] = call.TextToKeep("appsflyer_id");
  return {};
}

static Json::Object StartLoading(Call&) { return {{"game_start_id", 1}}; }

static const Commands open{{{"user.create", Create},
                            {"session.start", StartSession},
                            {"systemCommands.gameLoading.start", StartLoading}},
                           Commands::Needs::Nothing};
static const Commands commands{{"user.profile", Profile},
                               {"user.getOptions", GetOptions},
                               {"user.setOption", SetOption},
                               {"user.setData", SetData}};

}  // namespace backend
