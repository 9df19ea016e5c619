#include "LateNews.h"

#include <optional>

#include "engine/World.h"

namespace app {

static const engine::PerWorld<std::optional<double>> arrival;

LateNews::LateNews(double arrivedAt) { *arrival = arrivedAt; }
LateNews::~LateNews() { arrival->reset(); }

double LateNews::SecondsLeft(double seconds) {
  const double now = engine::World::Current().Now().real;
  return seconds > 0 ? seconds - (now - arrival->value_or(now)) : seconds;
}

}  // namespace app
