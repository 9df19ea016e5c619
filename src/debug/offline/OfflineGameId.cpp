#include "debug/OfflineServer.h"

namespace debug {

namespace {

// The account to which a code leads doesn't exist: whoever went on as it would lose their own.
const OfflineFeature feature(
    "game_id",
    {{"gameId.status",
      Always(R"({"allowedToGet": false, "allowedToUse": true, "allowedToEncouragement": false,
                                  "availableReward": 0,
                                  "encourageAtEvents": ["exit_to_lobby", "login", "no_coins"]})")},
     {"gameId.get", Always(R"({"success": true, "gameId": "12345678", "expiresIn": 42, "message": ""})")},
     {"gameId.useId",
      Always(R"({"success": false, "message": "There is no server to change the account."})")},
     {"gameId.claimReward", Always(R"({"success": true, "reward": 1000000})")}});

}  // namespace

}  // namespace debug
