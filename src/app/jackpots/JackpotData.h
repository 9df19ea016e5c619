#pragma once

#include "IJackpotData.h"
#include "framework/json/Json.h"

namespace app {

// The jackpot of a slot, for which all players play. Between two answers of the server it grows as fast as it
// did before, or, as long as nobody knows how fast that is, by some coins each second.
class JackpotData : public IJackpotData {
 public:
  JackpotData();

  const std::string& SlotId() const override { return slotId; }
  int64_t Amount() const override;
  const std::optional<JackpotWinner>& Winner() const override { return winner; }

  void UpdateData(const JackpotData& newData);

  std::string slotId;
  int64_t serverAmount = 0;
  std::optional<JackpotWinner> winner;
  DESCRIBE(JackpotData, (), (slotId, slot), (serverAmount, amount), (winner, win))

 private:
  void AssumeGrowth();

  int64_t _growth = 0;  // coins an hour
  bool _isGrowthAssumed = false;
  double _since = 0;  // when it began to grow so
};

}  // namespace app
