#pragma once

#include "app/features/EventPresenter.h"
#include "app/rewards/SlotHourlyBonusCommand.h"
#include "app/services/ProjectType.h"

namespace lobby {

// Knows when the player's coins of the hour are ready. Only one product has them.
class TimeBonusPresenter : public app::EventPresenter<app::SlotHourlyBonusInfo> {
 public:
  TimeBonusPresenter(std::shared_ptr<app::ISlotHourlyBonus> timeBonusFeature, app::ProjectType projectType)
      : _timeBonusFeature(std::move(timeBonusFeature)), _projectType(projectType) {}
  // Answers with the next bonus.
  void Claim(OnConfig onClaim, OnFailure onError);

 protected:
  void GetConfigApi(OnConfig onSuccess, OnFailure onError) override;

 private:
  const std::shared_ptr<app::ISlotHourlyBonus> _timeBonusFeature;
  const app::ProjectType _projectType;
};

}  // namespace lobby
