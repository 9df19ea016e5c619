/*
 * Answers for a device without ad networks: nothing loads, and nothing is shown.
 */
#include "IAdNetworks.h"

namespace commerce {

using namespace engine;

Task<bool> IAdNetworks::Load(AdPlacement) { co_return false; }
Task<AdEnd> IAdNetworks::Show(AdPlacement) { co_return AdEnd::NotShown; }

}  // namespace commerce
