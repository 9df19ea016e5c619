/*
 * Holds the piggy bank's state and remembers whether a sale's window is still to be shown. Configs
 * come in two ways: requested through GetConfigApi, or passed in from a spin through TakeConfig. A
 * config with a price but no product is refused while it is read, and a state change of the social
 * network manager requests a new one.
 */
#include "PigBonusPresenter.h"

#include <cmath>

#include "PigBonusWindow.h"
#include "app/features/FeatureManagersContainer.h"

namespace commerce {

using framework::JsonObject;

static const app::PresenterInitializer pigBonusPresenter(14, [] {
  return std::make_shared<PigBonusPresenter>(*app::ServiceProvider::serverConnection,
                                             app::ServiceProvider::socialNetworkManager.Find());
});

PigBonusPresenter& PigBonusPresenter::Current() { return app::PresenterOf<PigBonusPresenter>(); }

void PigBonusConfigResult::OnRead(const JsonObject& reply) {
  const JsonObject payment = reply.GetObject("payment");
  if (payment) purchaseId = payment.GetString("productId");
  // A cost of 4.99 without a payment throws; anything under a cent counts as no price and passes.
  if (!payment && std::abs(dolarMoney) >= 0.01f)
    throw framework::InvalidOperationError("Payment product id not set for Pig Bonus on server");
}

PigBonusPresenter::PigBonusPresenter(app::IServerConnection& connection, app::ISocialNetworkManager* accounts)
    : _configuration(connection) {
  if (accounts) _accounts = accounts->OnStateChange.Connect([this] { RequestConfig(); });
}

void PigBonusPresenter::GetConfigApi(OnConfig onSuccess, OnFailure onError) {
  _configuration.GetConstantData(app::CommandReply::Success(app::CommandReply::Read<PigBonusConfigResult>,
                                                            std::move(onSuccess), onError),
                                 app::CommandReply::Failure(onError));
}

void PigBonusPresenter::OnStateReceived(const State& state) {
  // Added to the flag rather than assigned, so a later config without showWindow can't cancel a
  // window that nobody has taken yet.
  _needShowWindow |= state && state->bonusEvent && state->showWindow;
}

// A sale that begins with a spin is to be seen.
void PigBonusPresenter::TakeConfig(PigBonusConfigResult config) {
  // Read before SetState replaces the old state, or each sale would look already known.
  const bool hadSale = GetState() && GetState()->bonusEvent;
  config.showWindow |= !hadSale && config.bonusEvent;
  SetState(std::make_shared<IPigBonusConfigResult>(std::move(config)));
}

void PigBonusPresenter::TryOpenNoMoneyWindow(std::function<void()> onComplete) {
  const auto& config = GetState();
  if (config && !config->isBreaking && config->canAutoOpen)
    PigBonusWindow::Show({}, std::move(onComplete));
  else
    engine::Fire(onComplete);
}

}  // namespace commerce
