/*
 * Plays the respins with no choice by the player. MakeStepAfter starts the reels and asks the
 * server; ShowAnswer puts the new field into _data, stops the reels on it and either goes back to
 * MakeStepAfter or pays and finishes. _data always holds the last field received, and the view,
 * both panels and the final payment are fed from it.
 */
#include "LuckyChilliBonusGame.h"

#include <algorithm>

#include "LuckyChilliBonusIcon.h"
#include "LuckyChilliCoinsSpinParser.h"
#include "slot_machine/machine/SlotMachineExtension.h"
#include "ui/sound/AudioPlayer.h"

namespace themes::luckychilli {

REGISTER(LuckyChilliBonusGame)
REGISTER(LuckyChilliBonusGameChooser)

using View = LuckyChilliBonusView;

void LuckyChilliBonusGame::Prepare(const Data& data) {
  _data = LuckyChilliBonusData(data.Extra(), View::REEL_COUNT, View::REEL_SIZE);
  _spin = data.Parameters();
  stepsPanel->MoveToStep(_data.bonusSpins);
  jackpotPanel->Reset();
  jackpotPanel->CheckJackpot(_data.coins.CountJackpots());
}

// The field's reels are made when the room is seen for the first time.
void LuckyChilliBonusGame::StartGame() {
  jackpotPanel->ComeForward(true);
  view->ShowData(_data);
  Run(MakeStepAfter(waitBeforeFirstStep));
}

void LuckyChilliBonusGame::OnDisable() {
  // The panel may already be gone when the room is disabled.
  if (jackpotPanel) jackpotPanel->ComeForward(false);
  AskedBonusGame::OnDisable();
}

engine::Task<> LuckyChilliBonusGame::MakeStepAfter(double seconds) {
  co_await engine::Seconds(seconds);
  // The panel shows the try as spent while the reels still turn: with 3 left it goes to 2. _data
  // keeps its own count until the answer replaces it.
  stepsPanel->MoveToStep(_data.bonusSpins - 1);
  view->StartSpin();
  Ask(turnAgain);
}

engine::Task<> LuckyChilliBonusGame::ShowAnswer(int, framework::JsonObject answer) {
  constexpr int allSpins = 3;
  const auto extra = answer.GetObject("extra");
  if (!extra) throw framework::FormatError("Wrong bonus game data");
  _data = LuckyChilliBonusData(extra, View::REEL_COUNT, View::REEL_SIZE);
  const auto intrigues = extra.GetArray("luckyChilli.intrigueIcons");
  co_await view->StopSpin(_data, intrigues ? app::ExtraSpinActionsParserExtension::GetLocations(intrigues)
                                           : std::vector<app::ItemLocation>());
  jackpotPanel->CheckJackpot(_data.coins.CountJackpots());
  // A try without a coin lowers the count, from 3 to 2 for instance, so a full count after a spin
  // means that it was refilled.
  if (_data.bonusSpins == allSpins) {  // a coin has landed
    stepsPanel->MoveToStep(allSpins);
    co_await engine::Seconds(stepsPanel->changeStateAnimLenght);
  }
  if (_data.bonusSpins > 0) co_return co_await MakeStepAfter(waitBeforeNextSpin);

  // The payment is watched to its end first; only then do the slot's reels change and the game
  // finish.
  co_await Run(ShowReward());
  UpdateStateInSlot();
  const int64_t coins = answer.GetInt64("coins");
  // Within free spins the coins also join the win shown for the spin. There may be no spin
  // parameters at all, hence the first test.
  if (_spin && _spin->IsFreeSpin())
    dynamic_cast<slot_machine::SlotMachineDriver&>(*_slotMachine).GetUI().AddSpinWin(coins);
  FinishGame(coins);
}

engine::Task<> LuckyChilliBonusGame::ShowReward() {
  stepsPanel->SwitchToMoney();
  co_await engine::Seconds(waitBeforeCoinsFly);
  // A copy, so that sorting leaves the order in _data alone.
  auto coins = _data.coins.all;
  std::ranges::sort(coins, {}, [](const auto& coin) {
    // Reel by reel and down each one: reel 0, row 2 pays before reel 1, row 0.
    return std::pair(coin.location.reelNumber, coin.location.windowPos);
  });
  for (const auto& [location, iconId, value] : coins) {
    // Crowns bring nothing here; they pay together through the jackpot below.
    if (iconId != BONUS_ICON_ID) continue;
    // Not awaited: the next coin sets off after waitBetweenCoinsFly, while this one may still be
    // in the air.
    Run(FlyCoins(view->GetReelPosition(location), value));
    if (const auto icon = view->GetItem(location)->GameObject().Get<LuckyChilliBonusIcon>()) icon->GoToDark();
    co_await engine::Seconds(waitBetweenCoinsFly);
  }
  if (jackpotPanel->WillBeJackpot()) {
    co_await view->PlayJackpotIcons();
    jackpotPanel->ShowJackpot();
    co_await engine::Seconds(waitBeforeJackpotCoins);
    Run(FlyCoins(jackpotPanel->GetActiveLabelPosition(), jackpotPanel->GetJackpotReward()));
    co_await engine::Seconds(waitAfterJackpot);
  }
  co_await engine::Seconds(waitBeforeCoinsHide);
  ui::AudioPlayer::PlayOneShot(bonusGameEndSound);
  view->AnimateIconsToLight();
}

engine::Task<> LuckyChilliBonusGame::FlyCoins(engine::Vector3 from, int64_t coins) {
  ui::AudioPlayer::PlayOneShot(coinsFlySound);
  co_await rewardAnimator->StartRewardAnimationFX(flyingCoin, from, stepsPanel->GetRewardPosition());
  // The sum grows only when the coin has arrived.
  stepsPanel->AddCoins(coins);
}

// The reels show the field as the game has left it.
void LuckyChilliBonusGame::UpdateStateInSlot() const {
  namespace Machine = slot_machine::SlotMachineExtension;
  for (int reel = 0; reel < int(View::REEL_COUNT); ++reel)
    for (int row = 0; row < int(View::REEL_SIZE); ++row) {
      const app::ItemLocation cell(reel, row);
      // An icon taller than one row is broken into small wilds first, since the next step replaces
      // single cells.
      if (const auto icon = _slotMachine->GetItem(cell); icon->ItemHeight() > 1)
        Machine::ReplaceBigIconWithSmall(*_slotMachine, Machine::GetItemLocation(*_slotMachine, icon),
                                         WILD_ICON_SMALL);
      Machine::ReplaceItem(*_slotMachine, cell, _data.visibleState[size_t(reel)][size_t(row)]);
    }
  // Comes after the loop, because the numbers belong on the icons that it has just put in place.
  LuckyChilliCoinsSpinParser::ShowCoins(*_slotMachine, _data.coins);
}

}  // namespace themes::luckychilli
