/*
 * Turns the raw data of a new level into hints. ParseLevelUp asks its parsers in their order; each
 * fills its labels through Fill and, if that succeeds, returns an action that asks for its hint.
 * The actions are gathered into one for the spin to play.
 */
#include "HintNotificationParsers.h"

#include "app/slot/SpinAnimationInARow.h"
#include "framework/texts/LocaleExtension.h"

namespace ui {

using framework::JsonObject;

REGISTER(NextSlotHintNotificationParser)
REGISTER(NewJourneyHintNotificationParser)
REGISTER(CollectionsOpenHintNotificationParser)
REGISTER(HintNotificationParsers)

std::shared_ptr<app::IAction> HintNotificationParser::TryProcessLevelUp(const app::LevelUpToProcess& level) {
  // Without a hint Fill isn't even called. The labels are written here, before the hint has its
  // turn.
  return hint && Fill(level.levelUpData->rawData) ? ShowHintAction(hint) : nullptr;
}

static std::string LevelsLeft(const std::string& key, const JsonObject& next) {
  return framework::LocaleExtension::GetText(framework::Locale::CurrentLocale(), key,
                                             next.GetInt("deltaLevel"));
}

bool NextSlotHintNotificationParser::Fill(const JsonObject& level) {
  const JsonObject next = level.GetObject("nextSlot");
  if (!next) return false;
  icon->ShowNamed("tiles/" + next.GetString("slot") + "/poster");
  descriptionLabel->SetText(LevelsLeft(descriptionKey, next));
  return true;
}

bool NewJourneyHintNotificationParser::Fill(const JsonObject& level) {
  const JsonObject next = level.GetObject("nextEventQuest");
  if (next) descriptionLabel->SetText(LevelsLeft(descriptionKey, next));
  return bool(next);
}

bool CollectionsOpenHintNotificationParser::Fill(const JsonObject& level) {
  const JsonObject collection = level.GetObject("collection");
  // A missing deltaLevel counts as -1, so only a 0 that is really there shows the hint; 2 means
  // that the level is still to come.
  return collection && collection.GetInt("deltaLevel", -1) == 0;
}

std::shared_ptr<app::IAction> HintNotificationParsers::ParseLevelUp(
    const app::LevelUpToProcess& level) const {
  auto hints = std::make_shared<app::SpinAnimationInARow>();
  // Empty entries are skipped. If no parser has a hint, the result is an action without steps, not
  // null.
  for (const auto& parser : parsers)
    if (const auto hint = parser ? parser->TryProcessLevelUp(level) : nullptr) hints->AppendAction(hint);
  return hints;
}

}  // namespace ui
