#include "debug/OfflineServer.h"

namespace debug {

// Two packs, of which there are a hundred each.
static const OfflineFeature feature("black_friday", {{"eventFriday.configuration",
                                                      Always(R"({"config": {"endIn": 12354, "packs": [
          {"productId": "friday_1", "quantityPurchases": 0, "formulaQuantity": "100", "rewardX2Exp": 14400},
          {"productId": "friday_2", "quantityPurchases": 0, "formulaQuantity": "100", "rewardX2Exp": 14400}]},
        "showWindow": true})")}});

}  // namespace debug
