#pragma once

#include <map>
#include <string>
#include <vector>

#include "events/kit/TimedEvent.h"

namespace events::duel {

// One side of a duel.
struct OneVSOnePlayer {
  std::string avatar;  // address of a picture
  std::string name;
  int64_t score = 0;  // what they have won so far
  DESCRIBE(OneVSOnePlayer, (), avatar, name, (score, moneyScore))
};

// A duel of the player in one slot: it is offered until the fee is paid, and then active until its result is
// taken.
struct OneVSOneTourney {
  int id = 0;
  std::string slotName;
  bool isActive = false;
  app::Countdown endIn;
  int64_t reward = 0;
  OneVSOnePlayer user, opponent;

  bool IsOver() const { return isActive && endIn.Seconds() <= 0; }  // by the server's word
  bool IsWon() const { return user.score > opponent.score; }
  void OnRead(const framework::JsonObject& reply);
  DESCRIBE(OneVSOneTourney, (), id, (slotName, slot), isActive, reward, user, opponent)
};

// An active duel outlives the event, and so does this state.
struct OneVSOneConfig : EventState {
  app::Countdown offeredFor;  // until when new duels can begin
  std::vector<int64_t> entryFees;
  std::vector<int> availableBets;                   // for one line, in a slot with a duel
  std::vector<std::vector<int>> betsOfFees;         // the same for each fee; a server may not tell them
  int winMultiplier = 0;                            // of the fee
  float requestFrequency = 0;                       // seconds between questions during a duel
  std::map<std::string, OneVSOneTourney> tourneys;  // by slot

  const OneVSOneTourney* GetTourney(const std::string& slot) const;  // none where there is none
  bool IsOffered() const { return offeredFor.Left() > 0 && !entryFees.empty(); }

  void OnRead(const framework::JsonObject& config);
  void ReadAround(const framework::JsonObject& config, const framework::JsonObject& reply);
  DESCRIBE(OneVSOneConfig, (EventState), entryFees, availableBets, winMultiplier, requestFrequency)
};

// The player duels others in slots: who wins more there within some minutes takes the prize.
class OneVsOnePresenter : public EventOf<OneVSOneConfig> {
 public:
  explicit OneVsOnePresenter(EventNames names);

  // The duel that is fought in a slot or waits for its result there; none otherwise.
  const OneVSOneTourney* ActiveIn(const std::string& slot) const;
  // The player has seen this duel's result, so it isn't active for them any more. The next visit to a slot or
  // the lobby settles none, 0: a result that couldn't be taken is shown again.
  void Settle(int id) { _settled = id; }
  bool IsOffered() const { return Running() && Now().IsOffered(); }
  bool IsOfferedIn(const std::string& slot) const;  // none begins where the player may not stay

  // Begins the duel that is offered in a slot: the fee is paid. False when it hasn't begun.
  engine::Task<bool> StartTourney(int id);

  // The fee of the next duel, which stays chosen as long as the game runs.
  int CurrentFeeIndex() const;  // -1 without fees
  void ChooseFee(int index);
  int64_t CurrentFee() const;
  int64_t WillWinCoins() const;

  // A duel begins at about a tenth of the player's coins.
  static int StakeOf(int64_t money, int lines);
  // The total bet at which the next one will begin; 0 where the server doesn't tell.
  int64_t TotalBetOfNext(int64_t money, int lines) const;

  // An open slot may have no room for its button.
  void SetButtonFits(bool fits);
  bool HasButton() const override { return _buttonFits && IsOffered(); }

 protected:
  void OnStateReceived(const State& state) override;

 private:
  engine::Task<> AskWhenSomethingEnds();

  int _feeIndex = 0;
  int _settled = 0;
  bool _buttonFits = true;
  engine::TaskHandle _question;
  engine::Tasks _tasks;
};

inline OneVsOnePresenter& TheEvent() { return app::PresenterOf<OneVsOnePresenter>(); }

}  // namespace events::duel
