/*
 * Shows what is in the piggy bank and sells it. Fill connects to changes of the pig, purchases and
 * cards; Update then closes the window, asks for a newer config or loads the look, whose content
 * ShowContent wires up. A tap on the price runs Break, which checks the pig, buys it, plays the
 * animations and closes. Meanwhile _isBreaking keeps updates from replacing the content.
 */
#include "PigBonusWindow.h"

#include "app/player/UserServices.h"
#include "app/shop/IPurchases.h"
#include "engine/Answer.h"
#include "engine/UntilOrAfter.h"
#include "framework/texts/Locale.h"
#include "framework/texts/LocaleExtension.h"
#include "ui/flights/ResourcesAnimationManager.h"
#include "ui/texts/Number.h"

namespace commerce {

using framework::Locale;
using framework::LocaleExtension::GetText;

REGISTER(PigBonusWindowContent)
REGISTER_WINDOW(PigBonusWindow, PigBonusWindow::Show())

void PigBonusWindowContent::ShowData(const IPigBonusConfigResult& config) {
  const auto& locale = Locale::CurrentLocale();
  const auto& shop = app::IPurchases::Current();
  const app::BankCard* const card = shop.FindProduct(config.ProductToBuy());
  // Only a sale adds the card's coins: 5000 in the pig and 2000 on the card make a reward of 7000
  // and the label +2000.
  const int64_t more = config.Sale() && card ? card->coins : 0;
  _reward = config.bonusMoney + more;
  lockObject->SetActive(false);
  loadingObject->SetActive(false);
  moneyLabel->SetText(ui::Number(config.bonusMoney));
  if (aditionalMoneyLabel) aditionalMoneyLabel->SetText("+" + ui::Number(more));
  hintLabel->SetText(GetText(
      locale, "hint_piggy_bank",
      {{"moneyboxPercent", ui::Decimal(config.betPerc)}, {"moneyboxLimitMoney", ui::Number(config.limit)}}));
  buyBtn->SetActive(card);
  if (card) priceLabel->SetText(app::GetPriceString(*card));
  // A pig worth 9.99 that sells for 4.99 shows the sign; at an equal price it stays hidden.
  dolarSign->SetActive(card && card->localizedPriceValue < config.dolarMoney);
  dolarSignLabel->SetText(app::GetPriceString(config.dolarMoney));
  if (timer && config.Sale())
    timer->StartTimer(config.Sale()->endIn, engine::IfAlive(this, [this] { Close(); }));
}

void PigBonusWindow::Fill(const ui::Nothing&) {
  _isBreaking = false;
  _changes += PigBonusPresenter::Current().OnStateChanged.Connect([this](const auto&) { Update(); });
  _changes += app::IPurchases::Current().OnPurchaseSuccess.Connect([this](const auto&) { Update(); });
  _changes += app::IPurchases::Current().OnCardsChanged.Connect([this] {
    if (_content && !_isBreaking) _content->ShowData(*PigBonusPresenter::Current().GetState());
  });
  Update();
}

// After a purchase there may be another pig. Nothing is sold before the server has told of it.
void PigBonusWindow::Update() {
  if (_isBreaking) return;
  PigBonusPresenter& pig = PigBonusPresenter::Current();
  const auto& config = pig.GetState();
  if (!config) return Close();
  place->SetActive(!pig.IsOld());
  loading->SetActive(true);
  if (pig.IsOld()) return pig.RequestConfig();  // in a slot nobody else does
  _look->Show(
      *config, [this](engine::SceneObject& view) { ShowContent(*view.Get<PigBonusWindowContent>()); },
      engine::IfAlive(this, [this] { Close(); }));
}

void PigBonusWindow::ShowContent(PigBonusWindowContent& content) {
  loading->SetActive(false);
  _content = &content;
  content.close = engine::IfAlive(this, [this] { Close(); });
  content.openPig = engine::IfAlive(this, [this] { Run(Break()); });
  // An unchanged look hands back the same view, whose animator may still stand where it was left.
  content.pigAnimator->Rebind();
  content.ShowData(*PigBonusPresenter::Current().GetState());
}

// For who is back after a while the pig may be another one. Their tap waits until the server has told, and
// counts where it is still the one that they have seen.
engine::Task<bool> PigBonusWindow::IsStillThere(std::string product, int64_t coins) {
  constexpr double patience = 5;
  PigBonusPresenter& pig = PigBonusPresenter::Current();
  if (pig.IsOld()) pig.RequestConfig();
  // Without an answer in five seconds the pig is still old, so the result is false and Break
  // doesn't go on to Buy.
  co_await engine::UntilOrAfter(patience, [&pig] { return !pig.IsOld(); });
  const auto& now = pig.GetState();
  co_return !pig.IsOld() && now && now->ProductToBuy() == product && now->bonusMoney == coins;
}

engine::Task<> PigBonusWindow::Break() {
  // Copies the shared pointer: a config that arrives during the waits replaces the state, but the
  // product and coins compared must stay those of the tap.
  const auto config = PigBonusPresenter::Current().GetState();
  const std::string product = config->ProductToBuy();
  _isBreaking = true;
  _content->lockObject->SetActive(true);
  _content->loadingObject->SetActive(true);
  const bool isBought = co_await IsStillThere(product, config->bonusMoney) &&
                        co_await app::IPurchases::Current().Buy(product, "pig_bonus_window", "PigBonusWindow",
                                                                false, config->bonusMoney);
  if (!isBought) {
    // Cleared first, or Update would return at once and leave the content locked.
    _isBreaking = false;
    co_return Update();
  }
  _content->loadingObject->SetActive(false);

  // Kept in a member so that OnClosed can still run it if the window closes during the break
  // animation.
  _arrive = app::ServiceProvider::userServices->ExpectMoney(_content->GetReward());
  _content->pigAnimator->SetTrigger("hit");
  co_await engine::Seconds(_content->breakAnimationLength);
  const engine::Answer<> landed;
  // Emptying the member hands the callback over to the flight, so OnClosed finds nothing left and
  // the coins don't arrive twice.
  const auto land = [arrive = std::exchange(_arrive, nullptr), landed = landed.Success()] {
    arrive();
    landed();
  };
  ui::ResourcesAnimationManager::PlayAnimation(ui::ESlotResources::Money, _content->moneyLabel->Owner(),
                                               land);
  co_await landed;
  Close();
}

// The coins are the player's, whether or not they watch.
void PigBonusWindow::OnClosed() {
  engine::Fire(std::exchange(_arrive, nullptr));
  _changes.Clear();
}

}  // namespace commerce
