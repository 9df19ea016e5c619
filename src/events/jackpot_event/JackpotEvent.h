#pragma once

#include <map>
#include <optional>
#include <vector>

#include "app/jackpots/IJackpotData.h"
#include "events/kit/TimedEvent.h"
#include "framework/values/DateTime.h"

namespace events::jackpot_event {

enum class Tier { minor, major, grand };
DESCRIBE_ENUM(Tier, minor, major, grand)

// One of the event's jackpots. It grows by the second, from the moment when it was last won.
class JackpotEventData : public app::IJackpotData {
 public:
  JackpotEventData();
  const std::string& SlotId() const override { return slotId; }
  int64_t Amount() const override;
  const std::optional<app::JackpotWinner>& Winner() const override { return winner; }

  std::string slotId;
  Tier type = Tier::minor;
  int64_t moneyInit = 0, moneyForSecond = 0;
  int64_t secondsFromLastHit = 0;  // when the server told of it
  std::optional<app::JackpotWinner> winner;
  void OnRead(const framework::JsonObject& reply);
  DESCRIBE(JackpotEventData, (), (slotId, slot), moneyInit, moneyForSecond, secondsFromLastHit, (winner, win))

 private:
  double _toldAt;
};

// What the player has won and has yet to take.
struct JackpotEventRewardData {
  int id = 0;
  Tier type = Tier::minor;
  int64_t amount = 0;
  std::string slotId;
  framework::DateTime date = framework::DateTime::Now();  // of the hit
  void OnRead(const framework::JsonObject& reply);
  DESCRIBE(JackpotEventRewardData, (), id, amount, (slotId, slot))
};
using JackpotEventRewards = std::vector<JackpotEventRewardData>;
JackpotEventRewards RewardsIn(const framework::JsonObject& reply);  // or in what a spin tells

struct JackpotEventConfig : EventState {
  std::vector<int> availableBets, jackpotBets, betsWindowBets;  // for one line
  int ownBet = 0;  // that the player had before they raised it for a jackpot, where the server tells it
  std::vector<JackpotEventData> jackpots;  // the smallest first
  JackpotEventRewards rewards;

  std::vector<const JackpotEventData*> GetJackpotsForSlot(const std::string& slot) const;
  const JackpotEventData* GetMaxJackpot() const;  // none where there are no jackpots
  int BetWhenOver(int bet) const;                 // what becomes of the player's when the event ends

  void OnRead(const framework::JsonObject& config);
  void ReadAround(const framework::JsonObject& config, const framework::JsonObject& reply);
  DESCRIBE(JackpotEventConfig, (EventState), availableBets, jackpotBets, (betsWindowBets, popUpBets), ownBet,
           jackpots)
};

// Three jackpots hang in some slots for a while, which then have the event's bets.
class JackpotEvent : public EventOf<JackpotEventConfig> {
 public:
  explicit JackpotEvent(EventNames names);

  // None in slots that don't take part, and none once the event is over.
  std::vector<const JackpotEventData*> JackpotsOf(const std::string& slot) const;
  bool HasJackpots(const std::string& slot) const { return !JackpotsOf(slot).empty(); }
  engine::Event<> OnJackpotUpdate;  // they have grown: each second

  // What others have won since the last call.
  std::vector<std::shared_ptr<const JackpotEventData>> PopJackpotsToShow();

  void ResetState() override;

 protected:
  void OnStateReceived(const State& state) override;

 private:
  engine::Task<> Tick();
  engine::Task<> TellEnd();

  std::map<std::pair<std::string, Tier>, int64_t> _toldRewards;  // of the last winner, by jackpot
  engine::TaskHandle _ticks;
  engine::Tasks _tasks;
};

inline JackpotEvent& TheEvent() { return app::PresenterOf<JackpotEvent>(); }

}  // namespace events::jackpot_event
