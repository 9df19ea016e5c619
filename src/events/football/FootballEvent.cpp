/*
 * Reads matches and results from the server's replies and claims the rewards of matches that are
 * over. The event runs while there is a match or a result to show. ClaimReward remembers each
 * result it was paid for in _claimed, by which the windows avoid offering it twice while the
 * config still lists it.
 */
#include "FootballEvent.h"

#include "FootballWindow.h"
#include "app/rewards/IRewardsUI.h"
#include "engine/platform/Preferences.h"

namespace events::football {

using framework::JsonObject;

static const AddEvent<FootballEvent> football(app::PresenterInitializer::behindAll,
                                              {.configuration = "eventFootball.configuration",
                                               .saysWhoAsks = false,
                                               .answer = "",
                                               .bundle = "football",
                                               .rightCorner = "FootballEventButton",
                                               .openWindow = FootballWindow::Open});

static void ReadTeams(const JsonObject& reply, FootballTeamInfo& first, FootballTeamInfo& second) {
  const auto teams = reply.GetArray("countries", {}).AsObjects();
  // Fewer than two countries make the whole reading fail, while those after the second are
  // ignored.
  if (teams.size() < 2) throw framework::ArgumentError("Two countries play", "countries");
  first = teams[0].ToObject<FootballTeamInfo>();
  second = teams[1].ToObject<FootballTeamInfo>();
}

void MatchData::OnRead(const JsonObject& reply) {
  ReadTeams(reply, team1, team2);
  const std::string text = reply.GetString("status");
  status = text == "new"   ? Status::NewMatch
           : text == "bet" ? Status::Bet
           : text == "buy" ? Status::Buy
                           : Status::Undefined;
  isDeferred = reply.GetInt("isDeferred") == 1;
}

void MatchResultData::OnRead(const JsonObject& reply) {
  ReadTeams(reply, team1, team2);
  // Needs isWin to have been read already, as it chooses which of the two amounts counts.
  reward = reply.GetInt64(isWin ? "rewardWin" : "rewardUsual");
}

// It is there as long as there is something to show.
void FootballEventConfig::OnRead(const JsonObject&) {
  endIn = matches.empty() && results.empty() ? 0 : always;
}

void FootballEvent::OnPlayerChanged() {
  // Otherwise an id claimed by the last player would hide the same result from the next.
  _claimed.clear();
  EventOf::OnPlayerChanged();
}

bool FootballEvent::WantsToOpen() const {
  // FootballWindow sets the key when it opens. It belongs to the device, so a change of player
  // doesn't bring the window back.
  return EventOf::WantsToOpen() && !engine::Preferences::GetInteger(FootballWindow::seenKey);
}

// The answer is a profile.
void FootballEvent::ClaimReward(engine::Ref<engine::SceneObject> button, const MatchResultData& result,
                                std::function<void()> onEnd) {
  // The start of the flight is taken from the button now, not when the reply comes. On failure
  // onEnd is called at once and the id isn't marked, so the result can be offered again; on
  // success onEnd goes along with the flight.
  const auto fly = [=, this, from = ui::ResourcesAnimationManager::Start(*button)](const JsonObject& reply) {
    if (!reply) return engine::Fire(onEnd);
    _claimed.insert(result.id);
    ui::FlyRewards(from, {{app::ResourceType::Coins, result.reward}}, onEnd);
  };
  Do({.name = "claimResult",
      .arguments = {{"id", result.id}},
      .bringsState = false,
      .failure = app::IRewardsUI::waitsForNextVisit,
      .waitsForTurn = true},
     fly);
}

}  // namespace events::football
