/*
 * Fills one step of the ladder with its coins, videos and icon.
 */
#include "VideoAdsShowPoint.h"

#include <algorithm>

#include "framework/texts/LocaleExtension.h"

namespace commerce {

REGISTER(VideoAdsShowPoint)

void VideoAdsShowPoint::Show(const AdViewCheckPoint& point, size_t step) {
  using namespace framework;
  moneyLabel->SetText(LocaleExtension::GetNumberToTextWithLetters(Locale::CurrentLocale(), point.money));
  if (showsCountLabel) showsCountLabel->SetText(std::to_string(point.show));
  // Later steps share the last icon: with 3 icons, step 5 shows icon 2. Without icons the loop
  // never runs, so size() - 1 can't wrap.
  for (size_t i = 0; i < icons.size(); ++i) icons[i]->SetActive(i == std::min(step, icons.size() - 1));
}

}  // namespace commerce
