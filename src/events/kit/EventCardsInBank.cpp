/*
 * Splits the look's path at its first colon: "a:b" gives bundle "a" and prefabs "b".
 */
#include "EventCardsInBank.h"

namespace events {

commerce::EventBankNames EventCardsInBank::Names() const {
  const std::string path = Event().PathOf(Look());
  const size_t colon = path.find(':');
  return {.bundle = path.substr(0, colon),
          .banner = {},
          .bottomBanner = {},
          .slotPrefabs = path.substr(colon + 1)};
}

}  // namespace events
