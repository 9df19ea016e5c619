#include "debug/OfflineServer.h"

namespace debug {

namespace {

// An event without a name, cards and time: it doesn't run.
const std::string nothing = R"({"config": {}, "showWindow": false})";
const OfflineFeature discount("discount", {{"eventDiscount.configuration", Always(nothing)},
                                           {"eventDiscount.startBuy", Always(nothing)}});

// Two packs, of which there are a hundred each.
const OfflineFeature friday("black_friday",
                            {{"eventFriday.configuration", Always(R"({"config": {"endIn": 12354, "packs": [
          {"productId": "friday_1", "quantityPurchases": 0, "formulaQuantity": "100", "rewardX2Exp": 14400},
          {"productId": "friday_2", "quantityPurchases": 0, "formulaQuantity": "100", "rewardX2Exp": 14400}]},
        "showWindow": true})")}});

}  // namespace

}  // namespace debug
