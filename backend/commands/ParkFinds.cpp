#include "Park.h"

namespace backend::park {

std::vector<int> FindItems(SpinOutcome&, int, bool) { return {}; }
int64_t CountOf(const Player&, int) { return 0; }
bool HadRelic(const Player&, int) { return false; }

}  // namespace backend::park
