/*
 * Runs a social network's work through its SDK as commands of one executor. Public calls such as
 * Login hand an inner task to Execute and turn a missing result into false, nothing or an empty
 * list. Who is logged in is read from the SDK's token whenever it is needed, so no copy here can
 * go stale.
 */
#include "SnBaseNetwork.h"

#include <algorithm>

#include "framework/log/Log.h"

namespace social {

using namespace engine;

SnBaseNetwork::SnBaseNetwork(ISocialSdk& sdk, SNCommandPermissions permissions)
    : _sdk(&sdk), _permissions(std::move(permissions)) {}

std::optional<std::string> SnBaseNetwork::AccessToken() const {
  const auto token = _sdk->CurrentToken();
  return token ? std::optional(token->text) : std::nullopt;
}
std::string SnBaseNetwork::UserId() const {
  return _sdk->CurrentToken().value_or(ISocialSdk::Token()).userId;
}

Task<bool> SnBaseNetwork::Init() {
  if (IsInitialized()) co_return true;
  co_return (co_await _executor.Execute(Initialize())).value_or(false);
}
Task<bool> SnBaseNetwork::Initialize() {
  co_await _sdk->Initialize(_permissions.init.value_or(std::vector<std::string>()));
  // The return value is read from the SDK afterwards, so a session that turns out to be dead
  // doesn't make Init fail.
  if (IsInitialized() && IsSessionValid()) co_await CheckSession();
  co_return IsInitialized();
}

Task<std::optional<std::string>> SnBaseNetwork::Login() {
  if (IsSessionValid()) co_return AccessToken();
  // Execute wraps a result that is itself optional. Here value_or removes the outer layer, so a
  // command without a result and a log-in without a token look the same to the caller.
  co_return (co_await _executor.Execute(LogIn())).value_or(std::nullopt);
}
Task<std::optional<std::string>> SnBaseNetwork::LogIn() {
  co_await _sdk->LogIn(_permissions.login.value_or(std::vector<std::string>()));
  co_return AccessToken();
}

Task<bool> SnBaseNetwork::Logout() { co_return (co_await _executor.Execute(LogOut())).value_or(false); }
Task<bool> SnBaseNetwork::LogOut() {
  co_await _sdk->LogOut();
  co_return !IsSessionValid();
}

Task<std::optional<SNUserData>> SnBaseNetwork::LoadUserData() {
  co_return (co_await _executor.Execute(GetUserInfo())).value_or(std::nullopt);
}

Task<std::vector<SNFriendData>> SnBaseNetwork::GetFriendsData() {
  co_return (co_await _executor.Execute(LoadFriendsData())).value_or(std::vector<SNFriendData>());
}

Task<bool> SnBaseNetwork::MakePost(SNPostData post) {
  // Must be queued before the post, so that the player is asked first.
  _executor.Add(Permit(_permissions.makePost));
  co_return (co_await _executor.Execute(Post(post))).value_or(false);
}
Task<bool> SnBaseNetwork::Post(SNPostData post) {
  if (post.userID.empty()) post.userID = UserId();
  co_return co_await _sdk->Share(post);
}

Task<> SnBaseNetwork::Permit(SNCommandPermissions::Names names) {
  if (!names || !IsSessionValid()) co_return;
  const std::set<std::string> granted = co_await GetPermissions();
  const auto isGranted = [&](const std::string& name) { return granted.contains(name); };
  // One missing name is enough to ask, and LogIn then gets the whole list. With FRIENDS granted
  // and WALL needed, it is called with WALL. An empty set, which a failed query may also give,
  // always asks.
  if (granted.empty() || !std::ranges::all_of(*names, isGranted)) co_await _sdk->LogIn(*names);
}

void SnBaseNetwork::Reset() {
  _executor.ClearAllCommands();
  _friends.ResetFriends();
}

Task<framework::Json> SnBaseNetwork::Ask(std::string path, std::map<std::string, std::string> parameters) {
  const ISocialSdk::Reply reply = co_await _sdk->Ask({.path = path, .parameters = parameters});
  // The error text decides about success; the code only chooses how loudly a failure is logged.
  if (reply.error.empty()) co_return reply.data;
  if (IsEverydayError(reply.code))
    framework::Log::Trace("[{0}] {1}: {2}", Name(), path, reply.error);
  else
    framework::Log::Error("[{0}] {1}: {2} {3}", Name(), path, reply.code, reply.error);
  co_return framework::Json();
}

}  // namespace social
