/*
 * Keeps the player's tokens and predictions as the server tells them, and buys the next
 * prediction. The first reply brings everything; while a state is running, only the status is
 * asked for and laid over a copy of that state. Both ways go through ReadStatus, which resolves
 * ids against the known lists and sorts by level, and GetNextPrediction relies on that order.
 * Beside this run two tasks: one refreshes when a period ends, the other sends a purchase and
 * judges by the resulting state whether it went through.
 */
#include "DwFortuneTeller.h"

#include <algorithm>

#include "app/connection/RequireMembers.h"
#include "app/player/UserServices.h"
#include "app/rewards/IRewardsUI.h"
#include "engine/Answer.h"

namespace sibling::canal {

using engine::Task;
using framework::JsonObject;

static const events::AddEvent<DwFortuneTeller> teller(app::PresenterInitializer::behindAll,
                                                      {.configuration = "y_slots.zoltan.tokens",
                                                       .answer = ""});

// A kind that isn't listed counts as 0. If one is listed twice, the first entry alone is used.
int CountOf(const std::vector<FortuneTellerToken>& tokens, int id) {
  const auto found = std::ranges::find(tokens, id, &FortuneTellerToken::id);
  return found == tokens.end() ? 0 : found->count;
}

// --- Records

void FortuneTellerPrediction::OnRead(const JsonObject& reply) { app::RequireMembers(reply, {"cost"}); }

// The predictions are required here but left out of DESCRIBE: an entry may be a bare id, which
// only ReadStatus can resolve, having the lists of the state.
void FortuneTellerStatus::OnRead(const JsonObject& reply) {
  app::RequireMembers(reply, {"user_tokens", "predictions"});
}

// ReadStatus looks ids up in allTokens and allPredictions, so both must be filled by the time this
// runs.
void FortuneTellerState::OnRead(const JsonObject& reply) {
  app::RequireMembers(reply, {"tokens", "predictions", "status"});
  status = ReadStatus(reply.GetObject("status"));
  endIn = always;
}

// Builds the status apart from the present one. An unknown token or prediction throws before the
// caller assigns anything, so a bad reply never leaves a half-read status behind.
FortuneTellerStatus FortuneTellerState::ReadStatus(const JsonObject& reply) const {
  FortuneTellerStatus read = reply.ToObject<FortuneTellerStatus>();
  const auto check = [this](const std::vector<FortuneTellerToken>& tokens) {
    for (const FortuneTellerToken& token : tokens)
      if (!std::ranges::count(allTokens, token.id, &FortuneTellerTokenClass::id))
        throw framework::KeyNotFoundError("There is no token " + std::to_string(token.id));
  };
  check(read.tellerTokens);
  for (const JsonObject& each : reply.GetArray("predictions").AsObjects()) {
    FortuneTellerPredictionStatus& next = read.predictionStatuses.emplace_back();
    next.received = each.GetBoolean("received");
    // An entry may carry its whole prediction, and then its id needn't be in allPredictions.
    if (const JsonObject inlined = each.GetObject("inlined_prediction")) {
      next.prediction = inlined.ToObject<FortuneTellerPrediction>();
    } else {
      const auto found = std::ranges::find(allPredictions, each.GetInt("id"), &FortuneTellerPrediction::id);
      if (found == allPredictions.end())
        throw framework::KeyNotFoundError("There is no prediction " + std::to_string(each.GetInt("id")));
      next.prediction = *found;
    }
    check(next.prediction.cost);
  }
  // Levels 3, 1, 2 become 1, 2, 3, and equal levels keep the order of the reply. The first one not
  // received is then the next to buy, and the window pairs its flags with this order by index.
  std::ranges::stable_sort(read.predictionStatuses, {},
                           [](const FortuneTellerPredictionStatus& each) { return each.prediction.level; });
  return read;
}

// --- What the player can have

const FortuneTellerPrediction* FortuneTellerStatus::GetNextPrediction() const {
  // The pointer leads into this status and lasts no longer than it does. Whoever waits for the
  // server in between needs a copy, as Tell takes.
  const auto next = std::ranges::find(predictionStatuses, false, &FortuneTellerPredictionStatus::received);
  return next == predictionStatuses.end() ? nullptr : &next->prediction;
}

// Each kind has to suffice by itself: with a cost of one of kind 1 and one of kind 2, two of kind
// 1 aren't enough. An empty cost is always met.
bool FortuneTellerStatus::IsEnoughTokens(const std::vector<FortuneTellerToken>& cost) const {
  return std::ranges::all_of(cost, [this](const FortuneTellerToken& needed) {
    return canal::CountOf(tellerTokens, needed.id) >= needed.count;
  });
}

bool FortuneTellerStatus::CanMadeNextPrediction() const {
  const FortuneTellerPrediction* const next = GetNextPrediction();
  return next && IsEnoughTokens(next->cost);
}

bool FortuneTellerStatus::IsReceived(int predictionId) const {
  return std::ranges::any_of(predictionStatuses, [=](const FortuneTellerPredictionStatus& each) {
    return each.received && each.prediction.id == predictionId;
  });
}

ToldFortune::ToldFortune(const FortuneTellerPrediction& prediction)
    : prediction(prediction), coins(ui::GiveForSure({{app::ResourceType::Coins, prediction.reward}})) {}

// --- The fortune teller

int64_t DwFortuneTeller::CountOf(int tokenId) const {
  // The qualified name is needed, since inside the class this member hides the free function.
  return Running() ? canal::CountOf(Now().status.tellerTokens, tokenId) : 0;
}

// An unknown kind, or no running state, gives a placeholder picture instead of an error.
std::string DwFortuneTeller::PictureOf(int tokenId) const {
  if (Running())
    for (const FortuneTellerTokenClass& token : Now().allTokens)
      if (token.id == tokenId) return "tokens/" + token.code;
  return "tasks/unknown_item";
}

void DwFortuneTeller::RequestInitialConfig() {
  // This can be called again, as by the window, and must not start a second loop.
  if (!_periods.IsRunning()) _periods = Run(FollowPeriods());
  DuskwaterServiceWithServer::RequestInitialConfig();
}

// Kinds and predictions are told once; then only what the player has changes.
void DwFortuneTeller::GetConfigApi(OnConfig onSuccess, OnFailure onError) {
  // Taken once, so that the reply is read in the way that fits the command sent, even if Running()
  // changes before it comes.
  const bool isKnown = Running();
  const auto read = [=, this](const JsonObject& reply) { return isKnown ? WithStatus(reply) : Read(reply); };
  app::CommandReply::Ask(*app::ServiceProvider::serverConnection,
                         isKnown ? "y_slots.zoltan.status" : names.configuration, {}, read,
                         std::move(onSuccess), std::move(onError));
}

DwFortuneTeller::State DwFortuneTeller::WithStatus(const JsonObject& reply) const {
  // Changes a copy: whoever holds the present state keeps it as it was, also when ReadStatus
  // throws.
  const auto state = std::make_shared<FortuneTellerState>(Now());
  state->status = state->ReadStatus(reply);
  return std::shared_ptr<const FortuneTellerState>(state);
}

// A server whose clock is behind ours may tell of the old period once more.
Task<> DwFortuneTeller::FollowPeriods() {
  constexpr double pause = 5;
  while (true) {
    co_await engine::Until([this] { return Running() && Now().status.validTill.Left() <= 0; });
    co_await Refresh();
    // While validTill is still over, the wait above passes at once, so this pause alone keeps the
    // requests 5 seconds apart.
    co_await engine::RealSeconds(pause);
  }
}

void DwFortuneTeller::MakePrediction(OnTold onEnd) {
  if (!CanMadeNextPrediction() || IsTelling())
    throw framework::InvalidOperationError("Can't made next prediction.");
  // The check above has made sure that there is a next prediction. It is passed by value because
  // SetState replaces the status it lives in.
  _telling = Run(Tell(*Now().status.GetNextPrediction(), std::move(onEnd)));
}

// Whatever becomes of the answer: a prediction that is received by now has been paid for, and brings its
// coins.
Task<> DwFortuneTeller::Tell(FortuneTellerPrediction next, OnTold onEnd) {
  // Taken before the request goes out, so it tells SetState when the question was asked and not
  // when its answer came.
  const uint64_t number = TakeNumber();
  const engine::Answer<JsonObject> answer;
  app::CommandReply::Send(*app::ServiceProvider::serverConnection,
                          app::Change("y_slots.zoltan.tell_a_fortune"), {}, answer.Success(),
                          app::CommandReply::Failure(answer.Failure()));
  const auto reply = co_await answer;
  const bool isTold = reply && reply->GetBoolean("success");
  if (isTold) SetState(WithStatus(reply->GetObject("status")), number);
  // Without a clear yes the state is asked for again, since the purchase may have gone through
  // though its answer was lost. The result also chooses the message below: a refusal if the state
  // is known, otherwise a failed command.
  const bool isKnown = isTold || co_await RefreshSoon();
  if (Running() && Now().status.IsReceived(next.id)) {
    const auto fortune = std::make_shared<const ToldFortune>(next);
    if (!isTold) app::ServiceProvider::userServices->RefreshUserData();
    co_return engine::Fire(onEnd, fortune);
  }
  app::IRewardsUI::ExplainFailure(reply ? reply->ToString() : answer.Error(),
                                  isKnown ? "teller_refused" : "command_error");
  engine::Fire(onEnd, nullptr);
}

}  // namespace sibling::canal
