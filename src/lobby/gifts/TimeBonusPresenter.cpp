#include "TimeBonusPresenter.h"

#include "app/features/FeatureManagersContainer.h"

namespace lobby {

using app::ServiceProvider::projectType;
using app::ServiceProvider::serverConnection;

static const app::PresenterInitializer timeBonusPresenter(app::PresenterInitializer::isNotAsked, [] {
  return std::make_shared<TimeBonusPresenter>(
      std::make_shared<app::SlotHourlyBonusCommand>(*serverConnection), *projectType);
});

void TimeBonusPresenter::GetConfigApi(OnConfig onSuccess, OnFailure onError) {
  if (_projectType != app::ProjectType::VelmoraSlots) return onSuccess(nullptr);
  _timeBonusFeature->GetInfo(std::move(onSuccess), std::move(onError));
}

void TimeBonusPresenter::Claim(OnConfig onClaim, OnFailure onError) {
  const auto onSuccess = engine::IfAlive(this, [=, this](const State& state) {
    SetState(state);
    engine::Fire(onClaim, state);
  });
  _timeBonusFeature->Claim(onSuccess, std::move(onError));
}

}  // namespace lobby
