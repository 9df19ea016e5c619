#include "SlotsLogIn.h"

#include "GoOnAs.h"
#include "LoginState.h"
#include "MergeWindow.h"
#include "SocialCommands.h"
#include "SocialNetworkManager.h"
#include "app/connection/CommandReply.h"
#include "app/player/UserCommands.h"
#include "app/player/UserServices.h"
#include "app/services/GlobalComponents.h"
#include "engine/Finally.h"
#include "framework/frame/CoroutineHelper.h"
#include "framework/log/Log.h"
#include "framework/texts/Locale.h"
#include "networks/SNBaseFriendsController.h"
#include "ui/windows/MessageBox.h"

namespace social {

using namespace app;
using namespace engine;
using framework::Log::Trace;
using ServiceProvider::clientInfo;
using ServiceProvider::serverConnection;
using ServiceProvider::userServices;

namespace {

enum class SelectedUserAction { LoginAsNewUser, CreateNewUserAndLoginAgain, LoginAsOldUserAndLoginAgain };
DESCRIBE_ENUM(SelectedUserAction, LoginAsNewUser, CreateNewUserAndLoginAgain, LoginAsOldUserAndLoginAgain)

// One log-in on its way.
class SlotsLogInController {
 public:
  explicit SlotsLogInController(SocialNetworkNames network) : _network(network) {}

  Task<> Login();
  // The player has what they had before, and can try again.
  Task<> GiveUp();

  bool isLoggedIn = false;
  LoginReward reward;
  bool IsNewUser() const { return _leftAccount.has_value(); }

 private:
  struct Account {
    std::string uid, token;
  };

  Task<> Decide();
  Task<std::optional<SelectedUserAction>> SelectAction(SocialStatus status);
  Task<> LoginAsNewUser();
  Task<> CreateNewUser();

