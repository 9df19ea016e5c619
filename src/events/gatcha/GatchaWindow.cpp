/*
 * Shows the puzzle event and plays out, step by step, what the server has ready for the player.
 * Update starts Play unless it is running; PlayAll takes the newest state in each round, animates
 * new parts and lets PlayNext spin the wheel, claim a puzzle or claim the chest, in that order.
 * Meanwhile _isPlaying keeps out a second run and new purchases.
 */
#include "GatchaWindow.h"

#include <algorithm>

#include "app/shop/IPurchases.h"
#include "framework/log/Log.h"
#include "framework/texts/Locale.h"
#include "ui/windows/WindowManager.h"

namespace events::gatcha {

using namespace engine;
using framework::Locale;

REGISTER_EVENT_WINDOW(GatchaWindow, "gatcha", GatchaWindow::Open())
static const AddEvent<GatchaEvent> gatcha(1, {.configuration = "eventGatcha.configuration",
                                              .bundle = "gatcha/",
                                              .window = "Window",
                                              .rightCorner = "Button",
                                              .bankBanner = "BankBanner",
                                              .smallBankBanner = "BotBankBanner",
                                              .openWindow = GatchaWindow::Open,
                                              .reminder = "gatcha_endingsoon_reminder"});

void GatchaWindow::OnOpen() {
  _isFresh = true;
  // A flag left set from an earlier opening would keep Update from starting Play.
  _isPlaying = false;
  wheel->Owner().SetActive(false);
  complete->Owner().SetActive(false);
}

// On the way back the player takes what is on offer, and never misses where the wheel stops.
bool GatchaWindow::TryClose() {
  if (wheel->Owner().IsActive()) return true;
  if (!complete->Owner().IsActive()) return EventWindow::TryClose();
  // Collect only sets the flag that Claim is waiting for; the claim itself goes on from there.
  complete->Collect();
  return true;
}

void GatchaWindow::BuyItem(const std::string& productId) {
  if (!_isPlaying) Run(BuyOnly(productId, "GatchWindow"));
}

void GatchaWindow::Update(const GatchaConfig& now) {
  timer->StartTimer(now.endIn);
  OnPrices();
  // Only the first state is drawn at once. Later ones are left to PlayAll, because ShowData stores
  // the new progress, and UpdateData would then find nothing to animate.
  if (std::exchange(_isFresh, false)) ShowData(now);
  if (!_isPlaying) Run(Play());
}

void GatchaWindow::OnPrices() {
  const GatchaConfig& now = Now();
  // Offers and purchases are paired by index; an offer without a purchase, or whose product isn't
  // found, is hidden.
  for (size_t i = 0; i < offers.size(); ++i) {
    const bool isSold =
        i < now.purchases.size() && app::IPurchases::Current().FindProduct(now.purchases[i].productId);
    offers[i]->Owner().SetActive(isSold);
    if (isSold) offers[i]->Show(now.purchases[i], !now.isBuying);
  }
}

void GatchaWindow::ShowData(const GatchaConfig& now) {
  for (size_t i = 0; i < puzzles.size(); ++i) {
    puzzles[i]->Owner().SetActive(i < now.puzzles.size());
    if (i < now.puzzles.size()) puzzles[i]->ShowData(now.puzzles[i]);
  }
  chest->ShowData(now);
  paymentsDescription->SetActive(!now.isClaimed);
  titleController->SetActive(now.isClaimed);
}

// --- What has come

Task<> GatchaWindow::Play() {
  _isPlaying = true;
  co_await Run(PlayAll());
  wheel->Owner().SetActive(false);
  complete->Owner().SetActive(false);
  _isPlaying = false;
}

// What the server refuses twice waits for its next state.
Task<> GatchaWindow::PlayAll() {
  for (int failures = 0;;) {
    co_await Until([this] { return !IsBuying() && ui::WindowManager::Current().IsWindowTop(type); });
    const State now = TheEvent().GetState();
    if (!now) co_return;
    for (size_t i = 0; i < std::min(puzzles.size(), now->puzzles.size()); ++i)
      co_await puzzles[i]->UpdateData(now->puzzles[i]);
    ShowData(*now);
    const bool hasNext = now->wheel.result >= 0 || (now->isComplete && !now->isClaimed) ||
                         std::ranges::any_of(now->puzzles, &PuzzleInfo::CanBeClaimed);
    // Two refusals in a row end it: the first sets failures to 1 and tries again with a refreshed
    // state, the second sets it to 2, and the next round only shows the state and returns. A
    // success sets the count back to 0.
    if (!hasNext || failures == 2) co_return;
    const bool isDone = co_await PlayNext(now);
    failures = isDone ? 0 : failures + 1;
    if (!isDone && !co_await TheEvent().RefreshSoon()) co_return;
  }
}

Task<bool> GatchaWindow::PlayNext(State now) {
  if (now->wheel.result >= 0) co_return co_await MakeSpin(now);
  const auto ready = std::ranges::find_if(now->puzzles, &PuzzleInfo::CanBeClaimed);
  // With no puzzle ready it must be the chest, as PlayAll comes here only when hasNext has found a
  // spin, a puzzle or the chest.
  if (ready == now->puzzles.end())
    co_return co_await Claim(0, Locale::GetText("gatcha_chest_open"), now->rewardMoney, 0);
  const auto index = size_t(ready - now->puzzles.begin());
  // Picture 0 is the chest, so the puzzle at index 1 has picture 2. The method holds the state by
  // value, which keeps ready valid across the waits.
  if (!co_await Claim(index + 1, ready->title, ready->rewardMoney, ready->id)) co_return false;
  if (index < puzzles.size()) co_await puzzles[index]->WalkTo(&chest->Owner());
  co_return true;
}

// A part that the wheel can't show is the player's all the same.
Task<bool> GatchaWindow::MakeSpin(State now) {
  if (wheel->ShowData(*now)) {
    wheel->Owner().SetActive(true);
    co_await wheel->MakeSpin(now->wheel);
  } else {
    framework::Log::Error("Wrong win in gatcha WOF: " + std::to_string(now->wheel.result));
  }
  const bool isClaimed = bool(co_await TheEvent().Do("claimSpin"));
  wheel->Owner().SetActive(false);
  co_return isClaimed;
}

// The chest has the id 0.
Task<bool> GatchaWindow::Claim(size_t picture, std::string title, int64_t coins, int puzzleId) {
  complete->ShowData(picture, title, coins);
  co_await complete->WaitForCollect();
  const ui::Rewards rewards{{app::ResourceType::Coins, coins}};
  const bool isClaimed =
      co_await TheEvent().Collect(complete->collectButton, rewards, "claimReward", {{"idPuzzle", puzzleId}});
  complete->Owner().SetActive(false);
  co_return isClaimed;
}

}  // namespace events::gatcha
