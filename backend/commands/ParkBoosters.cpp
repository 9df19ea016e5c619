#include "Park.h"

namespace backend::park {

bool TakeBooster(Player&, int64_t) { return false; }

}  // namespace backend::park
