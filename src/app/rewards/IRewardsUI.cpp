#include "IRewardsUI.h"

#include "app/connection/NetworkProblemByResponse.h"
#include "app/player/UserServices.h"
#include "engine/World.h"

namespace app {

static const engine::PerWorld<std::shared_ptr<IRewardsUI>> current;

IRewardsUI& IRewardsUI::Current() {
  if (!*current) *current = std::make_shared<IRewardsUI>();
  return **current;
}

void IRewardsUI::SetCurrent(std::shared_ptr<IRewardsUI> ui) { *current = std::move(ui); }

void IRewardsUI::ExplainFailure(const std::string& error) {
  NetworkProblemByResponse::LogError(error);
  ServiceProvider::userServices->RefreshUserData();
  Current().ShowMessage(CommandReply::Explain(error));
}

}  // namespace app
