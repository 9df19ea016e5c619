/*
 * Reads a task's type from the server's reply and turns its numbers into a fraction and texts for
 * display. The type decides whether progress reads as a count or in percent, unless the caller
 * wants percent anyway.
 */
#include "SlotXDailyMission.h"

#include <fmt/format.h>

#include <algorithm>

#include "framework/texts/Locale.h"
#include "framework/values/EnumUtils.h"
#include "framework/values/Errors.h"
#include "ui/texts/Progress.h"

namespace events {

void SlotXDailyMission::OnRead(const framework::JsonObject& reply) {
  const std::string name = reply.GetString("type");
  const auto known = framework::EnumUtils::TryGetValueByLowerCaseString<SlotXDailyMissionTypes>(name);
  if (!known) throw framework::ArgumentError("Unknown mission type:" + name, "type");
  type = *known;
}

double SlotXDailyMission::Part() const {
  // 3 of 10 gives 0.3 and 12 of 10 gives 1; without a goal, only the finished flag counts.
  return goal > 0 ? std::clamp(double(progress) / double(goal), 0., 1.) : finished ? 1. : 0.;
}

std::string SlotXDailyMission::Text() const {
  constexpr std::string_view place = "%objective_count%";
  const std::string count = ui::ShortNumber(goal);
  std::string text = description;
  // The search repeats until no place is left, so a description may name the count more than once.
  for (size_t at; (at = text.find(place)) != text.npos;) text.replace(at, place.size(), count);
  return text;
}

static bool IsCounted(SlotXDailyMissionTypes type) {
  using enum SlotXDailyMissionTypes;
  switch (type) {
    case HANDLER_SPIN:
    case HANDLER_SPIN_ON_MAX_BET:
    case HANDLER_BONUS_GAME:
    case HANDLER_FREE_SPINS:
    case HANDLER_GET_BIG_WIN:
    case HANDLER_GET_5_OF_A_KIND:
    case HANDLER_GET_BONUS_GAME:
    case HANDLER_GET_FREE_SPINS:
      return true;
    // Coins and the other types read in percent, and so does a new type until it is listed above.
    default:
      return false;
  }
}

std::string SlotXDailyMission::ProgressText(bool isInPercent) const {
  if (IsCounted(type) && !isInPercent) return fmt::format("{}/{}", progress, goal);
  return framework::Locale::CurrentCulture().Format(ui::PercentOf(Part(), 2), "0.##") + "%";
}

}  // namespace events
