/*
 * Declares the bank's booster banner and the controller that feeds it. The controller answers the
 * bank's questions from the presenter's current sale and keeps no state of its own, while the
 * banner only draws the offer it is handed.
 */
#pragma once

#include "CQProgressBoosterEventIcon.h"
#include "commerce/bank/EventInBank.h"

namespace sibling::quest_map {

// In the bank, beside the cards: the booster that comes with each of them.
class CQProgressBoosterEventBankBanner : public engine::Component {
 public:
  void ShowData(const CQProgressBoosterInfo& offer);

  engine::Ref<CQProgressBoosterEventIcon> icon;
  engine::Ref<ui::BaseTimer> timer;
  DESCRIBE(CQProgressBoosterEventBankBanner, (Component), icon, timer)
};

class CQProgressBoosterEventBankBannerController : public commerce::EventBankBannerController {
 public:
  DESCRIBE(CQProgressBoosterEventBankBannerController, (EventBankBannerController))

 protected:
  bool HasActiveEvent() const override;
  commerce::EventBankNames Names() const override;
  std::string EventId() const override { return "CQProgressBoosterEvent"; }
  void UpdateBannerData(engine::SceneObject& banner) override;
};

}  // namespace sibling::quest_map
