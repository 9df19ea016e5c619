#include "WindowAudioController.h"

namespace ui {

REGISTER(WindowAudioController)

}  // namespace ui
