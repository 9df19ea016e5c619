/*
 * Plays a social network with people whom the local server knows. Initialize fetches them and
 * brings back the person remembered from an earlier run; LogIn lets the player pick one. Both go
 * through Enter, which makes the token that Ask and Invite require. Every public task first passes
 * Answers, where the phone's memory can make it fail, lag or hang. Ask then puts the same people
 * into the form of VK's or Facebook's replies.
 */
#include "PhoneNetwork.h"

#include "Phone.h"
#include "framework/texts/Locale.h"
#include "social/networks/VKNetwork.h"

namespace game {

using namespace engine;
using namespace social;
using framework::Json;
using framework::JsonArray;
using framework::JsonObject;

PhoneNetwork::PhoneNetwork(app::SocialNetworkNames network, std::string server)
    : _name(ToStringName(network)), _server(std::move(server)) {}

// False for an error.
Task<bool> PhoneNetwork::Answers(std::string what) {
  constexpr double slow = 8;
  // The setting for one thing wins over that for the whole network: with "vk" at "fail" and
  // "vk.login" at "ok", logging in works and the rest fails.
  const std::string trouble = Phone::Get(_name + "." + what, Phone::Get(_name));
  // The condition never comes true, so the caller waits for as long as its task lives.
  if (trouble == "silent") co_await Until([] { return false; });
  if (trouble == "slow") co_await Seconds(slow);
  co_return trouble != "fail";
}

Task<Json> PhoneNetwork::AskServer(std::string path, std::string body) {
  return Phone::AskServer(_server, std::move(path), std::move(body));
}

// The id of the one whom the player picks from the card; "" for nobody.
static Task<std::string> ChoosePerson(Phone::Card card, std::vector<JsonObject> people) {
  std::map<std::string, std::string> ids;
  for (const JsonObject& person : people) {
    card.buttons.push_back(person.GetString("first"));
    ids[card.buttons.back()] = person.GetString("id");
  }
  // Being last, this is also what the back key presses.
  card.buttons.emplace_back("Cancel");
  const std::string answer = co_await Phone::Show(card);
  // "Cancel" and "" have no entry unless a person bears that name, and the map then gives an empty
  // id.
  co_return ids[answer];
}

// --- The player

// The phone remembers who is logged in. The token comes anew each time, so that it lies nowhere.
Task<> PhoneNetwork::Initialize(std::vector<std::string>) {
  if (!co_await Answers("init")) co_return;
  // The people must be there before Enter, which looks the person up among them.
  _people = (co_await AskServer("people?network=" + _name)).AsArray();
  const std::string person = Phone::Get(_name + ".person");
  if (!person.empty()) co_await Enter(person);
  // Without people from the server the network stays uninitialized, even though the call ends
  // normally.
  _isInitialized = bool(_people);
}

Task<> PhoneNetwork::Enter(std::string person) {
  const Json reply =
      co_await AskServer("login", JsonObject{{"network", _name}, {"person", person}}.ToString());
  const JsonObject user = Find(person);
  // It takes both a good reply and a known person. Otherwise the token stays as it was, and
  // callers look at `_token` to learn how it went.
  if (reply.AsObject() && user)
    _token = {reply.AsObject().GetString("token"), person, user.GetString("email")};
}

Task<> PhoneNetwork::LogIn(std::vector<std::string>) {
  if (!co_await Answers("login") || _token) co_return;  // whoever is in has allowed all
  std::vector<JsonObject> players;
  for (const JsonObject& person : _people.AsObjects())
    if (person.Contains("email")) players.push_back(person);  // the others are friends only
  const std::string person = co_await ChoosePerson(
      {.title = framework::Locale::GetText("phone_" + _name), .pausesGame = true}, players);
  if (person.empty()) co_return;
  co_await Enter(person);
  // Remembered only once Enter has worked, so a failed log-in isn't tried again at the next start.
  if (_token) Phone::Set(_name + ".person", _token->userId);
}

Task<> PhoneNetwork::LogOut() {
  if (!co_await Answers("logout")) co_return;
  _token.reset();
  // An empty person makes the next Initialize skip Enter.
  Phone::Set(_name + ".person", "");
}

// --- Requests

Task<ISocialSdk::Reply> PhoneNetwork::Ask(Request request) {
  // The path is the key here, so `phone vk.users.get fail` spoils that request alone. This comes
  // before the check of the token, and so its error wins when nobody is logged in.
  if (!co_await Answers(request.path)) co_return Reply{.error = "The phone lets it fail", .code = 10};
  if (!_token) co_return Reply{.error = "Nobody is logged in", .code = 15};
  const auto& sent = request.parameters;
  // The server hears only of invitations. For VK, a request of another type gets the same answer
  // without that.
  if (request.path == "apps.sendRequest" && sent.at("type") == "invite")
    co_await TellOfInvitation(sent.at("user_id"));
  co_return Reply{.data = _name == "vk" ? AnswerAsVk(request) : AnswerAsFacebook(request)};
}

// Whoever is invited begins to play.
Task<> PhoneNetwork::TellOfInvitation(std::string person) {
  co_await AskServer(
      "invite",
      JsonObject{{"network", _name}, {"from", _token->userId}, {"to", JsonArray{person}}}.ToString());
}

JsonObject PhoneNetwork::Find(const std::string& person) const {
  for (const JsonObject& one : _people.AsObjects())
    if (one.GetString("id") == person) return one;
  return nullptr;
}

// Reads the token unchecked, so somebody must be logged in; Ask and Invite see to that first.
std::vector<JsonObject> PhoneNetwork::FriendsOfPlayer(bool whoPlay) const {
  std::vector<JsonObject> friends;
  for (const std::string& id : Find(_token->userId).GetStringArray("friends")) {
    const JsonObject person = Find(id);
    // Whoever has an account or is marked as playing counts as a player. The flag chooses between
    // these and the rest: a friend with neither comes up for false only. Ids that aren't among the
    // people are dropped.
    if (person && (person.Contains("account") || person.GetBoolean("plays")) == whoPlay)
      friends.push_back(person);
  }
  return friends;
}

std::string PhoneNetwork::PictureOf(const std::string& userId) const {
  return _server + "/people/" + userId + ".bmp";
}

Json PhoneNetwork::AnswerAsVk(const Request& request) const {
  const auto describe = [this](const JsonObject& person) {
    return JsonObject{
        {"id", person.GetString("id")},          {"first_name", person.GetString("first")},
        {"last_name", person.GetString("last")}, {"sex", person.GetInt("sex")},
        {"bdate", person.GetString("born")},     {"photo_100", PictureOf(person.GetString("id"))}};
  };
  if (request.path == "users.get") return JsonArray{describe(Find(_token->userId))};
  if (request.path == "account.getAppPermissions") {
    int all = 0;
    // Joins the bits of all permissions into one number, as values 2 and 4 would give 6, so that
    // none seems to be missing.
    for (const auto& permission : NamedValues(VKPermission())) all |= int(permission.value);
    return all;
  }
  // Any other path is answered with a plain 1, "apps.sendRequest" among them.
  if (request.path != "apps.getFriendsList") return 1;
  JsonArray items;
  // The type "request" lists friends who play already, any other type those who can still be
  // invited. Without "extended" the items are bare ids.
  for (const JsonObject& person : FriendsOfPlayer(request.parameters.at("type") == "request"))
    items.Add(request.parameters.contains("extended") ? Json(describe(person)) : person["id"]);
  return JsonObject{{"items", items}};
}

Json PhoneNetwork::AnswerAsFacebook(const Request& request) const {
  const JsonObject user = Find(_token->userId);
  if (request.path == "me")
    return JsonObject{{"id", _token->userId},
                      {"first_name", user.GetString("first")},
                      {"last_name", user.GetString("last")},
                      {"gender", user.GetInt("sex") == 1 ? "female" : "male"},
                      {"email", user.GetString("email")},
                      {"birthday", user.GetString("born")}};
  // A path that matches none of those below gets an empty list and a total of 0.
  JsonArray data;
  if (request.path == "me/permissions")
    for (const char* permission : {"public_profile", "email"})
      data.Add(JsonObject{{"permission", permission}, {"status", "granted"}});
  if (request.path == "me/friends")
    for (const JsonObject& person : FriendsOfPlayer(true))
      data.Add(JsonObject{{"id", person.GetString("id")}, {"installed", true}});
  // Counts what was put into the list, so friends who don't play are left out of the total, too.
  return JsonObject{{"data", data}, {"summary", JsonObject{{"total_count", data.Count()}}}};
}

// --- Dialogs

Task<std::vector<std::string>> PhoneNetwork::Invite(SNInviteParams invitation) {
  std::vector<std::string> invited;
  // The list is empty for trouble, for a missing log-in and for a cancelled card alike; otherwise
  // it holds one person.
  if (!co_await Answers("invite") || !_token) co_return invited;
  const std::string person = co_await ChoosePerson(
      {.title = invitation.postingTitle, .text = invitation.postingMessage}, FriendsOfPlayer(false));
  if (!person.empty()) {
    invited.push_back(person);
    co_await TellOfInvitation(person);
  }
  co_return invited;
}

Task<bool> PhoneNetwork::Share(SNPostData post) {
  if (!co_await Answers("share")) co_return false;
  const std::string answer =
      co_await Phone::Show({.title = post.caption, .text = post.description, .buttons = {"Share", "Cancel"}});
  // "Cancel", the back key and a card that gave "" all count as not shared.
  co_return answer == "Share";
}

}  // namespace game
