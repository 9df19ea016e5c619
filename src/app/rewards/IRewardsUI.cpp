/*
 * Logs the failure of a reward, asks for the user's data again and shows a message: a fixed text
 * when the answer got lost, otherwise what Explain makes of the error.
 */
#include "IRewardsUI.h"

#include "app/connection/NetworkProblemByResponse.h"
#include "app/player/UserServices.h"
#include "framework/texts/Locale.h"

namespace app {

void IRewardsUI::ExplainFailure(const std::string& error, std::string_view text) {
  NetworkProblemByResponse::LogError(error);
  ServiceProvider::userServices->RefreshUserData();
  Current().ShowMessage(CommandReply::IsAnswerLost(error) ? framework::Locale::GetText("answer_lost")
                                                          : CommandReply::Explain(error, text));
}

}  // namespace app
