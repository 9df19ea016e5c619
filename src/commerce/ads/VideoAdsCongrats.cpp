#include "VideoAdsCongrats.h"

#include "framework/texts/LocaleExtension.h"
#include "ui/flights/ResourcesAnimationManager.h"

namespace commerce {

using framework::Locale;

REGISTER_WINDOW(VideoAdsCongrats, VideoAdsCongrats::Show(BookedCoins(150'000)))

void VideoAdsCongrats::Fill(const BookedCoins& coins) {
  moneyLabel->SetText(framework::LocaleExtension::GetNumberToText(Locale::CurrentLocale(), coins.count));
}

void VideoAdsCongrats::OnClosed() {
  ui::ResourcesAnimationManager::PlayAnimation(ui::ESlotResources::Money, *flyMoneySource,
                                               [coins = Opened()] { coins.Land(); });
}

}  // namespace commerce
