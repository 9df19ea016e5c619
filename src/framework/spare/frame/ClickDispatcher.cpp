/*
 * Registers the click component with the engine's type information.
 */
#include "ClickDispatcher.h"

#include "engine/TypeInfo.h"

namespace framework {

REGISTER(ClickDispatcher)

}  // namespace framework
