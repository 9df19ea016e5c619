/*
 * Asks for an invitation to another game when the lobby starts, shows it in a window and tells the
 * server what the player did with it. Begin fetches the config and opens the window when its turn
 * comes. Fill then reports "show"; PressBtn opens the link and reports "link", with the coins
 * collected on that second report if there are some.
 */
#include "CrossPromoWindow.h"

#include "app/connection/NetworkProblemByResponse.h"
#include "app/services/ISlotGameInterface.h"
#include "engine/Answer.h"
#include "engine/Finally.h"
#include "framework/device/Launchers.h"
#include "lobby/StartTurns.h"
#include "lobby/hud/MainUI.h"
#include "ui/FeaturePlace.h"
#include "ui/rewards/CollectReward.h"
#include "ui/texts/Number.h"

namespace social {

using namespace engine;
using app::NetworkProblemByResponse::LogError;
using app::ServiceProvider::slotGameInterface;

REGISTER(CrossPromoController)
static const ui::PartOfPlace crossPromo("Lobby", "lobby/cross-promo");
REGISTER_WINDOW(CrossPromoWindow,
                CrossPromoWindow::Show(std::make_shared<ICrossPromoConfig>(ICrossPromoConfig{
                    "", "There is another game from us: grow a garden of your own!", 1000, ""})))

static ICrossPromoFeature& Server() { return slotGameInterface->Get<ICrossPromoFeature>(); }

void CrossPromoWindow::Fill(const std::shared_ptr<ICrossPromoConfig>& promo) {
  Server().Track("show", nullptr, LogError);
  messageLabel->SetText(promo->message);
  rewardView->SetActive(promo->reward > 0);
  rewardLabel->SetText(ui::Number(promo->reward));
  imageView->SetAddress(promo->image);
  button->SetUsable(true);
}

void CrossPromoWindow::PressBtn() {
  const std::shared_ptr<ICrossPromoConfig> promo = Opened();
  // Goes first so that a second press can't claim again; Fill makes the button usable at the next
  // opening.
  button->SetUsable(false);
  framework::URLUtil::OpenURL(promo->link);
  if (promo->reward <= 0) {
    Server().Track("link", nullptr, LogError);
    return Close();
  }
  // The coins are handed on only when the server has accepted "link". Its reply names no amount,
  // so the amount comes from the config, which the captured pointer keeps alive.
  const auto claim = [promo](const auto& onSuccess, const auto& onError) {
    Server().Track(
        "link",
        [=] {
          onSuccess({{app::ResourceType::Coins, promo->reward}});
        },
        onError);
  };
  ui::CollectReward(button->Owner(), claim, [close = ClosesThis()](bool) { close(); });
}

Task<> CrossPromoController::Begin() {
  static const PerWorld<bool> wasShown;
  // Runs on every way out, early co_return included. The Ref is checked because the controller may
  // be gone by then.
  const Finally end([link = Ref<CrossPromoController>(this)] {
    if (link) link->_inProgress = false;
  });
  if (*wasShown) co_return;
  const auto display = GetWorld().scenes.Active().Find<lobby::MainUI>();
  if (display && display->tutorialElement && display->tutorialElement->CanStartTutorial()) co_return;

  const Answer<std::shared_ptr<ICrossPromoConfig>> answer;
  Server().GetConfig(answer.Success(), answer.Failure());
  const auto promo = co_await answer;
  // Two layers: the outer one is empty when the request failed, the inner pointer is null when
  // there is no invitation. Neither sets wasShown, so the next lobby asks again.
  if (!promo) co_return LogError(answer.Error());
  if (!*promo || !(*promo)->canAutoShowWindow) co_return;
  *wasShown = true;
  // Cleared before the wait for a turn; left to the guard above, InProgress would stay true until
  // that wait is over.
  _inProgress = false;
  if (co_await lobby::TakeTurnAtStart(lobby::StartGuest::Game)) CrossPromoWindow::Show(*promo);
}

}  // namespace social
