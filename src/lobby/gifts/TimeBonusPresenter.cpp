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

// Until the server has answered, no lobby offers the same coins again.
void TimeBonusPresenter::Claim(OnConfig onClaim, OnFailure onError) {
  MarkAsOld();
  const auto onSuccess = engine::IfAlive(this, [=, this](const State& state) {
    SetState(state);
    engine::Fire(onClaim, state);
  });
  _timeBonusFeature->Claim(onSuccess, std::move(onError));
}

}  // namespace lobby
