#pragma once

#include <functional>

#include "framework/values/DateTime.h"

namespace framework {

// Moves what would disturb the player's night to the next morning; what comes within minutes stays.
class NightShift {
 public:
  static constexpr double NIGHT_START_DEF = 23;
  static constexpr double NIGHT_END_DEF = 7;
  static constexpr double NOT_AFFECTED_MIN_DEF = 30;

  explicit NightShift(double nightStart = NIGHT_START_DEF, double nightEnd = NIGHT_END_DEF,
                      double notAffectedMin = NOT_AFFECTED_MIN_DEF,
                      std::function<DateTime()> getNowOverride = nullptr);

  DateTime MoveTimeToNextMorning(const DateTime& time) const;

 private:
  double _nightStart;
  double _nightEnd;
  double _notAffectedMin;
  std::function<DateTime()> _getNow;
};

}  // namespace framework
