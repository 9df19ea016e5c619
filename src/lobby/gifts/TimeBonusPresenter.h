#pragma once

#include "app/features/EventPresenter.h"
#include "app/rewards/SlotHourlyBonusCommand.h"

namespace lobby {

// Knows when the player's coins of the hour are ready.
class TimeBonusPresenter : public app::EventPresenter<app::SlotHourlyBonusInfo> {
 public:
  explicit TimeBonusPresenter(std::shared_ptr<app::ISlotHourlyBonus> timeBonusFeature)
      : _timeBonusFeature(std::move(timeBonusFeature)) {}
  // Answers with the next bonus.
  void Claim(OnConfig onClaim, OnFailure onError);
  // Until the server has answered a claim, no lobby offers the same coins again.
  bool IsOld() const override { return _isClaiming || EventPresenter::IsOld(); }

 protected:
  void GetConfigApi(OnConfig onSuccess, OnFailure onError) override;

 private:
  const std::shared_ptr<app::ISlotHourlyBonus> _timeBonusFeature;
  bool _isClaiming = false;
};

}  // namespace lobby
