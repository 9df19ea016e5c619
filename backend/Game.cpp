/*
 * Takes a request from text to reply: the pack is parsed, its switched troubles are gathered, the
 * session and the lateness are checked, and then each command runs on a copy of its player, which
 * is saved only if its record changed. Exceptions carry refusals up to where they become error
 * replies, for one command or for the whole pack. Pages go a shorter way with the same find,
 * change and save. Switch lines steer later replies through fixed answers, settings, wishes and
 * troubles. The last pack leaves its time and its player behind, and pages, profiles and settings
 * use them, so the order of calls matters. No lock is taken here: calls have to come one at a
 * time.
 */
#include "Game.h"

#include <algorithm>
#include <array>
#include <cmath>
#include <filesystem>
#include <fstream>
#include <functional>
#include <iostream>
#include <sstream>
#include <system_error>

#include "commands/QuestMap.h"
#include "records/Md5.h"

namespace backend {

namespace {

// A single file is read like a folder that has only this one.
std::vector<Json> ReadFolder(const std::filesystem::path& folder) {
  std::vector<std::filesystem::path> files;
  if (is_regular_file(folder)) {
    files.push_back(folder);
  } else {
    if (!is_directory(folder))
      throw std::invalid_argument("There is no " + folder.string() +
                                  ": start the server in the project's folder");
    for (const auto& entry : std::filesystem::directory_iterator(folder))
      if (entry.path().extension() == ".json") files.push_back(entry.path());
  }
  // A directory is listed in no set order. Sorting settles which file comes first, and that
  // counts: of two slots with one name the first stays, while among a project's own answers the
  // last one wins.
  std::ranges::sort(files);

  std::vector<Json> contents;
  for (const auto& path : files) {
    std::ifstream file(path);
    // The parser knows only the text, so the path is added here to tell which file is wrong.
    try {
      contents.push_back(Json::Parse(std::string(std::istreambuf_iterator(file), {})));
    } catch (const std::invalid_argument& error) {
      throw std::invalid_argument(path.string() + ": " + error.what());
    }
  }
  return contents;
}

// A slot that is "like" another one has its rules but for those that it gives itself.
Json WithModel(const Json& rules, const std::vector<Json>& all) {
  // Only one step is allowed: a model that is itself "like" another is refused, so there are no
  // chains or circles to follow.
  if (rules["like"].IsNull()) return rules;
  const auto isModel = [&](const Json& other) { return other["name"] == rules["like"]; };
  const auto model = std::ranges::find_if(all, isModel);
  if (model == all.end() || !(*model)["like"].IsNull())
    throw std::invalid_argument("No model for a slot: " + rules["like"].Write());
  Json whole = *model;
  // The merge is shallow. A model {"name": "A", "lines": 20} and the rules {"name": "B", "like":
  // "A"} give name B with 20 lines, but an object or list that the slot gives replaces the model's
  // one whole.
  for (const auto& [key, value] : rules.Members()) whole[key] = value;
  return whole;
}

// Serves a single command, where AnswerOne adds the id, and a whole pack, where it stands under
// "fatalError".
Json::Object ErrorOf(int code, const std::string& message) {
  return {{"status", "error"}, {"code", code}, {"message", message}};
}

// A session begins with the name of its player.
std::string UidOf(const std::string& session) { return session.substr(0, session.find('.')); }

// It depends on both the token and the device, so it changes with either. CheckSession compares it
// with the end of an old session.
std::string MarkOfDevice(const Player& player) {
  return "." + Md5(player.record["token"].Text() + player.record["device"].Text()).substr(0, 8);
}

// Whoever knows a few draws mustn't be able to reckon the others.
Random MakeDice(const std::optional<uint64_t>& seed) {
  // With a seed each start draws the same. Without one, sixteen words feed the generator, since a
  // single 32-bit word would leave only some four billion beginnings to try. The device can't be
  // copied, hence std::ref.
  if (seed) return Random(*seed);
  std::random_device source;
  std::array<unsigned, 16> words;
  std::ranges::generate(words, std::ref(source));
  std::seed_seq sequence(words.begin(), words.end());
  return Random(sequence);
}

// Some errors speak of the whole request, not of one command.
bool FailsRequest(int code) { return code == SessionUnknown || code == DeviceChanged || code == Maintenance; }

}  // namespace

// With no state the journals' names stay empty too, instead of becoming ".orders" and ".tokens" in
// the working folder. An empty folder of people ends the start, as at(0) throws.
Game::Game(const Options& options)
    : players(options.state, options.firstCoins),
      orders(options.state.empty() ? "" : options.state + ".orders"),
      tokens(options.state.empty() ? "" : options.state + ".tokens"),
      people(ReadFolder(options.people).at(0)),
      random(MakeDice(options.seed)),
      clientKey(options.clientKey),
      paymentKey(options.paymentKey),
      hasCalendar(options.hasCalendar),
      project(options.project),
      hasTesters(options.hasTesters),
      openSlot(options.openSlot),
      bundles(options.bundles),
      _isRepeatable(options.seed) {
  // All rules are read before the first slot is built, because a model may stand in a later file
  // than the slot that is like it.
  const std::vector<Json> rulesOfSlots = ReadFolder(options.slots);
  for (const Json& rules : rulesOfSlots) {
    // In Cobbleton the levels 1, 2, 3 become 1, 4, 7; VIP slots keep theirs.
    Slot slot(WithModel(rules, rulesOfSlots));
    // In Cobbleton each third island has a slot of its own.
    if (project == Project::Cobbleton && !slot.vip) slot.level = 3 * slot.level - 2;
    slots.emplace(slot.name, slot);
  }
  for (const Json& answers : ReadFolder(options.answers)) {
    for (const auto& [command, answer] : answers.Members()) {
      // CarryOut asks the commands' own functions first, so a written answer beside one would go
      // unread. That, and a second answer for the same command, stops the start.
      if (!_answers[command].IsNull() || Commands::Find(command, project))
        throw std::invalid_argument("Two answers for " + command);
      _answers[command] = answer;
    }
  }
  // What one project is answered in place of that.
  if (const std::string own = options.answers + "/" + std::string(NameOf(project));
      std::filesystem::exists(own))
    for (const Json& answers : ReadFolder(own))
      for (const auto& [command, answer] : answers.Members()) _answers[command] = answer;
  // The switches come last: "next" needs the slots and "answer" needs a written answer to replace.
  for (const std::string& line : options.switches) Switch(line);
}

// A text that can't be parsed is refused before anything else happens: no command is noted and no
// held-up pack moves on.
Game::Reply Game::Answer(std::string_view text, const std::string& session) {
  Json pack;
  try {
    pack = Json::Parse(text);
  } catch (const std::invalid_argument& error) {
    return {Json(Json::Object{{"fatalError", ErrorOf(WrongRequest, error.what())}}).Write()};
  }
  Trouble trouble;
  for (const Json& command : pack["commands"].Items()) {
    _asked.insert(command["cmd"].Text());
    trouble.Add(TroubleOf(command["cmd"].Text()));
  }
  const Moment sent = ReadMoment(pack["time"].Text());
  // There is no timer: a held-up pack waits for the next pack whose time has reached its own. One
  // sent at 100 and 20 late stays when a pack of 119 comes, and is carried out just before a pack
  // of 120.
  CarryOutWhatWasHeldUp(sent);
  if (trouble.late > 0) {
    _heldUp.push_back({sent + Moment(trouble.late), pack, session});
    trouble.hang = true;
  }
  // A dropped or hanging pack changes nothing now. One that is late has been stored above and does
  // its work later, though its reply reaches nobody.
  const bool isIgnored = trouble.drop || trouble.hang;
  std::string reply = isIgnored ? "" : AnswerAll(pack, session).Write();
  // This must follow AnswerAll, which asks for the same troubles again; ended earlier, a switch
  // meant for one time would not fail its command.
  for (const Json& command : pack["commands"].Items()) _switches.EndOnce(command["cmd"].Text());
  // Only the reply is spoilt. What the commands changed has been saved, as when an answer is lost
  // on its way.
  if (trouble.broken) reply = "<html>Bad gateway</html>";
  return {std::move(reply), trouble};
}

void Game::CarryOutWhatWasHeldUp(Moment now) {
  // The list is emptied before the loop, so packs that must wait longer can be put back without
  // disturbing the one being walked through.
  for (const HeldUp& late : std::exchange(_heldUp, {})) {
    if (late.until > now)
      _heldUp.push_back(late);
    else
      AnswerAll(late.pack, late.session);
  }
}

Trouble Game::TroubleOf(std::string_view command) const {
  Trouble trouble = _switches.Of(command);
  trouble.Add(_switches.Of("*"));
  return trouble;
}

// Gives either "commands", with one result for each command in their order, or a "fatalError" for
// the whole pack.
Json Game::AnswerAll(const Json& pack, const std::string& session) {
  constexpr size_t mostCommands = 1000;
  try {
    if (pack["commands"].Items().size() > mostCommands) throw CommandError(WrongRequest, "Too many commands");
    // Codes that concern the whole request are looked for before the first command runs, so that a
    // refused pack isn't half carried out.
    for (const Json& command : pack["commands"].Items())
      if (const int code = TroubleOf(command["cmd"].Text()).code; FailsRequest(code))
        throw CommandError(code, "Switched to fail");

    // Where people play, nobody's clock makes an hour pass.
    const bool hasOwnClock = hasCalendar && !hasTesters;
    // It is also kept for pages and profiles, which have no time of their own.
    const Moment now = _now = ReadMoment(hasOwnClock ? "" : pack["time"].Text());
    std::string uid;
    try {
      uid = CheckSession(pack, session);
    } catch (const CommandError& error) {
      // What was paid on a device is given, though its player has gone on to another one.
      if (error.code == DeviceChanged)
        for (const Json& command : pack["commands"].Items())
          if (command["cmd"] == "purchase.confirm") AnswerOne(command, now, UidOf(session));
      // The results of those confirmations are dropped: the client still learns that the device
      // has changed.
      throw;
    }
    // A uid means that some command needed a session, so the pack isn't empty and
    // RefuseWhatIsTooLate may take its first command.
    if (!uid.empty()) {
      _playing = uid;
      RefuseWhatIsTooLate(pack, session);
    }
    Json::Array results;
    // One that fails doesn't stop those after it. Each finds its player anew, and so sees what the
    // ones before it saved.
    for (const Json& command : pack["commands"].Items()) results.push_back(AnswerOne(command, now, uid));
    return Json::Object{{"commands", std::move(results)}};
  } catch (const CommandError& error) {
    return Json::Object{{"fatalError", ErrorOf(error.code, error.what())}};
  }
}

std::string Game::CheckSession(const Json& pack, const std::string& session) const {
  // One command that needs a player makes the whole pack need a session. Those with only a written
  // answer need one just when the client sends a session, so a stale one is noticed there too.
  const bool needed = std::ranges::any_of(pack["commands"].Items(), [&](const Json& command) {
    const auto* known = Commands::Find(command["cmd"].Text(), project);
    return known ? known->needs != Commands::Needs::Nothing : !session.empty();
  });
  if (!needed) return {};

  if (const auto player = FindInSession(session)) return player->Uid();
  const auto player = players.Find(UidOf(session));
  // A session reads uid.secret.mark, hence the two dots. If it isn't the current one and its mark
  // differs, the account has moved to another device. With the same mark it was merely replaced,
  // and counts as unknown.
  if (player && std::ranges::count(session, '.') == 2 && !session.ends_with(MarkOfDevice(*player)))
    throw CommandError(DeviceChanged, "The player went on to another device");
  throw CommandError(SessionUnknown, "Session unknown");
}

// A client gives up on an answer after 15 seconds, asks how things stand, and shows that. What reaches the
// server only then would change it unseen. Clocks may be set back: what is late has a lower number than the
// last command, too. What has waited in the game before it was sent, such as reports of an earlier run, says
// nothing by its number.
void Game::RefuseWhatIsTooLate(const Json& pack, const std::string& session) {
  constexpr Moment atOnce = 3, patience = 15;
  constexpr Moment longestWay = 600;  // what seems older was sent before a clock was set ahead
  const Json& first = pack["commands"].Items().at(0);
  const Moment made = ReadMoment(first["time"].Text()), sent = ReadMoment(pack["time"].Text());
  // Such a pack is neither judged nor remembered, so its old numbers don't disturb the count.
  if (std::abs(sent - made) > atOnce) return;
  const int64_t id = first["id"].Integer();
  Last& last = _last[UidOf(session)];
  const Moment behind = last.sent - sent;
  // Say the last was number 40, sent at 1000. Number 39 sent at 980 is refused, being 20 behind;
  // sent at 990 it passes, and so does number 41 sent at 980, whose clock was set back. A new
  // session starts its own count. A refused pack leaves the last one as it was.
  if (last.session == session && id < last.id && behind >= patience && behind < longestWay)
    throw CommandError(WrongRequest, "It comes too late");
  last = {session, id, sent};
}

std::optional<Player> Game::FindInSession(const std::string& session) const {
  auto player = players.Find(UidOf(session));
  // A player has one valid session, the one in the record; an older one finds nobody here.
  if (player && player->record["session"] != session) player.reset();
  return player;
}

Json::Object Game::AnswerOne(const Json& command, Moment now, const std::string& uid) {
  Json::Object result;
  try {
    // A switched error comes before the command runs, so the player stays unchanged.
    if (const int code = TroubleOf(command["cmd"].Text()).code) throw CommandError(code, "Switched to fail");
    result = {{"status", "ok"}, {"data", CarryOut(command, now, uid)}};
  } catch (const CommandError& error) {
    result = ErrorOf(error.code, error.what());
  } catch (const NoJson& error) {  // in what the client has sent: the server's own files were read before
    result = ErrorOf(WrongRequest, error.what());
  } catch (const std::exception& error) {
    std::cerr << command["cmd"].Text() << ": " << error.what() << "\n";
    constexpr int notSaved = 507;  // for want of room on the disk
    // Errors of files and streams derive from std::system_error, which sets them apart from other
    // failures inside the server.
    const bool isOfSystem = dynamic_cast<const std::system_error*>(&error);
    result = ErrorOf(isOfSystem ? notSaved : InternalError, error.what());
  }
  // Errors carry the id too, so that the client can match them to its commands.
  result["id"] = command["id"];
  return result;
}

Json::Object Game::CarryOut(const Json& command, Moment now, const std::string& uid) {
  const std::string& name = command["cmd"].Text();
  const auto* known = Commands::Find(name, project);
  if (!known) return FixedAnswerTo(name);

  Call call{.game = *this, .arguments = command["data"], .time = command["time"].Text(), .now = now};
  if (known->needs == Commands::Needs::Nothing) return known->answer(call);
  if (known->needs == Commands::Needs::Tester && !hasTesters)
    throw CommandError(WrongRequest, "Only testers may do this");
  // CheckSession has found this player already; without one, value() would throw.
  const Player before = players.Find(uid).value();
  // A command that is sent again unchanged has the same four parts, while a new one differs in its
  // number or time.
  const std::string id =
      before.record["session"].Text() + " " + name + " " + command["id"].Write() + " " + call.time;
  const auto done = std::ranges::find(_done, id, &Done::id);
  if (done != _done.end()) return done->answer;
  // The command works on a copy. If it throws, nothing is saved here, and "before" still shows
  // whether the record changed.
  call.player = before;
  Json::Object answer = known->answer(call);
  // What changed nothing isn't remembered: asked again, it runs again and tells how things stand
  // then.
  if (call.player.record == before.record) return answer;
  // Saving comes before remembering. If it fails, a repeated command is carried out again instead
  // of getting an answer for something that was lost.
  players.Save(call.player);
  // The hundred are shared by all players, and the oldest goes first.
  constexpr size_t mostKnown = 100;
  if (_done.size() == mostKnown) _done.pop_front();
  _done.push_back({id, answer});
  return answer;
}

const Json::Object& Game::FixedAnswerTo(const std::string& command) const {
  const Json& answer = _answers[command];
  if (!answer.IsNull()) return answer.Members();
  std::cerr << command << ": nobody answers this command\n";
  throw CommandError(WrongRequest, "Nobody answers this command");
}

Page Game::Answer(const Paths::Path& path, Visit visit, const std::string& session) {
  try {
    const auto before = FindInSession(session);
    // Without a valid session the visit keeps the player it came with, and nothing is saved
    // afterwards.
    if (before) visit.player = *before;
    visit.now = _now;
    Page page = path.answer(visit);
    if (before && visit.player.record != before->record) players.Save(visit.player);
    return page;
  } catch (const std::exception& error) {
    std::cerr << path.path << ": " << error.what() << "\n";
    const bool isRefused = dynamic_cast<const CommandError*>(&error) || dynamic_cast<const NoJson*>(&error);
    return {.body = error.what(), .type = "text/plain", .status = isRefused ? 400 : 500};
  }
}

void Game::Switch(std::string_view line) {
  std::istringstream words{std::string(line)};
  std::string verb, subject, value;
  words >> verb >> subject;
  // The stream is handed on with the results unread, as WishFor takes them word by word.
  if (verb == "next") return WishFor(subject, words);
  // The value is all the rest of the line, so JSON may contain spaces. "set
  // running.discount.bought 2" gives the path "running.discount.bought" and the value "2".
  std::getline(words >> std::ws, value);
  if (verb == "set") return Set({subject, value});
  if (verb == "answer") return SetAnswer(subject, Json::Parse(value));
  if (!_switches.Set(verb, subject, value))
    throw std::invalid_argument("Unknown switch: " + std::string(line));
}

void Game::SetAnswer(const std::string& command, Json answer) {
  // Refusing unknown names keeps a misspelt command from passing unnoticed.
  if (_answers[command].IsNull()) throw std::invalid_argument("No written answer: " + command);
  _answers[command] = std::move(answer);
}

void Game::Set(const Setting& setting) {
  // Until a pack with a session has come, the newest player is meant.
  auto player = _playing.empty() ? players.FindNewest() : players.Find(_playing);
  if (player) {
    player->Set(setting.path, setting.value);
    players.Save(*player);
  } else {
    // With no player yet, the setting is tried on one that isn't saved, and then waits for
    // CreatePlayer.
    players.MakeNew("", "").Set(setting.path, setting.value);  // refuses what can't be set
    _firstSettings.push_back(setting);
  }
}

void Game::WishFor(const std::string& slot, std::istream& words) {
  static const std::map<std::string, Wish::Result> results{
      {"win", Wish::Result::Win},   {"lose", Wish::Result::Lose},     {"free", Wish::Result::Free},
      {"more", Wish::Result::More}, {"respin", Wish::Result::Respin}, {"choice", Wish::Result::Choice}};
  if (!slots.contains(slot)) throw std::invalid_argument("No such slot: " + slot);
  std::deque<Wish> wishes;
  // "win 20 lose" makes two wishes, the first for 20 total bets. A brace ends the words, and the
  // JSON from there on belongs to the first wish.
  for (std::string word; (words >> std::ws).peek() != '{' && words >> word;) {
    // At most nine digits, which fit an int, so stoi can't overflow.
    const bool isNumber = word.size() < 10 && word.find_first_not_of("0123456789") == word.npos;
    if (const auto result = results.find(word); result != results.end())
      wishes.push_back({.result = result->second});
    else if (isNumber && !wishes.empty() && wishes.back().result == Wish::Result::Win)
      wishes.back().totalBets = std::stoi(word);
    else
      throw std::invalid_argument("No such result: " + word);
  }
  if (std::string text; std::getline(words, text)) {
    const Json keys = Json::Parse(text);
    // JSON alone, without a result, still makes one wish to carry it.
    if (wishes.empty()) wishes.emplace_back();
    wishes.front().with = keys["with"].Text();
    wishes.front().extra = keys["extra"];
    wishes.front().notifications = keys["notifications"];
  }
  // New wishes replace the old ones, and "next" with only a slot clears them. A faulty line has
  // thrown before this and leaves them alone.
  _wishes[slot] = std::move(wishes);
}

const Slot& Game::GetSlot(std::string_view name) const {
  const auto slot = slots.find(name);
  if (slot == slots.end()) throw CommandError(WrongRequest, "Requested slot does not exist");
  return slot->second;
}

// Takes the first wish off the slot's queue. With "win free", a free spin may take the win, but
// "free" then stays in front, and holds up what is behind it, until a spin that isn't free.
Wish Game::TakeWish(const Slot& slot, bool free) {
  using enum Wish::Result;
  auto& wishes = _wishes[slot.name];
  if (wishes.empty()) return {};
  // A series of free spins runs on by itself: what starts one, and the like, waits for its end.
  const auto result = wishes.front().result;
  if (free && result != Any && result != Win && result != Lose && result != More) return {};
  const Wish wish = std::move(wishes.front());
  wishes.pop_front();
  return wish;
}

Json::Object Game::ProfileOf(const Player& player) const {
  Json::Object profile;
  for (const char* key :
       {"id", "uid", "exp", "money", "lastSlot", "lastActivityAt", "socials", "donate", "keysSilver",
        "keysGold", "isTester", "flagsForABTesting", "recommendedNetwork", "appsflyer_id"})
    if (const Json& value = player.record[key]; !value.IsNull()) profile[key] = value;

  const int level = player.Level();
  int64_t maxBet = 0;
  const bool isVipRoomOpen = player.record["vipRoom"]["isOpen"].Truth();
  for (const auto& [name, slot] : slots) {
    // Slots that open with the next level count already, since this is the bet that the level will
    // bring.
    if (slot.level > level + 1 || (slot.vip && !isVipRoomOpen)) continue;
    // The highest bet of all lines together: 100 on 20 lines is 2000. Both are widened first, so
    // that the product can't overflow an int.
    for (const int bet : slot.BetsAt(level + 1))
      maxBet = std::max(maxBet, int64_t(bet) * int64_t(slot.lines.size()));
  }
  profile["xExp"] = player.BoostersAt(_now);
  profile["level"] = level;
  profile["currentLevelExp"] = ExperienceAt(level);
  profile["nextLevelExp"] = ExperienceAt(level + 1);
  profile["nextLevelReward"] = RewardOfNewLevel(level + 1);
  profile["nextLevelMaxBet"] = maxBet;
  profile["nextLevelCollectionPacks"] = int(project != Project::Duskwater && level + 1 >= levelOfCollections);
  profile["nextLevelRewardFW"] = int(project == Project::Duskwater);
  if (project == Project::Cobbleton) quest_map::DescribeNextLevel(*this, player, profile);
  return profile;
}

Player Game::CreatePlayer(std::string_view device) {
  Player player = players.MakeNew(device, MakeSecret());
  if (project == Project::Duskwater) player.record.Remove("collectionPacks");  // there is no album to begin
  // The waiting settings go to the first player made, before the save. They are cleared only after
  // it, so a failed save keeps them for the next try.
  for (const Setting& setting : _firstSettings) player.Set(setting.path, setting.value);
  players.Save(player);
  _firstSettings.clear();
  return player;
}

std::string Game::MakeSecret() {
  constexpr std::string_view digits = "0123456789abcdefghijklmnopqrstuvwxyz";
  std::string secret;
  std::random_device source;
  std::uniform_int_distribution<size_t> any(0, digits.size() - 1);
  // 24 of 36 signs make about 124 bits. With a seed they come from the same generator as the
  // game's other draws, so each secret moves those on.
  for (int i = 0; i < 24; ++i) secret += _isRepeatable ? DrawFrom(random, digits) : digits[any(source)];
  return secret;
}

std::string Game::MakeSession(const Player& player) {
  // The mark brings its own dot. Token and device must be in the record before this call, and the
  // caller has to store the result there, or FindInSession won't know it.
  return player.Uid() + "." + MakeSecret() + MarkOfDevice(player);
}

}  // namespace backend
