/*
 * Registers the component that plays a window's opening and closing sounds.
 */
#include "WindowAudioController.h"

#include "engine/TypeInfo.h"

namespace ui {

REGISTER(WindowAudioController)

}  // namespace ui
