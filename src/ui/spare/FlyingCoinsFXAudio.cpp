/*
 * Only registers the component, whose behaviour stands inline in its header.
 */
#include "FlyingCoinsFXAudio.h"

#include "engine/TypeInfo.h"

namespace ui {

REGISTER(FlyingCoinsFXAudio)

}  // namespace ui
