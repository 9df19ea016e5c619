/*
 * Shows a card game's rewards in rows and runs the windows in which a game is won, lost or given
 * up. A window that offers rewards stores their flight as a function, and taking or closing starts
 * it. The questions write the answer into a shared bool, which the asking coroutine reads once the
 * window has closed. Giving up a lost game passes through such a question, then the server's
 * claim, then the shrinking rows, and only then closes the window.
 */
#include "MiniGameEventPopups.h"

#include "app/player/UserServices.h"
#include "app/shop/IPurchases.h"
#include "engine/During.h"
#include "engine/motion/Tween.h"
#include "framework/texts/Locale.h"
#include "ui/sound/AudioPlayer.h"
#include "ui/texts/TextWith.h"

namespace events::card_pick {

using namespace engine;
using app::ResourceType;
using framework::Locale;
using ui::AudioPlayer;
using ui::GivenRewards;

static GivenRewards RewardsForTrial() {
  return GivenRewards({{ResourceType::Coins, 25'000}, {ResourceType::X2Exp, 900, 2}});
}
REGISTER(MiniGameEventRewardsLayout)
REGISTER_EVENT_WINDOW(MiniGameEventWinWindow, "cardPick", MiniGameEventWinWindow::Show(RewardsForTrial()))
REGISTER_EVENT_WINDOW(MiniGameEventEndedWindow, "cardPick", MiniGameEventEndedWindow::Show(RewardsForTrial()))
REGISTER_EVENT_WINDOW(MiniGameEventLoseWindow, "cardPick", MiniGameEventLoseWindow::Open())
REGISTER_EVENT_WINDOW(MiniGameEventConfirmLoseWindow, "cardPick",
                      MiniGameEventConfirmLoseWindow::Show(std::make_shared<bool>()))
REGISTER_EVENT_WINDOW(MiniGameEventEndConfirmWindow, "cardPick",
                      MiniGameEventEndConfirmWindow::Show(std::make_shared<bool>()))

// --- Rewards

void MiniGameEventRewardsLayout::Show(const ui::Rewards& rewards) {
  constexpr ptrdiff_t inRow = 3;
  const ptrdiff_t count = std::ssize(rewards);
  ptrdiff_t first = 0;
  // Each row takes the next three and the last one what remains: seven rewards over three rows
  // give 0 to 3, 3 to 6 and 6 to 7. Rows past the end get an empty range and are hidden. Whatever
  // exceeds three per row isn't shown.
  for (const auto& row : layouts) {
    const ptrdiff_t next = std::min(first + inRow, count);
    row->Show(ui::Rewards(rewards.begin() + first, rewards.begin() + next));
    row->Owner().SetActive(next > first);
    first = next;
  }
  parts->Reposition();
}

void MiniGameEventRewardsPopup::Offer(const GivenRewards& given) {
  AudioPlayer::PlayOneShot(appearSound);
  rewards->Show(given.All());
  _take = [this, given] { given.Fly(*rewardSource); };
}

void MiniGameEventRewardsPopup::Take() {
  // The flight is taken out before it runs, so Take and a later TryClose can't start it twice.
  Fire(std::exchange(_take, nullptr));
  Close();
}
bool MiniGameEventRewardsPopup::TryClose() {
  Take();
  return true;
}

void MiniGameEventWinWindow::Fill(const GivenRewards& given) {
  Offer(given);
  Follow(TheEvent());
  HandOver();
}

// --- A lost game

void MiniGameEventLoseWindow::OnOpen() { _isLost = false; }

// What is paid late goes on with the game, too.
void MiniGameEventLoseWindow::Update(const MiniGameEventConfig& now) {
  // The claim may change the state while the rows still shrink; without this, that update could
  // close the window in the middle.
  if (_isLosing) return;
  // Closes only when needPurchase goes from true to false, so a first state that needs no purchase
  // leaves the window open.
  if (std::exchange(_isLost, now.needPurchase) && !now.needPurchase) return Close();
  rewards->Show(SortRewards(now.rewards));
  const std::string price = app::IPurchases::Current().PriceOf(now.continueProductId);
  priceLabel->SetText(ui::TextWith("PrT_buttonPlayon", {{"value", price}}));
}

Task<> MiniGameEventLoseWindow::Lose() {
  if (!co_await MiniGameEventConfirmLoseWindow::Ask() || !TheEvent().Running()) co_return;
  const During losing(_isLosing);
  if (!co_await TheEvent().Do("claimReward")) co_return;
  app::ServiceProvider::userServices->RefreshUserData();  // the server may have left them something
  AudioPlayer::PlayOneShot(disappearSound);
  std::vector<Tween> ends;
  for (const auto& row : rewards->layouts)
    ends.push_back(Tween::Scale(row->Owner(), 0, disappearAnimDuration));
  co_await Tween::Together(ends);
  Close();
}

static std::string WhatIsMissed(const MiniGameEventConfig& now) {
  // With gold on level 5, level 4 gets the first text and level 6 the second. Elsewhere the
  // distance is told, and zero gives no text.
  if (now.IsGolden(now.level + 1)) return Locale::GetText("PrT_top_hint_next");
  if (now.IsGolden(now.level - 1)) return Locale::GetText("PrT_popup_text_after_gold");
  const int levels = now.LevelsToGold();
  return levels == 0 ? "" : ui::TextWith("PrT_popup_text_a", {{"level", int64_t(levels)}});
}

void MiniGameEventEndConfirmWindow::Fill(const std::shared_ptr<bool>& answer) {
  MiniGameEventQuestion::Fill(answer);
  const auto& event = TheEvent();
  nLevelsToGoldLabel->SetText(event.Running() ? WhatIsMissed(event.Now()) : "");
}

}  // namespace events::card_pick
