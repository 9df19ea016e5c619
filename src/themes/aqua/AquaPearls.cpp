#include "AquaPearls.h"

namespace themes::aqua {

REGISTER(AquaPearls)

bool AquaPearls::OnSpinStart(const Info& info, Context& context) {
  if (info.parameters->IsFreeSpin() || info.parameters->IsReSpin())
    return ExtraSpinActionFreezeIconsInSight::OnSpinStart(info, context);
  freezeIconsComponent->CreateClearAction()->Play();  // the reels don't wait for it
  return false;
}

}  // namespace themes::aqua
