/*
 * Writes a news count on its label and shows the marker only above zero.
 */
#include "OptionsWindowFunPageNewsMarker.h"

#include <string>

namespace ui {

REGISTER(OptionsWindowFunPageNewsMarker)

void OptionsWindowFunPageNewsMarker::ShowMarker(int count) {
  newsMarkerLabel->SetText(std::to_string(count));
  newsMarker->SetActive(count > 0);
}

}  // namespace ui
