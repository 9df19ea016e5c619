/*
 * Keeps one parser for each engine world; the base class, which does nothing, is made on first
 * use, and setting null brings it back.
 */
#include "IDoNBonusChooserParser.h"

#include "engine/World.h"

namespace slot_machine {

static const engine::PerWorld<std::shared_ptr<IDoNBonusChooserParser>> current;

IDoNBonusChooserParser& IDoNBonusChooserParser::Current() {
  if (!*current) *current = std::make_shared<IDoNBonusChooserParser>();
  return **current;
}

void IDoNBonusChooserParser::SetCurrent(std::shared_ptr<IDoNBonusChooserParser> parser) {
  *current = std::move(parser);
}

}  // namespace slot_machine
