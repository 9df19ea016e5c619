#pragma once

#include "app/features/EventPresenter.h"
#include "app/rewards/SlotHourlyBonusCommand.h"

namespace lobby {

// Knows when the player's coins of the hour are ready.
class TimeBonusPresenter : public app::EventPresenter<app::SlotHourlyBonusInfo> {
 public:
  explicit TimeBonusPresenter(std::shared_ptr<app::ISlotHourlyBonus> timeBonusFeature);
  // Answers with the next bonus.
  void Claim(OnConfig onClaim, OnFailure onError);
  // Until the server has answered a claim, no lobby offers the same coins again.
  bool IsOld() const override { return _claim > 0 || EventPresenter::IsOld(); }
  void OnPlayerChanged() override;

 protected:
  void GetConfigApi(OnConfig onSuccess, OnFailure onError) override;

 private:
  bool EndClaim(uint64_t claim);

  const std::shared_ptr<app::ISlotHourlyBonus> _timeBonusFeature;
  uint64_t _claim = 0;  // the one that is under way
  engine::Connection _levelUp;
};

}  // namespace lobby
