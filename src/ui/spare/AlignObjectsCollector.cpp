#include "AlignObjectsCollector.h"

namespace ui {

REGISTER(AlignObjectsCollector)

}  // namespace ui
