/*
 * Keeps the listeners that other files register and tells those of the running project, one after
 * another, of each outcome handed to TellAll.
 */
#include "SpinListener.h"

#include "../Game.h"

namespace backend {

static Added<SpinListener::Listen>& Listeners() {
  static Added<SpinListener::Listen> listeners;
  return listeners;
}

SpinListener::SpinListener(Listen listen, std::source_location where) { Listeners().Add(listen, where); }

void SpinListener::TellAll(SpinOutcome outcome) {
  for (const Listen listen : Listeners().In(outcome.call.game.project)) listen(outcome);
}

}  // namespace backend
