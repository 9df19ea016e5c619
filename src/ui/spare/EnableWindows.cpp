#include "EnableWindows.h"

namespace ui {

REGISTER(EnableWindows)

}  // namespace ui
