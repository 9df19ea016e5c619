/*
 * Collects the steps that follow a finished quest and plays those of the running project one after
 * another, until one of them has led the player on.
 */
#include "AfterQuest.h"

#include <map>
#include <vector>

#include "app/services/Projects.h"
#include "engine/World.h"

namespace events::quests {

namespace {

struct Known {
  AfterQuest::Step step;
  std::source_location where;
};

}  // namespace

// By their numbers; filled before main() begins, and never changed after.
static std::multimap<int, Known>& AllSteps() {
  // Made at the first call, so it exists for whichever static AfterQuest is constructed first.
  static std::multimap<int, Known> steps;
  return steps;
}

static std::vector<AfterQuest::Step> StepsOfProject() {
  std::vector<AfterQuest::Step> steps;
  // The map goes by ascending number; steps of equal number keep the order of their registration.
  for (const auto& [number, known] : AllSteps())
    if (app::IsInProject(known.where)) steps.push_back(known.step);
  return steps;
}

AfterQuest::AfterQuest(int number, Step step, std::source_location where) {
  AllSteps().emplace(number, Known{step, where});
}

bool AfterQuest::IsAnything() { return !StepsOfProject().empty(); }

engine::Task<bool> AfterQuest::PlayAll(Machine machine) {
  // The try is the body of the loop, so a failure ends its own step and not the run.
  for (const Step step : StepsOfProject()) try {
      if (co_await step(machine)) co_return true;
    } catch (...) {
      engine::World::Current().ReportError();
    }
  co_return false;
}

}  // namespace events::quests
