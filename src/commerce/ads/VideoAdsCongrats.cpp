/*
 * Shows the booked coins and sends them flying when the window closes.
 */
#include "VideoAdsCongrats.h"

#include "ui/flights/ResourcesAnimationManager.h"
#include "ui/texts/Number.h"

namespace commerce {

REGISTER_WINDOW(VideoAdsCongrats, VideoAdsCongrats::Show(BookedCoins(12'000)))

void VideoAdsCongrats::Fill(const BookedCoins& coins) { moneyLabel->SetText(ui::Number(coins.count)); }

void VideoAdsCongrats::OnClosed() {
  // The callback holds its own copy of the coins, so it needs nothing from the closed window.
  ui::ResourcesAnimationManager::PlayAnimation(ui::ESlotResources::Money, *flyMoneySource,
                                               [coins = Opened()] { coins.Land(); });
}

}  // namespace commerce
