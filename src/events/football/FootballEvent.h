#pragma once

#include <set>

#include "events/kit/TimedEvent.h"

namespace events::football {

struct FootballTeamInfo {
  std::string country;  // by which its flag and its text are found
  int score = 0;
  float voteRate = 0;  // the share of all bets that are on it, in percent
  DESCRIBE(FootballTeamInfo, (), (country, name), score, (voteRate, bet))
};

// The player backs one of two countries.
struct MatchData {
  enum class Status { Undefined, NewMatch, Bet, Buy };

  int id = 0;
  FootballTeamInfo team1, team2;
  std::string yourBet;  // the country; empty or "0" for none
  Status status = Status::Undefined;
  std::string votePurchaseId;
  app::Countdown endIn;                    // seconds until bets close
  int64_t rewardUsual = 0, rewardWin = 0;  // coins
  bool isDeferred = false;                 // the payment isn't through yet

  bool HasBet() const { return !yourBet.empty() && yourBet != "0"; }
  bool IsOpen() const { return !HasBet() && status == Status::NewMatch && endIn.WholeLeft() > 0; }
  void OnRead(const framework::JsonObject& reply);
  DESCRIBE(MatchData, (), id, yourBet, (votePurchaseId, productId), endIn, rewardUsual, rewardWin)
};

// A match that is over, with a reward that waits for the player.
struct MatchResultData {
  int id = 0;
  FootballTeamInfo team1, team2;
  int64_t reward = 0;
  bool isWin = false;  // the player has backed the winner
  void OnRead(const framework::JsonObject& reply);
  DESCRIBE(MatchResultData, (), id, isWin)
};

struct FootballEventConfig : EventState {
  std::vector<MatchData> matches;
  std::vector<MatchResultData> results;
  void OnRead(const framework::JsonObject& reply);
  DESCRIBE(FootballEventConfig, (EventState), matches, (results, result))
};

class FootballEvent : public EventOf<FootballEventConfig> {
 public:
  using EventOf::EventOf;
  void OnPlayerChanged() override;
  bool HasButton() const override { return Running() && !Now().matches.empty(); }
  bool WantsToOpen() const override;  // once on this device
  void ClaimReward(engine::Ref<engine::SceneObject> button, const MatchResultData& result,
                   std::function<void()> onEnd);
  bool IsClaimed(const MatchResultData& result) const { return _claimed.contains(result.id); }

 private:
  std::set<int> _claimed;
};

inline FootballEvent& TheEvent() { return app::PresenterOf<FootballEvent>(); }

}  // namespace events::football
