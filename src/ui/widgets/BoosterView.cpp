/*
 * Fills a view from one booster: hides the whole object unless the duration is above zero, writes
 * the duration behind an optional prefix, and turns on the node objects whose multiplier equals
 * the booster's xp.
 */
#include "BoosterView.h"

#include "app/slot/SlotGameStringUtils.h"
#include "engine/SceneObject.h"
#include "framework/texts/Locale.h"
#include "framework/texts/StringUtils.h"

namespace ui {

REGISTER(BoosterView)

using app::SlotGameStringUtils::TimeToFormatString;
using framework::StringUtils::IsEmptyOrZero;
using framework::StringUtils::TimeToString;

void BoosterView::ShowData(const IBooster& booster) {
  Owner().SetActive(booster.duration > 0);
  if (duration) {
    const std::string prefix = IsEmptyOrZero(prefixKey) ? "" : framework::Locale::GetText(prefixKey);
    duration->SetText(prefix + (useDurationWithWords ? TimeToFormatString(booster.duration, true, 2, false,
                                                                          addSpaceBeforeLetters)
                                                     : TimeToString(booster.duration, false)));
  }
  // Every object is set on or off each time, so nothing stays lit from the booster shown before.
  for (const BoosterViewNodesData& nodes : viewNodes)
    for (const auto& object : nodes.objects) object->SetActive(nodes.multiplier == booster.xp);
}

}  // namespace ui
