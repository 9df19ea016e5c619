#include "IRewardsUI.h"

#include "app/connection/NetworkProblemByResponse.h"
#include "app/player/UserServices.h"

namespace app {

void IRewardsUI::ExplainFailure(const std::string& error, std::string_view text) {
  NetworkProblemByResponse::LogError(error);
  ServiceProvider::userServices->RefreshUserData();
  Current().ShowMessage(CommandReply::Explain(error, text));
}

}  // namespace app
