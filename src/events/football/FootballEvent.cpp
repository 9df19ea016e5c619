#include "FootballEvent.h"

#include "FootballWindow.h"
#include "app/player/UserServices.h"
#include "engine/platform/Preferences.h"

namespace events::football {

using framework::JsonObject;

static const AddEvent<FootballEvent> football(app::PresenterInitializer::behindAll,
                                              {.configuration = "eventFootball.configuration",
                                               .answer = "",
                                               .bundle = "football",
                                               .rightCorner = "FootballEventButton",
                                               .openWindow = FootballWindow::Open});

static void ReadTeams(const JsonObject& reply, FootballTeamInfo& first, FootballTeamInfo& second) {
  const auto teams = reply.GetArray("countries", {}).AsObjects();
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
  reward = reply.GetInt64(isWin ? "rewardWin" : "rewardUsual");
}

// It is there as long as there is something to show.
void FootballEventConfig::OnRead(const JsonObject&) {
  endIn = matches.empty() && results.empty() ? 0 : always;
}

void FootballEvent::OnPlayerChanged() {
  _claimed.clear();
  EventOf::OnPlayerChanged();
}

bool FootballEvent::WantsToOpen() const {
  return EventOf::WantsToOpen() && HasButton() && !engine::Preferences::GetInteger(FootballWindow::seenKey);
}

// The answer is a profile, so the state is asked for anew.
void FootballEvent::ClaimReward(engine::Ref<engine::SceneObject> button, const MatchResultData& result,
                                std::function<void()> onEnd) {
  const auto claim = [=, this](auto onSuccess, auto onError) {
    const auto onClaimed = [=, this] {
      _claimed.insert(result.id);
      onSuccess({{app::ResourceType::Coins, result.reward}});
      RequestConfig();
    };
    const auto onFailure = [=, this](const std::string& error) {
      onError(error);
      app::ServiceProvider::userServices->RefreshUserData();
      RequestConfig();
    };
    app::CommandReply::Tell(*app::ServiceProvider::serverConnection, "eventFootball.claimResult",
                            {{"id", result.id}}, onClaimed, onFailure);
  };
  ui::CollectReward(*button, claim, [onEnd](bool) { engine::Fire(onEnd); });
}

}  // namespace events::football
