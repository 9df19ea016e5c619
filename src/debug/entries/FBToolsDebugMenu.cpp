/*
 * Builds a menu that follows the state of the FB network: nothing without a network, then
 * Initialize, then LogIn, and with a valid session LogOut and the invitations. An invitation asks
 * the tester first, loads the friends, takes those invited longest ago, stores the new history on
 * the server and then sends. The network's state is read anew whenever the menu asks for its
 * items, and the history is loaded again for each run, so nothing is cached here.
 */
#include <algorithm>

#include "app/player/ServerKeyValuePreferences.h"
#include "app/services/ServiceProvider.h"
#include "debug/TestersMenu.h"
#include "engine/Answer.h"
#include "engine/World.h"
#include "framework/frame/CoroutineHelper.h"
#include "framework/log/Log.h"
#include "social/SocialNetworkManager.h"
#include "social/networks/SNBaseFriendsController.h"
#include "ui/windows/MessageBox.h"

namespace debug {

using namespace engine;
using namespace framework;
using namespace social;
namespace Log = framework::Log;
using app::ServiceProvider::serverKeyValueStorage;

namespace {

// When each friend was last invited, so that it isn't always the same ones. The server keeps it.
struct FriendHistory {
  std::string key;   // the friend's name
  int64_t when = 0;  // in seconds since 1970; 0 is never
  DESCRIBE(FriendHistory, (), key, when)
};
struct InviteFriendsHistoryDB {
  static constexpr const char* key = "fb_mass_invite";
  std::vector<FriendHistory> db;
  DESCRIBE(InviteFriendsHistoryDB, (), db)

  static InviteFriendsHistoryDB Load() {
    Log::Trace("GetPrewFriendsDB");
    const auto& values = serverKeyValueStorage->AllValues();
    // A missing key means that no history has been stored yet, and an empty one is the right
    // start.
    const auto found = values.find(key);
    if (found == values.end()) {
      Log::Trace("OnGetAllValues first.");
      return {};
    }
    Log::Trace("OnGetAllValues json:\n{0}", found->second);
    return JsonObject(found->second).ToObject<InviteFriendsHistoryDB>();
  }
  // A friend without an entry gives 0, which sorts before anyone who has a date.
  int64_t WhenInvited(const SNInviteFriend& who) const {
    const auto found = std::ranges::find(db, who.name, &FriendHistory::key);
    return found == db.end() ? 0 : found->when;
  }
  // Updates the entry in place or adds one, so a name has at most one. Friends who share a name
  // share its entry.
  void Note(const SNInviteFriend& who, int64_t when) {
    const auto found = std::ranges::find(db, who.name, &FriendHistory::key);
    if (found == db.end())
      db.push_back({who.name, when});
    else
      found->when = when;
  }
};

// Null when the manager or the network is missing, which GetChilds turns into an empty menu.
ISocialNetwork* FindNetwork() {
  const auto* const manager = SocialNetworkManager::Find();
  const auto* const found = manager ? manager->FindNetwork(app::SocialNetworkNames::FB) : nullptr;
  return found ? found->network.get() : nullptr;
}

// These are real people.
Task<bool> Ask(int count) {
  const Answer<int> answer;
  ui::MessageBox::Show(
      {"", "Invite up to " + std::to_string(count) + " real friends?", {"No", "Yes"}, answer.Success()});
  // The answer is the index of the pressed button, so 1 is "Yes".
  co_return (co_await answer) == 1;
}

// Expects a network with a valid session; GetChilds offers the action only then.
Task<> Invite(int count) {
  if (!co_await Ask(count)) co_return;
  Log::Trace("GetAllFBFriends");
  SNBaseFriendsController& controller = *FindNetwork()->FriendsController();
  co_await controller.LoadAllFriends();
  std::vector<SNInviteFriend> friends = controller.AllInviteFriends();
  Log::Trace("OnGetFriendsToInvite, count: {0}", friends.size());

  InviteFriendsHistoryDB history = InviteFriendsHistoryDB::Load();
  Log::Trace("Invite");
  // Friends with equal times keep the order the controller gave them. With times 500, 0, 0 and a
  // count of 2, the second and third are chosen.
  std::ranges::stable_sort(friends, {}, [&](const SNInviteFriend& who) { return history.WhenInvited(who); });
  // The minimum keeps resize from adding blank friends when there are fewer than count.
  friends.resize(std::min(friends.size(), size_t(count)));
  std::vector<std::string> tokens;
  for (const SNInviteFriend& who : friends) {
    history.Note(who, int64_t(World::Current().Now().utc));
    tokens.push_back(who.inviteToken);
  }
  Log::Trace("UpdateDB");
  // The invitations wait until the history is saved, so a friend counts as invited even if the
  // sending then fails.
  const Answer<> saved;
  serverKeyValueStorage->SetValue(history.key, JsonObject::FromObject(history).ToString(), saved.Success());
  co_await saved;
  co_await controller.InviteFriends(tokens, "Play with me!", "Velmora Slots — really amazing slots!");
}

Task<> LogIn(ISocialNetwork& network) {
  if (!co_await network.Login()) Log::Trace("Nobody has logged in");
}

Task<> Initialize(ISocialNetwork& network) { co_await network.Init(); }
Task<> LogOut(ISocialNetwork& network) { co_await network.Logout(); }

class FBToolsDebugMenu : public TestMenuItem {
 public:
  FBToolsDebugMenu() : TestMenuItem("FB Invite Tools") {}
  DebugMenuItems GetChilds() override {
    ISocialNetwork* const network = FindNetwork();
    if (!network) return {};
    if (!network->IsInitialized())
      return {Action("Initialize", [=] { CoroutineHelper::Start(Initialize(*network)); })};
    if (!network->IsSessionValid())
      return {Action("LogIn", [=] { CoroutineHelper::Start(LogIn(*network)); })};
    DebugMenuItems items{Action("LogOut", [=] { CoroutineHelper::Start(LogOut(*network)); })};
    for (const int count : {1, 2, 5, 10, 20, 50})
      items.push_back(Action("Invite " + std::to_string(count) + (count < 10 ? " Friend" : " Friends"),
                             [=] { CoroutineHelper::Start(Invite(count)); }));
    return items;
  }
};
const TestersEntry<FBToolsDebugMenu> entry;

}  // namespace

}  // namespace debug
