/*
 * Opens the settings with itself as the target of their buttons, and answers them with outside
 * pages, windows or calls to services. Optional services and features are looked up at the moment
 * of use, so a missing one hides its button or makes a press do nothing. Once the player is known,
 * network changes are raised as an event of the world and the news is asked for. Two small
 * components keep the menu's place up to date.
 */
#include "UIMenuController.h"

#include "IMenuFeature.h"
#include "SettingsWindow.h"
#include "app/accounts/IGameIdService.h"
#include "app/connection/CommandReply.h"
#include "app/connection/NetworkProblemByResponse.h"
#include "app/features/FeatureManagersContainer.h"
#include "app/player/User.h"
#include "app/services/SettingsPrefab.h"
#include "engine/World.h"
#include "engine/platform/Device.h"
#include "framework/device/Launchers.h"
#include "framework/frame/CoroutineHelper.h"
#include "ui/dialogs/DeleteUserWindow.h"
#include "ui/windows/MessageBox.h"
#include "ui/windows/WindowManager.h"

namespace ui {

using namespace engine;
using app::SocialNetworkNames;
using framework::URLUtil::OpenURL;
namespace ServiceProvider = app::ServiceProvider;

REGISTER(UIMenuController)

static const app::SlotGameUrls& Urls() { return *ServiceProvider::settings->gameUrls; }

// A feature that this build has, and that the server lets the player have.
template <class Feature>
static Feature* FindFeature() {
  auto* feature = app::FindPresenter<Feature>();
  return feature && feature->HasState() ? feature : nullptr;
}
// The feature is looked up again at the press. One that has lost its state since its button was
// shown gives false, and the settings stay open.
template <class Feature>
static bool TryShow() {
  auto* feature = FindFeature<Feature>();
  if (feature) feature->ShowWindow();
  return feature;
}

void UIMenuController::OnStart() { Run(FollowPlayer()); }

// The news request needs a known player, so it waits for the user. The subscription waits too, and
// network changes before that raise no event here.
Task<> UIMenuController::FollowPlayer() {
  co_await app::User::WaitForInitialization();
  if (auto* networks = ServiceProvider::socialNetworkManager.Find())
    _networkStateChange =
        networks->OnStateChange.Connect([this] { GetWorld().Raise(onSocialNetworkStateChange); });
  if (newsMarkerController) newsMarkerController->UpdateInfo();
}

// Passes the place as it is at the press. The manager may be null, which leaves the social panel
// hidden.
void UIMenuController::SwitchMenu() {
  SettingsWindow::Show({this, isLobby, isSlot, ServiceProvider::socialNetworkManager.Find()});
}

// A network that shows the game on its own page has no store to rate it in.
void UIMenuController::RateUs() {
  const auto* networks = ServiceProvider::socialNetworkManager.Find();
  // On the web with OK or VK as the default network nothing opens. On the web with another one, or
  // on Android, the rating page does.
  const bool isInNetwork = Device::Facts().platform == Platform::Web && networks &&
                           (networks->DefaultNetworkName() == SocialNetworkNames::OK ||
                            networks->DefaultNetworkName() == SocialNetworkNames::VK);
  if (!isInNetwork) OpenURL(Urls().RateUsUrl());
}

// A network problem is only logged, and the page opens without waiting for the server.
void UIMenuController::Support() {
  app::CommandReply::Tell(*ServiceProvider::serverConnection, "support.track", {}, nullptr,
                          app::NetworkProblemByResponse::LogError);
  OpenURL(Urls().SupportUrl());
}

int UIMenuController::FunPageNewsCount() const {
  return newsMarkerController ? newsMarkerController->FanPageNewsCount() : 0;
}
// The news controller has the first say. The community page opens only if there is no controller
// or it has nothing to show.
void UIMenuController::FunPage() {
  if (!newsMarkerController || !newsMarkerController->TryOpenFanPage()) OpenURL(Urls().FunPageUrl());
}
void UIMenuController::ToVkGames() { OpenURL(Urls().vkGamesUrl); }
void UIMenuController::ShowPrivacyPolicy() { OpenURL(Urls().PrivacyPolicy()); }

// The slot's display knows its machine.
void UIMenuController::ShowPayTable() { GetWorld().scenes.Active().CallTree("OpenPayTable"); }

// Started through CoroutineHelper and not Run, so it is not one of this component's own tasks.
void UIMenuController::LogOutFromSocialNetwork(SocialNetworkNames network) {
  if (auto* networks = ServiceProvider::socialNetworkManager.Find())
    framework::CoroutineHelper::Start(networks->Disconnect(network));
}

// The press only opens the dialog; the deletion is in the callback handed to it.
void UIMenuController::ShowDeleteUserWindow() {
  DeleteUserWindow::Show([] { ServiceProvider::userServices->DeleteUser(); });
}

bool UIMenuController::CanShowEmail() const { return FindFeature<IEmailFeature>(); }
bool UIMenuController::CanShowPromocode() const { return FindFeature<IPromocodeFeature>(); }
bool UIMenuController::OpenEmailWindow() { return TryShow<IEmailFeature>(); }
bool UIMenuController::OpenPromocodeWindow() { return TryShow<IPromocodeFeature>(); }

// One of the two permissions is enough, because ShowGameIdWindow has a window for either.
bool UIMenuController::CanShowGameId() const {
  const auto* gameId = ServiceProvider::gameId.Find();
  return gameId && (gameId->AllowedToGet() || gameId->AllowedToUse());
}

void UIMenuController::ShowGameIdWindow() {
  auto* gameId = ServiceProvider::gameId.Find();
  if (!gameId) return;
  // With both permissions the input window wins, and the player's own id is not requested.
  if (gameId->AllowedToUse()) {
    WindowManager::Current().TryCloseActiveWindow();
    WindowOf<WindowType::GameIdInputWindow>::Show();
  } else if (!_gameIdRequest.IsRunning()) {
    // A press during a running request is ignored, so that one request leads to one popup.
    _gameIdRequest = Run(ShowOwnGameId());
  }
}

Task<> UIMenuController::ShowOwnGameId() {
  app::GameIdResult result;
  try {
    result = co_await ServiceProvider::gameId->GetGameIdAsync();
  } catch (const std::exception& error) {
    // When the call throws, nothing is assigned to the result, so its success keeps the default
    // and the message box is chosen below.
    result.message = app::CommandReply::Explain(error.what());
  }
  if (result.success)
    WindowOf<WindowType::GameIdPopup, app::GameIdResult>::Show(result);
  else
    MessageBox::Tell("", result.message.empty() ? app::CommandReply::Explain("") : result.message);
}

namespace {

// Tells the menu where it stands, while its object is active.
class UIMenuPlace : public Component {
 public:
  Ref<UIMenuController> menuController;
  DESCRIBE(UIMenuPlace, (Component), menuController)
};

// The menu has to be set when this is enabled. On disabling it may be gone already, as when a
// scene is torn down, so it is checked there.
class UIMenuLobbyController : public UIMenuPlace {
 public:
  void OnEnable() override { menuController->isLobby = true; }
  void OnDisable() override {
    if (menuController) menuController->isLobby = false;
  }
  DESCRIBE(UIMenuLobbyController, (UIMenuPlace))
};

// This flag and isLobby are set apart from each other: both are true while both objects are
// active.
class UIMenuSlotController : public UIMenuPlace {
 public:
  void OnEnable() override { menuController->isSlot = true; }
  void OnDisable() override {
    if (menuController) menuController->isSlot = false;
  }
  DESCRIBE(UIMenuSlotController, (UIMenuPlace))
};

}  // namespace

REGISTER(UIMenuLobbyController)
REGISTER(UIMenuSlotController)

}  // namespace ui
