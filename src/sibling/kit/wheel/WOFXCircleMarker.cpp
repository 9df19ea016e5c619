/*
 * Shows a shortened count, and hides its own object at zero or below.
 */
#include "WOFXCircleMarker.h"

#include "ui/texts/ShortNumber.h"

namespace sibling {

REGISTER(WOFXCircleMarker)

void WOFXCircleMarker::SetValue(int64_t count) {
  Owner().SetActive(count > 0);
  label->SetText(ui::ShortNumber(count));
}

}  // namespace sibling
