/*
 * Keeps one IReminders per world; until SetCurrent gives another, Current makes the base, whose
 * methods do nothing.
 */
#include "IReminders.h"

#include "engine/World.h"

namespace lobby {

static const engine::PerWorld<std::shared_ptr<IReminders>> current;

IReminders& IReminders::Current() {
  if (!*current) *current = std::make_shared<IReminders>();
  return **current;
}

void IReminders::SetCurrent(std::shared_ptr<IReminders> reminders) { *current = std::move(reminders); }

}  // namespace lobby
