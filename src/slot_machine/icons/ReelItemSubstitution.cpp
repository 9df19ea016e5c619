#include "ReelItemSubstitution.h"

#include "engine/TypeInfo.h"

namespace slot_machine {

REGISTER(ReelItemSubstitutionAggregator)

}  // namespace slot_machine
