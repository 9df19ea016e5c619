/*
 * Puts the booster on sale into the bank: the controller tells the bank whether there is one and
 * under which names, and fills the banner's icon and timer from the same offer.
 */
#include "CQProgressBoosterEventBankBanner.h"

#include "ui/FeaturePlace.h"

namespace sibling::quest_map {

using Presenter = CobbletonProgressBoosterEventPresenter;

REGISTER(CQProgressBoosterEventBankBanner)
REGISTER(CQProgressBoosterEventBankBannerController)
static const ui::PartOfPlace inBank("Bank", "booster/bank");

void CQProgressBoosterEventBankBanner::ShowData(const CQProgressBoosterInfo& offer) {
  icon->ShowData(offer);
  timer->StartTimer(offer.endIn);
}

bool CQProgressBoosterEventBankBannerController::HasActiveEvent() const {
  return Presenter::Current().OnSale();
}

commerce::EventBankNames CQProgressBoosterEventBankBannerController::Names() const {
  return {.bundle = Presenter::Current().BundleName(),
          .banner = "CQBoosterBankBanner",
          .bottomBanner = "CQBoosterBotBankBanner",
          .slotPrefabs = {}};
}

void CQProgressBoosterEventBankBannerController::UpdateBannerData(engine::SceneObject& banner) {
  const auto* const offer = Presenter::Current().OnSale();
  // The offer may be gone by now, or the banner may lack this view; either way it stays as it is.
  if (const auto view = banner.Get<CQProgressBoosterEventBankBanner>(); view && offer) view->ShowData(*offer);
}

}  // namespace sibling::quest_map
