#pragma once

#include "User.h"

namespace app {

// Who played when it was made. A late answer is nothing to whoever has logged in since:
//
//   const auto onSuccess = [player = CurrentPlayer(), coins] {
//     if (player.IsHere()) ShowCoins(coins);
//   };
class CurrentPlayer {
 public:
  bool IsHere() const { return _id == Id(); }

 private:
  static int64_t Id() {
    const SlotUserProfile* const player = User::UserData();
    return player ? player->id : 0;  // between two players
  }

  int64_t _id = Id();
};

}  // namespace app
