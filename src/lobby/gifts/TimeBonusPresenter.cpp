#include "TimeBonusPresenter.h"

#include "app/features/FeatureManagersContainer.h"
#include "app/services/Projects.h"

namespace lobby {

using app::ServiceProvider::serverConnection;

static const app::OnlyIn projects{app::ProjectType::VelmoraSlots};

static const app::PresenterInitializer timeBonusPresenter(app::PresenterInitializer::isNotAsked, [] {
  return std::make_shared<TimeBonusPresenter>(
      std::make_shared<app::SlotHourlyBonusCommand>(*serverConnection));
});

void TimeBonusPresenter::GetConfigApi(OnConfig onSuccess, OnFailure onError) {
  _timeBonusFeature->GetInfo(std::move(onSuccess), std::move(onError));
}

void TimeBonusPresenter::Claim(OnConfig onClaim, OnFailure onError) {
  _isClaiming = true;
  const auto onSuccess = engine::IfAlive(this, [=, this](const State& state) {
    _isClaiming = false;
    SetState(state);
    engine::Fire(onClaim, state);
  });
  const auto onFailure = engine::IfAlive(this, [=, this](const std::string& error) {
    _isClaiming = false;
    MarkAsOld();
    engine::Fire(onError, error);
  });
  _timeBonusFeature->Claim(onSuccess, onFailure);
}

}  // namespace lobby
