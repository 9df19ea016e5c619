/*
 * Plays a wheel of two turns, the first free and the second paid. Turn serves both and tells them
 * apart by _isNight: after the first it calls FallNight, which shows the new sums and offers the
 * paid turn, and after the second it closes the window.
 */
#include "WOFMiniGameWindow.h"

#include <algorithm>

#include "events/kit/EventWindow.h"
#include "ui/texts/TextRunnerExtension.h"

namespace events::mini_games {

using namespace engine;

REGISTER(MiniGameWOFWheelSector)
REGISTER_EVENT_WINDOW(WOFMiniGameWindow, "miniGames", MiniGameWindow::Try(WOF_MINI_GAME_ID))

void MiniGameWOFWheelSector::ShowData(int64_t coins, bool animate) {
  // The label counts from the sum it showed last, so _coins may change only afterwards. Without
  // animation both ends are equal and nothing counts.
  ui::TextRunnerExtension::AnimateWithLetters(coinsLabel, animate ? _coins : coins, coins);
  _coins = coins;
}

void WOFMiniGameWindow::Read(const framework::JsonObject& config) {
  const auto read = config.ToObject<WOFMiniGameConfig>();
  if (read.sectors.size() != sectors.size()) throw framework::ArgumentError("The wheel has other sectors");
  _now = read;
}

void WOFMiniGameWindow::Begin() {
  _isNight = false;
  wheelRotator->SetSectors(sectors.size());
  wheelRotator->Owner().transform.SetAngle(0);
  for (size_t i = 0; i < sectors.size(); ++i) sectors[i]->ShowData(_now.sectors[i], false);
  freeSpinButton->SetActive(true);
  vipSpinButton->SetActive(false);
  vipCurrencyView->Owner().SetActive(false);
}

// What is won is what the wheel showed while it turned; the answer tells already what it will show next.
Task<> WOFMiniGameWindow::Turn() {
  const Price price{_now.vipCurrency, _now.vipPrice};
  const std::vector<int64_t> shown = _now.sectors;
  if (_isNight && !CanPay(price, "WOF mini game")) co_return;
  if (!co_await Ask("makeStep", {{"data", nullptr}})) co_return;
  // Paid only once the request has succeeded; a refused one returns above and costs nothing.
  if (_isNight) Pay(price);
  closeButton->SetActive(false);
  // The sector comes from the answer, the sum from the copy made before it. If sector 2 showed 100
  // and is now worth 300, 100 is won.
  ExpectCoins(shown[size_t(_now.winSectorId)]);
  co_await wheelRotator->RotateToSector(_now.winSectorId);

  MiniGameWOFWheelSector& won = *sectors[size_t(_now.winSectorId)];
  won.animator->SetTrigger("Win");
  PlaySound(winSound);
  co_await Seconds(showWinAnimLength);
  co_await FlyCoins(won.coin);
  if (_isNight) co_return Close();
  co_await FallNight();
  closeButton->SetActive(true);
}

Task<> WOFMiniGameWindow::FallNight() {
  _isNight = true;
  PlaySound(switchSound);
  sky->SetTrigger("Night");
  freeSpinButton->SetActive(false);
  // Sectors change one after another: 12 of them take 0.6 seconds before the wait below begins.
  for (size_t i = 0; i < sectors.size(); ++i) {
    sectors[i]->animator->SetTrigger("Night");
    sectors[i]->ShowData(_now.sectors[i], true);
    co_await Seconds(0.05);
  }
  co_await Seconds(switchAnimLength);
  vipPriceView->Show(_now.vipCurrency, _now.vipPrice);
  vipCurrencyView->AssignItem(_now.vipCurrency);
  vipCurrencyView->Owner().SetActive(true);
  // Comes last, when the price and the currency are already in place.
  vipSpinButton->SetActive(true);
}

// Before the first turn nothing is lost: the wheel waits.
Task<> WOFMiniGameWindow::AskToLeave() {
  if (_isNight) {
    tryAgainWindow->ShowCoins(std::ranges::max(_now.sectors));
    if (co_await tryAgainWindow->Ask()) co_return;  // they stay
  }
  Close();
}

}  // namespace events::mini_games
