#include "SpinListener.h"

#include <vector>

namespace backend {

// Filled before main() begins, and never changed after.
static std::vector<SpinListener::Listen>& Listeners() {
  static std::vector<SpinListener::Listen> listeners;
  return listeners;
}

SpinListener::SpinListener(Listen listen) { Listeners().push_back(listen); }

void SpinListener::TellAll(SpinOutcome outcome) {
  for (const Listen listen : Listeners()) listen(outcome);
}

}  // namespace backend
