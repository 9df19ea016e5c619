#include "FlyingCoinsFXAudio.h"

namespace ui {

REGISTER(FlyingCoinsFXAudio)

}  // namespace ui
