/*
 * Logs a failed request by its type: a known one briefly, with the whole text in the trace, an
 * unknown one in full as an error.
 */
#include "NetworkProblemByResponse.h"

#include "engine/World.h"
#include "framework/backend/WWWErrorByResponce.h"
#include "framework/log/Log.h"

namespace app {

using framework::WWWErrorByResponce;
using framework::WWWErrorType;

namespace {

struct Triggers {
  Triggers() {
    for (const auto* refusal :
         {"Hourly bonus is not ready", "Requested slot does not exist", "Slot is in pending state."})
      WWWErrorByResponce::RegisterTrigger(WWWErrorType::InvalidRequest, refusal);
  }
};
const engine::PerWorld<Triggers> triggers;

}  // namespace

// Dereferencing triggers comes first, so that the three refusals are registered as InvalidRequest
// before the type of the error is asked for.
void NetworkProblemByResponse::LogError(std::string_view error) {
  *triggers;
  if (WWWErrorByResponce::GetWWWErrorType(error) == WWWErrorType::Undefined)
    return framework::Log::Error(error);
  framework::Log::Trace(error);
  framework::Log::Error(WWWErrorByResponce::GetWWWErrorCommonText(error));
}

}  // namespace app
