#pragma once

#include <cstdint>
#include <optional>
#include <string>

#include "engine/Describe.h"

namespace app {

// Who has won a jackpot last.
struct JackpotWinner {
  struct Person {
    std::string name, avatar;  // the address of a picture
    DESCRIBE(Person, (), name, avatar)
  };
  int64_t userId = 0;
  int64_t reward = 0;                // coins
  std::optional<Person> winnerData;  // none where nothing is known of them
  DESCRIBE(JackpotWinner, (), (userId, winnerId), (reward, amount), (winnerData, winner))
};

// A jackpot that can be won in a slot.
class IJackpotData {
 public:
  virtual ~IJackpotData() = default;
  virtual const std::string& SlotId() const = 0;
  virtual int64_t Amount() const = 0;  // as it is counted up on the screen
  virtual const std::optional<JackpotWinner>& Winner() const = 0;
};

}  // namespace app
