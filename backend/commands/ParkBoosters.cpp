#include "Park.h"

namespace backend::park {

static const OnlyIn projects{Project::Duskwater};

bool TakeBooster(Player&, int64_t) { return false; }

}  // namespace backend::park
