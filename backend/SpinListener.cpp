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

std::string TextOf(Deed deed, const std::string& count) {
  if (deed == Deed::Spin) return "Spin " + count + " times";
  return "Win " + count + (deed == Deed::Win ? " times" : " coins");
}

}  // namespace backend
