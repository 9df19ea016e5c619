/*
 * Runs the log-in as a coroutine apart from the window, so that closing the window doesn't end it.
 * Connect starts ConnectAndClose, which waits for ConnectAndThank and then closes the window if it
 * is still there. ConnectAndThank waits for the reward, calls back, and opens the thanks only when
 * there are coins to thank with.
 */
#include "ConnectSocNetworkWindow.h"

#include "framework/frame/CoroutineHelper.h"
#include "framework/texts/Locale.h"
#include "ui/menu/NetworksForTrial.h"
#include "ui/windows/MessageBox.h"
#include "ui/windows/WindowManager.h"
#include "ui/windows/WindowService.h"

namespace ui {

using namespace engine;
using app::SocialNetworkNames;
using framework::Locale;

REGISTER_WINDOW(ConnectSocNetworkWindow,
                ConnectSocNetworkWindow::Show({&NetworksForTrial::Current(), nullptr}))

Task<> ConnectSocNetworkWindow::ShowAsync() {
  const Answer answer;
  auto* networks = app::ServiceProvider::socialNetworkManager.Find();
  // With no manager, or with no network allowed, a message takes the place of an empty window.
  if (!networks || networks->AllowedToLogIn().empty())
    co_return MessageBox::Tell(Locale::GetText("connect_title"), Locale::GetText("connect_failed"));
  // One answer serves both callbacks, so ShowAsync ends with whichever comes first, the log-in or
  // the closing.
  Show({networks, answer.Success()}, answer.Success());
  co_await answer;
}

void ConnectSocNetworkWindow::Fill(const ConnectSocNetworkWindowInfo& info) {
  ShowOnly(info.socialNetworkManager->AllowedToLogIn(), socialNetworkObjects);
  for (const auto& layout : layouts) layout->Reposition();
  // A log-in begun earlier may still run when the window opens again. The progress then shows at
  // once in place of the networks.
  ShowProgress(_connecting.IsRunning());
}

void ConnectSocNetworkWindow::ShowProgress(bool isConnecting) {
  for (const auto& layout : layouts) layout->Owner().SetActive(!isConnecting);
  if (progress) progress->SetActive(isConnecting);
}

static Task<> LogIn(Ref<app::ISocialNetworkManager> networks, SocialNetworkNames network,
                    std::function<void(app::LoginReward reward)> onSuccess) {
  onSuccess(co_await networks->Connect(network));
}

Task<> ConnectSocNetworkWindow::ConnectAndThank(Ref<app::ISocialNetworkManager> networks,
                                                SocialNetworkNames network, std::function<void()> completed) {
  const Answer<app::LoginReward> answer;
  framework::CoroutineHelper::Start(LogIn(networks, network, answer.Success()));
  // An answer without a value becomes a default reward, so completed is fired after a failed
  // log-in as well.
  const app::LoginReward reward = (co_await answer).value_or(app::LoginReward());
  Fire(completed);
  if (reward.coins < 1) co_return;
  // This wait comes after completed, so the caller isn't held up while windows can't open.
  co_await Until([] { return WindowManager::Current().TakesRequests(); });
  if (WindowManager::Current().IsWindowRegistered(WindowType::ThanksWindow))
    co_await WindowOf<WindowType::ThanksWindow, ThanksWindowInfo>::ShowAsync(
        {.coins = reward.coins, .onArrival = reward.onArrival});
}

// Whoever has begun to log in may close the window meanwhile; the log-in goes on.
static Task<> ConnectAndClose(Ref<ConnectSocNetworkWindow> window, ConnectSocNetworkWindowInfo info,
                              SocialNetworkNames network) {
  co_await ConnectSocNetworkWindow::ConnectAndThank(info.socialNetworkManager, network, info.completed);
  if (window) window->Close();
}

void ConnectSocNetworkWindow::Connect(SocialNetworkNames network) {
  ShowProgress(true);
  // A press during a running log-in only shows the progress again and starts no second one.
  if (!_connecting.IsRunning())
    _connecting = framework::CoroutineHelper::Start(ConnectAndClose(this, Opened(), network));
}

}  // namespace ui
