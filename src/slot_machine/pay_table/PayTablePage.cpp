#include "PayTablePage.h"

namespace slot_machine {

REGISTER(EmptyPayTablePage)

}  // namespace slot_machine
