/*
 * Keeps the player's profile in step with the server while the game changes it on its own. Each
 * change raises _version, and a reply is taken over only if the number is still the one from when
 * it was asked for; otherwise the question is asked again. New profiles pass through
 * UpdateUserData, which picks the event to raise. Replies also wait while somebody holds profiles
 * back. A change of account empties the profile and the slots, enters the new session and loads
 * everything anew.
 */
#include "UserServices.h"

#include <fmt/format.h>

#include "app/services/AskUntilAnswered.h"
#include "app/services/DeploymentSettings.h"
#include "app/services/ICoroutineService.h"
#include "app/services/ServiceInitializer.h"
#include "app/services/SettingsPrefab.h"
#include "app/services/SlotGlobalEvents.h"
#include "engine/World.h"
#include "engine/platform/Device.h"
#include "framework/log/Log.h"
#include "framework/texts/StringUtils.h"
#include "framework/values/Digest.h"
#include "framework/values/Errors.h"

namespace app {

using framework::ArgumentError;
using framework::Log::Trace;

std::string GetPromosFinishedData::ToString() const {
  return fmt::format("GetPromosFinishedData {{ EventId = {}, PromoWindowWasQueued = {}, ExtraData = {} }}",
                     eventId, promoWindowWasQueued ? "True" : "False", extraData);
}

// The parameters without names aren't used: they are listed so that those services are there
// first.
static const ServiceInitializer userServicesInitializer(
    ServiceProvider::userServices,
    Needs(ServiceProvider::userInfo, ServiceProvider::projectType, ServiceProvider::coroutineService,
          ServiceProvider::globalEvents, ServiceProvider::serverConnection, ServiceProvider::clientInfo,
          ServiceProvider::availableSlotsInfo),
    [](engine::Ref<UserInfo>, ProjectType, engine::Ref<ICoroutineService>, engine::Ref<SlotGlobalEvents>,
       engine::Ref<IServerConnection> connection, engine::Ref<ClientInfo> client,
       engine::Ref<IGetAvailableSlotsEx> slots) static->engine::Task<std::shared_ptr<UserServices>> {
      const auto services = std::make_shared<UserServices>(connection, client, slots);
      // The service is handed out only with a profile, so those that need it can read one from the
      // start.
      co_await services->LoadProfile();
      co_return services;
    });

static const ServiceInitializer userProfileInitializer(ServiceProvider::userProfile,
                                                       Needs(ServiceProvider::userServices),
                                                       [](const engine::Ref<UserServices>& services) {
                                                         return std::make_shared<UserProfileHolder>(services);
                                                       });

UserServices::UserServices(engine::Ref<IServerConnection> connection, engine::Ref<ClientInfo> client,
                           engine::Ref<IGetAvailableSlotsEx> availableSlots)
    : _connection(connection),
      _client(client),
      _availableSlots(std::move(availableSlots)),
      _userCommands(connection, client),
      _getUserProfile(connection) {
  // This runs beside everything else and waits for the first profile by itself.
  _tasks.Run(ReportAppsflyerId());
}

engine::Task<> UserServices::LoadProfile() {
  const auto ask = [this](std::function<void(Profile)> onSuccess, OnError onError) {
    Trace("Request user data loop.");
    _getUserProfile.GetUserProfile(std::move(onSuccess), std::move(onError));
  };
  Profile profile;
  uint64_t version;
  do {
    // The number is taken anew for each question. If coins change from 1000 to 900 while the
    // answer is on its way, the numbers differ and the loop asks once more.
    version = _version;
    profile = co_await AskUntilAnswered<Profile>(_connection, "Request user data", ask);
    // The wait comes before the comparison, so that changes made during it count as well.
    co_await UntilReleased();
  } while (version != _version);
  Trace("Request user data success.");
  UpdateUserData(profile);
}

engine::TaskHandle UserServices::RefreshUserData() {
  ++_version;  // a reply that is on its way comes too early
  // One loop serves all callers: if it is running, the raised number makes it ask again, and a
  // second loop would only double the questions.
  if (!_refresh.IsRunning()) _refresh = _tasks.Run(LoadProfile());
  return _refresh;
}

// Once the service that knows where the player came from has told it, the server hears of it, too.
engine::Task<> UserServices::ReportAppsflyerId() {
  using framework::StringUtils::IsEmptyOrZero;
  co_await engine::Until([this] { return _userData != nullptr; });
  // The server knows the id already, so there is nothing to tell.
  if (!IsEmptyOrZero(_userData->appsflyerId)) co_return;
  co_await engine::Until(
      [this] { return !IsEmptyOrZero(_client->AppsflyerId()) && _connection->IsSessionInitialized(); });
  CommandReply::Send(*_connection, "user.setData", {{"appsflyer_id", _client->AppsflyerId()}}, nullptr,
                     nullptr);
}

int64_t UserServices::Money() const { return CurrentProfile().money; }
const SlotUserProfile& UserServices::CurrentProfile() const {
  if (!_userData) throw framework::InvalidOperationError("There is no user profile yet");
  return *_userData;
}

// Without a profile the answer is no, even if a spin has been noted.
bool UserServices::HasSpun() const { return _userData && (_hasJustSpun || _userData->exp > 0); }

void UserServices::NoteSpin() {
  ++_version;  // a profile that is on its way doesn't know of it
  _hasJustSpun = true;
  ExpectWin();
}

void UserServices::RequestUserData(std::function<void()> complete, OnError error) {
  // The number is kept from the moment of asking, to be compared in TakeOver when the reply is
  // there.
  const auto update = [this, complete, error, version = _version](Profile profile) {
    _tasks.Run(TakeOver(std::move(profile), version, complete, error));
  };
  const auto fail = [error](const std::string& message) {
    framework::Log::Error(message);
    CommandReply::Deliver(error, message);
  };
  _getUserProfile.GetUserProfile(engine::IfAlive(this, update), fail);
}

engine::Task<> UserServices::TakeOver(Profile profile, uint64_t version, std::function<void()> complete,
                                      OnError error) {
  // Only after the wait is it clear whether the profile is still the newest.
  co_await UntilReleased();
  if (version == _version)
    UpdateUserData(std::move(profile));
  else if (_refresh.IsRunning())
    co_await _refresh;  // it has asked later
  else
    co_return RequestUserData(complete, error);
  // A repeated question takes the callback along and leaves above, so it is told once, after a
  // profile that is up to date.
  CommandReply::Deliver(complete);
}

std::shared_ptr<void> UserServices::HoldProfiles() {
  // All holders share one object, and profiles are let through when the last of them drops it. The
  // char has no meaning; it only gives them something to count.
  std::shared_ptr<void> hold = _hold.lock();
  if (!hold) _hold = hold = std::make_shared<char>();
  return hold;
}
engine::Task<> UserServices::UntilReleased() const {
  // This is also true when nobody has ever held profiles, so there is then nothing to wait for.
  co_await engine::Until([this] { return _hold.expired(); });
}

// A subscriber may replace the profile.
static void Raise(const engine::Event<const SlotUserProfile&>& event, UserServices::Profile profile) {
  // The pointer was taken by value, so the profile lives until the last subscriber returns, even
  // if one of them puts another in its place.
  engine::World::Current().Raise(event, *profile);
}

void UserServices::UpdateUserData(Profile profile) {
  if (!profile) throw framework::ArgumentNullError("slotUserProfile");
  // This stops profiles that don't pass the comparison of numbers, too. Without a left account the
  // comparison is false for every id.
  if (profile->id == _leftAccount) return Trace("A late profile of the last account");
  // The new profile is in place before any event, so a subscriber that reads UserData sees the
  // same one as it is given.
  const Profile previous = std::exchange(_userData, profile);
  _cameAmidChange = _connection->IsChanging();
  // Otherwise the new profile decides: with no experience in it, HasSpun is false again.
  _hasJustSpun = _hasJustSpun && previous && _cameAmidChange;  // the spin may still be on its way
  // Replies to questions asked before this profile came are now out of date.
  ++_version;
  // A new level opens slots, wherever the player has reached it.
  if (previous && previous->level != profile->level) _availableSlots->ClearData();
  if (!previous)
    Raise(OnUserInitialized, profile);
  else
    Raise(previous->id == profile->id ? OnUserDataChanged : OnUserChanged, profile);
  Raise(OnUserProfile, profile);
}

void UserServices::UpdateBoosters(const SlotUserProfile& newer) {
  // Boosters of another player must not end up in this profile.
  if (!_userData || _userData->id != newer.id) return;
  ++_version;
  _userData->TakeBoostersOf(newer);
  Raise(OnUserDataChanged, _userData);
}

void UserServices::IncreaseMoney(int64_t value) {
  Trace("IncreaseMoney {0}", value);
  // With no profile there is nothing to add to; the first one brings its own amount.
  if (!_userData) return;
  ++_version;
  _userData->IncreaseMoney(value);
  Raise(OnUserDataChanged, _userData);
}

void UserServices::DecreaseMoney(int64_t value) {
  if (!_userData) return;
  ++_version;
  _userData->DecreaseMoney(value);
  Raise(OnUserDataChanged, _userData);
}

std::function<void()> UserServices::ExpectMoney(int64_t value) {
  ++_version;  // a profile that is on its way may lack them
  // IncreaseMoney changes the profile in place, so another pointer means that a newer one came.
  // With 1000 shown and 300 expected, the call gives 1300; if a profile with 1600 came in between,
  // it stays at 1600. Keeping the old pointer also ensures that no new profile can take its
  // address.
  return engine::IfAlive(this, [=, this, shown = _userData, mayHaveThem = _cameAmidChange] {
    if (_userData != shown) return;
    if (mayHaveThem)
      RefreshUserData();
    else
      IncreaseMoney(value);
  });
}

void UserServices::ReceiveWin(int64_t value) {
  // The mark isn't cleared, so several wins after one ExpectWin add up until a new profile comes.
  if (_userData == _beforeWin)
    IncreaseMoney(value);
  else
    RefreshUserData();
}

void UserServices::UpdateUserSlots() {
  const auto update = [this](const IGetAvailableSlotsEx::Data& data) { UpdateUserSlots(*data); };
  _availableSlots->GetAvailableSlots(engine::IfAlive(this, update),
                                     [](const std::string& error) { framework::Log::Error(error); });
}

void UserServices::UpdateUserSlots(const AvailableSlotsData& availableSlots) {
  // Slots that are there are updated in place, so pointers from Slots() stay good until the
  // account changes.
  if (_userSlots)
    _userSlots->UpdateAvailableSlots(availableSlots);
  else
    _userSlots.emplace(availableSlots);
  engine::World::Current().Raise(OnUserSlots, *_userSlots);
}

void UserServices::UpdateUserIdAndTokenAsync(const std::string& userId, const std::string& token,
                                             std::function<void(Profile)> onSuccess, OnError onError) {
  if (userId.empty()) throw ArgumentError("Value cannot be null or empty.", "userId");
  if (token.empty()) throw ArgumentError("Value cannot be null or empty.", "token");
  // The shared user checks this as well, but only once a session has been started; here it fails
  // before the server is asked.
  if (userId == _client->User()->UserId()) throw ArgumentError("Setting up same user as before", "newUid");
  // A separate object carries the new credentials, since the shared one must stay as it is until
  // the server agrees.
  const auto account = std::make_shared<const UserInfo>(userId, token);
  const auto enter = [=, this](const std::string& sid) {
    if (CommandReply::Succeeds([&] { EnterAccount(*account, sid); }, onError))
      _tasks.Run(LoadAccount(onSuccess));
  };
  _userCommands.StartSession(*account, engine::IfAlive(this, enter), onError);
}

void UserServices::EnterAccount(const UserInfo& account, const std::string& sid) {
  // The shared object is rewritten, not replaced, so whoever keeps it sees the new player.
  const std::shared_ptr<UserInfo> user = _client->User();
  user->SetupNewCredentials(account.UserId(), account.Token());
  _client->SetUser(user);
  // This must be read before the profile is dropped in the next line.
  _leftAccount = _userData ? std::optional(_userData->id) : std::nullopt;
  _userData = nullptr;
  // Replies still on their way were asked for by the old player and no longer match.
  ++_version;
  _userSlots.reset();
  _connection->SetupUserIdentifier(account.UserId());
  _userCommands.EnterSession(account, sid);
}

engine::Task<> UserServices::LoadAccount(std::function<void(Profile)> onSuccess) {
  std::vector<engine::TaskHandle> loads;
  // Subscribers put their tasks into the list during this call, so it is complete when the loop
  // below starts.
  engine::World::Current().Raise(_client->User()->OnAccountChanged, loads);
  for (const engine::TaskHandle& load : loads) co_await load;
  co_await LoadProfile();
  co_await LoadSlots();
  // Success is told last, when profile and slots belong to the new player.
  engine::Fire(onSuccess, _userData);
}

engine::Task<> UserServices::LoadSlots() {
  using Data = IGetAvailableSlotsEx::Data;
  const auto ask = [this](std::function<void(Data)> onSuccess, OnError onError) {
    _availableSlots->GetAvailableSlots(std::move(onSuccess), std::move(onError));
  };
  UpdateUserSlots(*co_await AskUntilAnswered<Data>(_connection, "Request slots", ask));
}

void UserServices::DeleteUser() const {
  // With no profile this throws, and no page is opened.
  const std::string id = std::to_string(CurrentProfile().id);
  const std::string proof = framework::Digest::MD5(id + DeploymentSettings::Current().accountDeletionKey);
  engine::Device::OpenAddress(ServiceProvider::settings->gameUrls->DeleteUserUrl() + id + "&token=" + proof);
}

}  // namespace app
