#pragma once

#include <string>

namespace app::SlotGameStringUtils {

// "1d 2h", in the language of the first call.
std::string TimeToFormatString(int seconds, bool showDays = true, int maxValuesInTime = 2,
                               bool showZeroValues = false, bool addSpaceBeforeLetters = false);

}  // namespace app::SlotGameStringUtils
