#include "AquaBonusGame.h"

namespace themes::aqua {

REGISTER(AquaBonusGame)

}  // namespace themes::aqua
