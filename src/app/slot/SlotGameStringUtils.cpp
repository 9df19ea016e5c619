/*
 * Formats a duration with unit names in the player's language, choosing the names once and then
 * reusing them.
 */
#include "SlotGameStringUtils.h"

#include "engine/World.h"
#include "framework/texts/Locale.h"
#include "framework/texts/StringUtils.h"

namespace app {

using framework::StringUtils::LocTimeNames;

// Only the holder is const; the first call below fills in its content.
static const engine::PerWorld<LocTimeNames> names;

std::string SlotGameStringUtils::TimeToFormatString(int seconds, bool showDays, int maxValuesInTime,
                                                    bool showZeroValues, bool addSpaceBeforeLetters) {
  // The locale isn't asked again once inited is set. Any locale other than "ru" gets the Latin
  // letters.
  if (!names->inited)
    *names = framework::Locale::CurrentLocale().locale == "ru" ? LocTimeNames("д", "ч", "мин", "сек")
                                                               : LocTimeNames("d", "h", "min", "sec");
  return framework::StringUtils::TimeToFormatString(seconds, *names, showDays, maxValuesInTime,
                                                    showZeroValues, addSpaceBeforeLetters);
}

}  // namespace app
