#pragma once

#include <functional>
#include <memory>
#include <optional>
#include <string>

#include "ClientInfo.h"
#include "GetUserProfileCommand.h"
#include "UserCommands.h"
#include "UserSlots.h"

namespace app {

// A check for offers to the player has ended.
struct GetPromosFinishedData {
  std::string eventId;
  bool promoWindowWasQueued = false;
  std::string extraData;

  bool operator==(const GetPromosFinishedData&) const = default;
  std::string ToString() const;
};

// Owns what the game knows of its player: the profile with the coins, and the slot machines they may play.
// Replies bring newer profiles; between two of them the game itself changes the coins.
class UserServices : public engine::Object {
 public:
  using Profile = std::shared_ptr<SlotUserProfile>;
  using OnError = CommandReply::OnError;

  UserServices(engine::Ref<IServerConnection> connection, engine::Ref<ClientInfo> client,
               engine::Ref<IGetAvailableSlotsEx> availableSlots);

  engine::Task<> LoadProfile();  // asks until the server answers

  // No profile before the first reply, and while the account changes.
  const Profile& UserData() const { return _userData; }
  const SlotUserProfile& CurrentProfile() const;  // an error when there is none
  int64_t Money() const;
  // The number changes whenever the profile has changed: a reply to an earlier question may not know of that.
  uint64_t Version() const { return _version; }
  void RequestUserData(std::function<void()> complete = nullptr, OnError error = nullptr);
  // For when the server knows better than the game: asks until it answers.
  engine::TaskHandle RefreshUserData();
  void UpdateUserData(Profile profile);
  // While reels turn, the server's profile knows already what they will win: it waits as long as the result
  // lives.
  std::shared_ptr<void> HoldProfiles();
  // Only what multiplies the experience: coins and level stay as they are shown, for a spin may be under way.
  void UpdateBoosters(const SlotUserProfile& newer);
  // Whether the player has ever spun. The profile tells of a spin that began here only later.
  bool HasSpun() const;
  void NoteSpin();
  void IncreaseMoney(int64_t value);
  void DecreaseMoney(int64_t value);
  // For coins that the server has booked and the player is yet to see arrive: they fly, or wait behind a
  // button. Their arrival is told by calling the result; a profile that came meanwhile has them already. One
  // that has overtaken the answer may have them, or not: then the server is asked once they have arrived.
  std::function<void()> ExpectMoney(int64_t value);
  // For what a spin has won, or a pick after it. A profile that came since ExpectWin may have that already:
  // then the server is asked.
  void ExpectWin() { _beforeWin = _userData; }
  void ReceiveWin(int64_t value);

  UserSlots* Slots() { return _userSlots ? &*_userSlots : nullptr; }  // none before the lobby asks
  void UpdateUserSlots();
  void UpdateUserSlots(const AvailableSlotsData& availableSlots);

  // Goes on as another player. If the server refuses, the old one stays.
  void UpdateUserIdAndTokenAsync(const std::string& userId, const std::string& token,
                                 std::function<void(Profile)> onSuccess, OnError onError);
  // Opens the page on which players delete their account.
  void DeleteUser() const;

  // Whether the free wheel of fortune opens by itself.
  bool ShowFreeWOF() const { return _showFreeWof && _userData && !_userData->lastPlayedSlot.empty(); }
  void SetShowWOF(bool value) { _showFreeWof = value; }

  // Each new profile is the first, the same player's or another player's. Then all hear of it.
  engine::Event<const SlotUserProfile&> OnUserInitialized;
  engine::Event<const SlotUserProfile&> OnUserDataChanged;  // also when only the coins change
  engine::Event<const SlotUserProfile&> OnUserChanged;
  engine::Event<const SlotUserProfile&> OnUserProfile;

  engine::Event<const UserSlots&> OnUserSlots;
  engine::Event<const GetPromosFinishedData&> OnGetPromosFinished;

 private:
  engine::Task<> TakeOver(Profile profile, uint64_t version, std::function<void()> complete, OnError error);
  engine::Task<> UntilReleased() const;
  engine::Task<> LoadSlots();
  engine::Task<> ReportAppsflyerId();
  void EnterAccount(const UserInfo& account, const std::string& sid);
  engine::Task<> LoadAccount(std::function<void(Profile)> onSuccess);

  engine::Ref<IServerConnection> _connection;
  engine::Ref<ClientInfo> _client;
  engine::Ref<IGetAvailableSlotsEx> _availableSlots;
  const UserCommands _userCommands;
  const GetUserProfileCommand _getUserProfile;
  Profile _userData, _beforeWin;
  bool _cameAmidChange = false;         // the profile
  bool _hasJustSpun = false;            // since it came
  std::optional<int64_t> _leftAccount;  // the player before the last change, whose late replies count no more
  uint64_t _version = 0;
  std::weak_ptr<void> _hold;
  engine::TaskHandle _refresh;
  std::optional<UserSlots> _userSlots;
  bool _showFreeWof = true;
  engine::Tasks _tasks;
};

// The player's profile, for services that only read it.
class UserProfileHolder : public engine::Object {
 public:
  explicit UserProfileHolder(engine::Ref<UserServices> userServices)
      : _userServices(std::move(userServices)) {}
  const SlotUserProfile& UserProfile() const { return _userServices->CurrentProfile(); }

 private:
  engine::Ref<UserServices> _userServices;
};

namespace ServiceProvider {
inline constexpr Service<UserProfileHolder> userProfile{"userProfile"};
}

}  // namespace app
