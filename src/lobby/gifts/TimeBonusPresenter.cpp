/*
 * Fetches the state of the hourly bonus and claims it, for whichever lobby is there. Claim
 * remembers a number in _claim until the reply comes, and meanwhile IsOld holds the gift back.
 * EndClaim compares that number, so a reply to the last player's claim leaves the state of the
 * present one alone.
 */
#include "TimeBonusPresenter.h"

#include "app/features/FeatureManagersContainer.h"
#include "app/services/Projects.h"
#include "app/services/SlotGlobalEvents.h"

namespace lobby {

using app::ServiceProvider::serverConnection;

static const app::OnlyIn projects{app::ProjectType::VelmoraSlots};

static const app::PresenterInitializer timeBonusPresenter(app::PresenterInitializer::isNotAsked, [] {
  return std::make_shared<TimeBonusPresenter>(
      std::make_shared<app::SlotHourlyBonusCommand>(*serverConnection));
});

// A new level has another bonus, of which the player may be told before they are in the lobby again.
TimeBonusPresenter::TimeBonusPresenter(std::shared_ptr<app::ISlotHourlyBonus> timeBonusFeature)
    : _timeBonusFeature(std::move(timeBonusFeature)),
      _levelUp(app::ServiceProvider::globalEvents->OnLevelUp.Connect(
          [this](const auto&, auto&, bool) { RequestConfig(); })) {}

void TimeBonusPresenter::GetConfigApi(OnConfig onSuccess, OnFailure onError) {
  _timeBonusFeature->GetInfo(std::move(onSuccess), std::move(onError));
}

void TimeBonusPresenter::OnPlayerChanged() {
  // A claim numbered 7 that is still under way now meets 0 in EndClaim, so its reply is no longer
  // taken for this player's.
  _claim = 0;
  EventPresenter::OnPlayerChanged();
}

// False when it was the last player's.
bool TimeBonusPresenter::EndClaim(uint64_t claim) {
  if (claim != _claim) return false;
  _claim = 0;
  return true;
}

void TimeBonusPresenter::Claim(OnConfig onClaim, OnFailure onError) {
  const uint64_t claim = _claim = TakeNumber();
  const auto onSuccess = engine::IfAlive(this, [=, this](const State& state) {
    // EndClaim comes first, so that whoever hears of the new state no longer finds it old because
    // of this claim. The caller gets its answer even if the player has changed.
    if (EndClaim(claim)) SetState(state);
    engine::Fire(onClaim, state);
  });
  const auto onFailure = engine::IfAlive(this, [=, this](const std::string& error) {
    if (EndClaim(claim)) MarkAsOld();
    engine::Fire(onError, error);
  });
  _timeBonusFeature->Claim(onSuccess, onFailure);
}

}  // namespace lobby