  const SocialNetworkNames _network;
  UserSocialCredentials _credentials;
  SNUserData _user;
  std::optional<Account> _leftAccount;  // for a new player
};

// Gives what went wrong; nothing when all went well. A reset of the game, which takes the networks with it,
// ends any step, and nothing is wrong then.
Task<std::string> TryTo(Task<> step, std::string failure = "Login error") {
  const Ref<SocialNetworkManager> networks = SocialNetworkManager::Find();
  try {
    co_await step;
    co_return "";
  } catch (const std::exception& error) {
    constexpr auto line = "[SlotsLogInController] {0}: {1}";
    if (networks)
      framework::Log::Error(line, failure, error.what());
    else
      Trace(line, failure, error.what());
    co_return error.what();
  }
}

// There are none while the game begins anew.
SocialNetworkManager& Networks() {
  if (auto* networks = SocialNetworkManager::Find()) return *networks;
  throw framework::InvalidOperationError("The game has no networks yet");
}
SocialNetworkInitializer& Find(SocialNetworkNames network) {
  if (auto* found = Networks().FindNetwork(network)) return *found;
  throw framework::InvalidOperationError("The game hasn't got this network");
}

Task<> SlotsLogInController::Login() {
  const auto token = co_await Networks().LoginAsync(_network);
  if (Find(_network).HasFailed()) throw framework::Error("The network doesn't answer");
  if (!token) co_return Trace("[SlotsLogInController] LoginAsync {0} token is null", NameOf(_network));
  _user = Find(_network).UserData().value_or(SNUserData());
  if (_user.id.empty()) throw framework::InvalidOperationError("User data is not loaded.");
  _credentials = {_network, _user.id, *token};
  co_await Decide();
}

Task<> SlotsLogInController::Decide() {
  constexpr int mostSteps = 3;  // to a new player, from there to the one who has this network, and in
  for (int step = 0; step < mostSteps && !isLoggedIn; ++step) {
    const SocialStatus status = co_await SocialCommands::GetStatus(_credentials);
    const auto action = co_await SelectAction(status);
    if (!action) co_return;
    Trace("[SlotsLogInController] Selected action: {0}", NameOf(*action));
    switch (*action) {
      case SelectedUserAction::LoginAsNewUser:
        co_await LoginAsNewUser();
        break;
      case SelectedUserAction::CreateNewUserAndLoginAgain:
        co_await CreateNewUser();
        break;
      case SelectedUserAction::LoginAsOldUserAndLoginAgain:
        co_await GoOnAs(status.boundToOtherUser->uid, status.boundToOtherUser->token);
        _leftAccount.reset();
        isLoggedIn = userServices->CurrentProfile().socialNetworkArgs.IsLoggedInToSocialNetwork(_network);
    }
  }
}

ProgressInfo ProgressOf(const SlotUserProfile& profile, std::optional<SocialNetworkNames> network) {
  return {.socialNetwork = ToSocialNetwork(network),
          .userId = profile.uid,
          .money = profile.money,
          .level = int(profile.level),
          .lastVisit = profile.lastActivityAt,
          .exp = profile.exp,
          .donate = profile.donate};
}

// Nothing when the player doesn't want to decide.
Task<std::optional<SelectedUserAction>> SlotsLogInController::SelectAction(SocialStatus status) {
  using enum SelectedUserAction;
  const SlotUserProfile player = userServices->CurrentProfile();
  if (status.hasOtherSocialAccount) co_return CreateNewUserAndLoginAgain;
  if (!status.boundToOtherUser || status.boundToOtherUser->uid == player.uid) co_return LoginAsNewUser;
  if (player.socialNetworkArgs.IsRegisteredInSocialNetwork(_network)) co_return LoginAsOldUserAndLoginAgain;
  const ProgressInfo current = ProgressOf(player, {});
  const auto chosen =
      co_await MergeWindow::ChooseBetweenAccounts(ProgressOf(*status.boundToOtherUser, _network), current);
  if (!chosen) co_return std::nullopt;
  co_return *chosen == current ? LoginAsNewUser : LoginAsOldUserAndLoginAgain;
}

Task<> SlotsLogInController::LoginAsNewUser() {
  Trace("[SlotsLogInController] LoginAsNewUser to {0} started", NameOf(_network));
  reward.coins = co_await SocialCommands::Login(_credentials, _user);
  reward.onArrival = userServices->ExpectMoney(reward.coins);
  isLoggedIn = true;
  if (const auto& player = userServices->UserData()) player->socialNetworkArgs.isLoggedIn[_network] = true;
  Trace("[SlotsLogInController] LoginAsNewUser to {0} finished with reward {1}", NameOf(_network),
        reward.coins);
}

// The old player is left only once the server has made the new one.
Task<> SlotsLogInController::CreateNewUser() {
  const UserCommands commands(&*serverConnection, &*clientInfo);
  const Answer<std::shared_ptr<UserInfo>> answer;
  commands.CreateUser(answer.Success(), answer.Failure());
  const auto user = co_await answer;
  if (!user) throw framework::Error("There is no new player: " + answer.Error());
  const Account old{clientInfo->User()->UserId(), clientInfo->User()->Token()};
  co_await GoOnAs((*user)->UserId(), (*user)->Token());
  _leftAccount = old;
}

// The server may be away for a moment: the way back is worth some patience.
Task<> SlotsLogInController::GiveUp() {
  constexpr int mostTries = 10;
  constexpr double secondsToNextTry = 2;
  co_await userServices.WaitForInitialization();  // a reset of the game may be what ended the log-in
  for (int i = 0; _leftAccount && i < mostTries; ++i) {
    if (i > 0) co_await Seconds(secondsToNextTry);
    const std::string error = co_await TryTo(GoOnAs(_leftAccount->uid, _leftAccount->token));
    if (error.empty()) _leftAccount.reset();
  }
  userServices->RefreshUserData();  // coins may have been booked without the game's hearing of it
  co_await TryTo(SlotsLogIn::LogOut(_network));
}

Task<> CountFriends(SocialNetworkNames network) {
  auto* friends = Find(network).network->FriendsController();
  if (!friends) co_return;
  co_await friends->LoadAllFriends();
  co_await SocialCommands::UpdateFriends(ToStringName(network), friends->AllInstalledFriends());
}

// The server counts friends who play. It can do without when the network doesn't tell.
Task<> ReportFriends(SocialNetworkNames network) {
  co_await TryTo(CountFriends(network), "The friends can't be counted");
}

// The new player starts like any other. Ends when the game is there again.
Task<> BeginAnew() {
  const auto isReset = std::make_shared<bool>(false);
  const Connection reset = GlobalComponents::OnReset().Connect([isReset] { *isReset = true; });
  GlobalComponents::ResetGame();
  co_await Until([isReset] { return *isReset; });
  co_await NextFrame();
  co_await ServiceProvider::WaitForInitialization();
}

}  // namespace

static const PerWorld<bool> isLoggingIn;

Task<LoginReward> SlotsLogIn::Login(SocialNetworkNames network) {
  if (Find(network).IsLoggedIn() || std::exchange(*isLoggingIn, true)) co_return LoginReward();
  const Finally end([] { *isLoggingIn = false; });
  LoginState::MarkAsStarted(network);
  SlotsLogInController controller(network);
  const std::string error = co_await TryTo(controller.Login());
  if (!controller.isLoggedIn) co_await controller.GiveUp();
  if (controller.isLoggedIn) LoginState::MarkAsFinished(network);
  if (controller.IsNewUser()) co_await BeginAnew();
  const SocialNetworkManager& networks = Networks();
  World::Current().Raise(networks.OnStateChange);
  if (!error.empty())
    ui::MessageBox::Show({framework::Locale::GetText("connect_title"),
                          CommandReply::Explain(error, "connect_failed"),
                          {framework::Locale::GetText("ok")},
                          nullptr,
                          true});
  if (!controller.isLoggedIn) co_return LoginReward();
  if (const auto* found = networks.FindNetwork(network)) {  // a new player may be offered others
    World::Current().Raise(ServiceProvider::globalEvents->OnUserLoggedIn, *found->network);
    framework::CoroutineHelper::Start(ReportFriends(network));
  }
  co_return controller.reward;
}

Task<> SlotsLogIn::LogOut(SocialNetworkNames network) {
  Trace("[SlotsLogInController] LogOut {0}", NameOf(network));
  LoginState::MarkAsStarted(network);  // until both the network and the server have heard of it
  co_await Networks().LogOutAsync(network);
  co_await SocialCommands::Logout(network);
  if (!Networks().IsLoggedInTo(network)) LoginState::MarkAsFinished(network);
  const auto& player = userServices->UserData();  // none while another account is on its way
  if (player && player->socialNetworkArgs.IsRegisteredInSocialNetwork(network))
    player->socialNetworkArgs.isLoggedIn[network] = false;
}

}  // namespace social
