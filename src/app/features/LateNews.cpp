/*
 * Keeps two times for each world: when the news now being read arrived, and when the last slot
 * answer came. The first is set only while a LateNews lives.
 */
#include "LateNews.h"

#include <optional>

#include "engine/World.h"

namespace app {

static const engine::PerWorld<std::optional<double>> arrival;
static const engine::PerWorld<double> slotAnswerAt;

void LateNews::OnSlotAnswer() { *slotAnswerAt = engine::World::Current().Now().real; }
double LateNews::SlotAnswerAt() { return *slotAnswerAt; }

LateNews::LateNews(double arrivedAt) { *arrival = arrivedAt; }
LateNews::~LateNews() { arrival->reset(); }

double LateNews::Age() {
  const double now = engine::World::Current().Now().real;
  // Without a LateNews the age is 0, and seconds stay as they were told.
  return now - arrival->value_or(now);
}

// Of 30 seconds read 10 seconds late, 20 are left; zero and less stay as they are.
double LateNews::SecondsLeft(double seconds) { return seconds > 0 ? seconds - Age() : seconds; }

}  // namespace app
