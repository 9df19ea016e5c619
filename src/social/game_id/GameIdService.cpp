/*
 * Keeps what the server allows the player to do with codes, and gets, uses, rewards and offers
 * them. AskForStatus fills _status, on which the permissions, the waiting reward and the offers
 * depend; until then nothing is allowed. A user who is initialized anew clears the code and the
 * status and starts the question again. Encourage checks whether an offer is due and leaves the
 * rest to ShowPromo, which gets the code through GetGameIdAsync. The background work runs in
 * _tasks.
 */
#include "GameIdService.h"

#include <algorithm>

#include "GameIdGenerator.h"
#include "GameIdWindows.h"
#include "app/connection/AskServer.h"
#include "app/player/ServerKeyValuePreferences.h"
#include "app/player/UserServices.h"
#include "app/services/ServiceInitializer.h"
#include "app/services/SlotGlobalEvents.h"
#include "engine/World.h"
#include "engine/platform/Preferences.h"
#include "framework/log/Log.h"
#include "lobby/StartTurns.h"
#include "social/GoOnAs.h"
#include "social/SocialNetworkManager.h"
#include "ui/dialogs/ThanksWindow.h"
#include "ui/windows/WindowManager.h"

namespace social {

using namespace app;
using namespace engine;
using framework::JsonObject;
using ServiceProvider::userServices;

static const ServiceInitializer gameIdInitializer(ServiceProvider::gameId,
                                                  Needs(ServiceProvider::userServices,
                                                        ServiceProvider::serverConnection,
                                                        ServiceProvider::serverKeyValueStorage,
                                                        ServiceProvider::globalEvents),
                                                  [](auto...) { return std::make_shared<GameIdService>(); });

// Holds one reference for each world, so Find() gives the service of the current one.
static const PerWorld<Ref<GameIdService>> current;
GameIdService* GameIdService::Find() { return current->Get(); }

// --- The status

GameIdService::GameIdService() {
  *current = this;
  const auto ask = [this](const SlotUserProfile&) {
    // The kept code belongs to the account before. The running question is stopped too, or its
    // late answer could be taken for the new account's.
    _gameId = {};
    _asking.Stop();
    _asking = _tasks.Run(AskForStatus());
  };
  _connections += userServices->OnUserInitialized.Connect(ask);  // another account
  _connections += userServices->OnGetPromosFinished.Connect([this](const GetPromosFinishedData& data) {
    if (data.eventId != "no_coins") Encourage(data.eventId, nullptr);  // that one comes in place of a spin
  });
  _asking = _tasks.Run(AskForStatus());
  _tasks.Run(PayWaitingReward());
}

// The game goes on without until the server answers.
Task<> GameIdService::AskForStatus() {
  constexpr double secondsToNextTry = 30;
  _status.reset();
  while (!_status) {
    try {
      _status = co_await AskServer(
          "gameId.status", {}, +[](const JsonObject& reply) { return reply.ToObject<GameIdStatus>(); });
    } catch (const std::exception& error) {
      framework::Log::Error("[GameId] There is no status: {0}", error.what());
    }
    // The wait stands outside the handler because C++ allows no co_await inside a catch block.
    if (!_status) co_await Seconds(secondsToNextTry);
  }
}

// --- Codes

static GameIdResult ReadGameId(const JsonObject& reply) {
  GameIdResult result{.success = reply.GetBoolean("success"),
                      .gameId = reply.GetString("gameId"),
                      .timeLeft = {},
                      .reward = reply.GetInt64("reward"),
                      .message = reply.GetString("message")};
  // Without a positive "expiresIn" there is no timeLeft, and GetGameIdAsync then asks the server
  // at each call instead of using the kept code.
  if (const double seconds = reply.GetDouble("expiresIn", -1); seconds > 0) result.timeLeft = seconds;
  return result;
}

Task<GameIdResult> GameIdService::GetGameIdAsync() {
  if (!AllowedToGet()) throw framework::InvalidOperationError("Not allowed to get game id");
  const bool isValid = _gameId.success && _gameId.timeLeft && _gameId.timeLeft->Left() > 0;
  // If the question throws, the assignment doesn't happen and _gameId stays as it was.
  if (!isValid) _gameId = co_await AskServer("gameId.get", {}, ReadGameId);
  co_return _gameId;
}

namespace {

// Goes along with OnUserLoggedIn after a code was used, to tell listeners that no real network is
// behind this log-in.
class NoNetwork : public ISocialNetworkLight {
  bool IsRealNetwork() const override { return false; }
};

}  // namespace

// Whoever is logged in there has the account that was left. The player would think that this one is safe.
static Task<> LeaveNetwork() {
  const Ref<SocialNetworkManager> networks = SocialNetworkManager::Find();
  if (!networks) co_return;
  const SocialNetworkNames network = networks->DefaultNetworkName();
  if (networks->IsLoggedInTo(network)) co_await networks->LogOutAsync(network);
  // Raised even if nobody was logged in, so that views of the log-in are drawn anew.
  World::Current().Raise(networks->OnStateChange);
}

Task<> GameIdService::UseGameIdAsync(std::string gameId) {
  if (!AllowedToUse()) throw framework::InvalidOperationError("Not allowed to use game id");
  if (!GameIdGenerator::IsValid(gameId)) throw framework::ArgumentError("Invalid game id", "gameId");
  struct Account {
    std::string uid, token;
  };
  const Account account = co_await AskServer(
      "gameId.useId", {{"gameId", gameId}}, +[](const JsonObject& reply) {
        // The server's own message becomes the error that the caller of UseGameIdAsync gets.
        if (!reply.GetBoolean("success")) throw framework::Error(reply.GetString("message"));
        return Account{reply.GetString("userId"), reply.GetString("token")};
      });
  // The order matters. If the server refuses the code or this step throws, nothing below runs: the
  // device isn't marked and the network stays logged in.
  co_await GoOnAs(account.uid, account.token);
  GameIdWasUsedLocally::SetUsedLocally();
  World::Current().Raise(ServiceProvider::globalEvents->OnUserLoggedIn, NoNetwork());
  co_await LeaveNetwork();
}

Task<> GameIdService::PayWaitingReward() {
  co_await Until([this] { return _status && ui::WindowManager::Current().CanOpenWindows(); });
  // Set to zero before the server is asked, so a second call with the same status finds nothing to
  // claim.
  if (std::exchange(_status->availableReward, 0) < 1) co_return;
  int64_t reward = 0;
  try {
    reward = co_await AskServer(
        Change("gameId.claimReward"), {},
        +[](const JsonObject& reply) { return reply.GetBoolean("success") ? reply.GetInt64("reward") : 0; });
  } catch (const std::exception&) {
    // The server may have paid although its answer never came, so the user data is loaded again
    // before the error goes on.
    userServices->RefreshUserData();  // only the answer may be lost
    throw;
  }
  if (reward > 0)
    co_await ui::ThanksWindow::ShowAsync({.coins = reward, .onArrival = userServices->ExpectMoney(reward)});
}

// --- Offers

// The server keeps when the player has seen the last one.
constexpr auto lastPromo = "gameIdPromoLastShowTime";
static int64_t Now() { return int64_t(World::Current().Now().utc); }

static bool CanShowPromo() {
  constexpr int64_t day = 24 * 3600;
  const auto& values = ServiceProvider::serverKeyValueStorage->AllValues();
  const auto value = values.find(lastPromo);
  // A missing value and one that is no number both count as 0, which means that no offer was shown
  // yet.
  const int64_t last = value == values.end() ? 0 : ToInteger(value->second).value_or(0);
  // The distance counts in both directions. If the last time lies 48 hours in the future, the
  // offer may still be shown, and the new time replaces the wrong one.
  return last == 0 || std::abs(Now() - last) > day;  // the device's clock may have been far ahead
}

void GameIdService::Encourage(const std::string& eventId, std::function<void()> next) {
  // AllowedToGet() must come first: it makes sure that there is a status before the next
  // conditions read it.
  const bool isWanted = AllowedToGet() && _status->allowedToEncouragement &&
                        std::ranges::count(_status->encourageAtEvents, eventId) > 0;
  if (isWanted && CanShowPromo())
    _tasks.Run(ShowPromo(eventId == "login", std::move(next)));
  else
    Fire(next);
}

Task<> GameIdService::ShowPromo(bool isAtStart, std::function<void()> next) {
  // At log-in the offer waits for its turn among the other guests of the start. Without a turn,
  // next is called and no code is asked for.
  if (isAtStart && !co_await lobby::TakeTurnAtStart(lobby::StartGuest::Offer)) co_return Fire(next);
  GameIdResult gameId;
  try {
    gameId = co_await GetGameIdAsync();
  } catch (const std::exception& error) {
    framework::Log::Error("[GameId] There is no code: {0}", error.what());
  }
  if (!gameId.success || !CanShowPromo()) co_return Fire(next);  // another event may have shown it
  // From here the window has next, so it isn't fired here as well. The time is stored only now, so
  // an offer that failed earlier doesn't use up the day.
  GameIdPromoWindow::Show(gameId, next);
  ServiceProvider::serverKeyValueStorage->SetValue(lastPromo, std::to_string(Now()));
}

// --- The device

constexpr auto wasUsed = "GameIdWasUsedLocally";

static void SetWasUsed(int value) {
  // Only the value 1 counts as used; Reset writes 0 over it.
  Preferences::SetInteger(wasUsed, value);
  Preferences::Save();
}
bool GameIdWasUsedLocally::WasUsedLocally() { return Preferences::GetInteger(wasUsed) == 1; }
void GameIdWasUsedLocally::SetUsedLocally() { SetWasUsed(1); }
void GameIdWasUsedLocally::Reset() { SetWasUsed(0); }

}  // namespace social
