#include "debug/OfflineServer.h"

namespace debug {

namespace {

// An event without a name, cards and time: it doesn't run.
const std::string nothing = R"({"config": {}, "showWindow": false})";
const OfflineFeature discount("discount", {{"eventDiscount.configuration", Always(nothing)},
                                           {"eventDiscount.startBuy", Always(nothing)}});

}  // namespace

}  // namespace debug
