/*
 * Finds out which experience boosters wait for the player, and starts them. Each multiplier has
 * its own commands, and AskForAll joins the replies into one state. _shown keeps the list received
 * last: it stands in for a reply that failed, tells whether listeners need to hear of a change,
 * and tells Start what can be claimed. What runs is read from the expiry times in the user's data
 * instead.
 */
#include "ExpBusterPresenter.h"

#include <algorithm>

#include "ExpBusterWindow.h"
#include "app/player/User.h"
#include "app/services/Projects.h"
#include "engine/Answer.h"

namespace events::exp_booster {

using namespace engine;
using app::ServiceProvider::serverConnection;
using app::ServiceProvider::userServices;

static const app::OnlyIn projects{app::ProjectType::VelmoraSlots};

static const AddEvent<ExpBusterPresenter> boosters(21, {.configuration = "x2Exp.configuration",
                                                        .bundle = "exp_booster",
                                                        .rightCorner = "Button",
                                                        .hint = "HintContentView",
                                                        .isHintUrgent = true,
                                                        .openWindow = ExpBusterWindow::OpenStrongest});

// For 8 and "claim" this gives "x8Exp.claim".
static std::string CommandOf(int multiplier, const std::string& deed) {
  return "x" + std::to_string(multiplier) + "Exp." + deed;
}

void ExpBusterPresenter::RequestConfig() {
  if (!_isKnown || IsOld()) EventOf::RequestConfig();
}

void ExpBusterPresenter::OnPlayerChanged() {
  EventOf::OnPlayerChanged();
  ResetState();
  // Otherwise RequestConfig could take the last player's answer for the new one's.
  _isKnown = false;
}

// The failure callback isn't used: AskForAll hands over what it could get and reports an error
// through ProcessError.
void ExpBusterPresenter::GetConfigApi(OnConfig onSuccess, OnFailure) {
  _tasks.Run(AskForAll(std::move(onSuccess)));
}

static bool IsRunning(int multiplier) {
  const auto* const user = app::User::UserData();
  const auto end = user ? user->WhenExpBonusExpired(multiplier) : std::nullopt;
  // Less than a whole second left counts as over, and so does a missing user or end.
  return end && *end - World::Current().Now().utc >= 1;
}

// What can't be had now stays as it was, unless it was started, and is asked for again later.
Task<> ExpBusterPresenter::AskForAll(OnConfig onSuccess) {
  // Set before the first wait, so that another RequestConfig meanwhile doesn't ask again unless
  // the state is old. An error clears it below.
  _isKnown = true;
  std::array<Answer<ExpBusterConfig>, multipliers.size()> answers;
  // All questions go out before any answer is awaited, and the answers are then read by index, so
  // the strongest stays first whatever order they come in.
  for (size_t i = 0; i < answers.size(); ++i) {
    const auto read = [](const framework::JsonObject& reply) { return reply.ToObject<ExpBusterConfig>(); };
    app::CommandReply::Ask(*serverConnection, CommandOf(multipliers[i], "configuration"), {}, read,
                           std::function<void(ExpBusterConfig)>(answers[i].Success()), answers[i].Failure());
  }
  const auto state = std::make_shared<WaitingBoosters>();
  state->endIn = EventState::always;
  std::optional<std::string> error;
  for (size_t i = 0; i < answers.size(); ++i) {
    auto config = co_await answers[i];
    if (!config) {
      error = answers[i].Error();
      const auto old = std::ranges::find(_shown, multipliers[i], &ExpBusterConfig::multiplier);
      // If x8 fails, the x8 shown before is kept; but if x8 runs by now, it has been started, and
      // the empty config with a time of 0 drops it below.
      config = old == _shown.end() || IsRunning(old->multiplier) ? ExpBusterConfig() : *old;
    }
    // The multiplier isn't among the fields read from the reply.
    config->multiplier = multipliers[i];
    if (config->time >= 1) state->waiting.push_back(*config);
  }
  // An empty list becomes no state at all, so users of a running event may take waiting.front().
  onSuccess(state->waiting.empty() ? nullptr : State(state));
  if (!error) co_return;
  _isKnown = false;
  ProcessError(*error);
}

// Who shows them hears only of what has changed: a window that opens by itself doesn't do so twice.
void ExpBusterPresenter::OnStateReceived(const State& state) {
  const auto waiting = state ? state->waiting : std::vector<ExpBusterConfig>();
  if (std::exchange(_shown, waiting) != waiting) return EventOf::OnStateReceived(state);
  World::Current().Raise(OnBusyChange);  // what they show isn't old any more
}

void ExpBusterPresenter::Claim(int multiplier, std::function<void(bool isRunning)> onEnd) {
  _tasks.Run(Start(multiplier, std::move(onEnd)));
}

// What waits may have been started already. The answer is a profile.
Task<> ExpBusterPresenter::Start(int multiplier, std::function<void(bool isRunning)> onEnd) {
  const std::string deed = CommandOf(multiplier, "claim");
  // The list is looked at only after this wait, as it may have changed in the meantime.
  const bool isKnown = co_await CanOffer(deed);
  const bool isWaiting = std::ranges::count(_shown, multiplier, &ExpBusterConfig::multiplier) > 0;
  if (!isKnown || !isWaiting) co_return Fire(onEnd, false);
  Do({.name = deed, .bringsState = false},
     [onEnd](const framework::JsonObject& reply) {
       if (reply) userServices->UpdateBoosters(reply.ToObject<app::SlotUserProfile>());
       Fire(onEnd, bool(reply));
     });
}

int ExpBusterPresenter::GetActiveBuster() const {
  // The multipliers are in descending order, so the first that runs is the strongest.
  const auto strongest = std::ranges::find_if(multipliers, IsRunning);
  return strongest == multipliers.end() ? 0 : *strongest;
}

}  // namespace events::exp_booster
